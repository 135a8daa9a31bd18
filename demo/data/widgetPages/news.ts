/** The pages with news widgets: the newsroom, and the shift board, which is still in the older design. */
import { installationId, menuId } from '../../ids';
import { paragraphs } from '../markup';
import type { PagePlan } from '../PagePlan';
import { section } from './layoutMarkup';
import { widget } from './markup';

const sites = { 'newspage-id': menuId('site-news') };
const channel = (slug: string) => ({ 'channel-id': installationId(slug) });

/** On a phone the columns follow each other, so the endless feed is in the last one. */
const NEWSROOM = section('33-66', [
  widget('NewsStage', {
    title: 'People and moments',
    conf: {
      design: 2,
      ...channel('moments'),
      layout: 'overlay',
      effect: 'fade',
      autoplay: true,
      'show-teaser': true,
      'show-social-actions': true,
    },
  }) +
    widget('CreatePost', {
      title: 'Seen something nice?',
      conf: { ...channel('moments'), type: 'field', text: 'Share a moment' },
    }),
  widget('NewsFeed', {
    title: 'Company news',
    conf: {
      design: 2,
      ...channel('company'),
      limit: 3,
      'post-highlighting': 'first',
      'title-all-link': true,
      'show-all-link': 'All company news',
    },
  }) +
    widget('NewsFeed', {
      title: 'Around the sites',
      conf: {
        design: 2,
        ...sites,
        'endless-scrolling': true,
        'show-channel-names': true,
        'hide-if-empty': true,
      },
    }),
]);

const SHIFT_BOARD = paragraphs(
  'What the last shift left for you, and what is new at the plants.',
  widget('CreatePost', { conf: sites }),
  widget('NewsStage', { conf: { ...channel('nord'), limit: 3, 'show-channel-names': true } }),
  widget('NewsFeed', {
    title: 'Latest notes',
    conf: { ...channel('shift'), limit: 2, 'show-read-more': true, 'read-more-string': 'All shift notes' },
  }),
  widget('NewsFeed', { title: 'By channel', conf: { ...sites, 'feed-type': 'dashboard', limit: 1 } }),
);

export const NEWS_PAGES: PagePlan[] = [
  {
    slug: 'newsroom',
    title: ['Newsroom', 'Newsroom'],
    contents: { en_US: { content: NEWSROOM } },
    config: { wideMode: true, showPageBackground: false },
    guideIcon: 'N',
  },
  {
    slug: 'shift-board',
    title: ['Shift board', 'Schichttafel'],
    contents: { en_US: { content: SHIFT_BOARD } },
    guideIcon: 'N',
  },
];
