/** The pages with news widgets: the newsroom, and the shift board in the older design. */
import { installationId, menuId } from '../../ids';
import { paragraphs } from '../markup';
import { inBothLanguages, type PagePlan, type Translate } from '../PagePlan';
import { section } from './layoutMarkup';
import { widget } from './markup';

const sites = { 'newspage-id': menuId('site-news') };
const channel = (slug: string) => ({ 'channel-id': installationId(slug) });

/** The endless feed must be in the last column, because phones show the columns below each other. */
const newsroom = (t: Translate) =>
  section('33-66', [
    widget('NewsStage', {
      title: t('People and moments', 'Menschen und Momente'),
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
        title: t('Seen something nice?', 'Etwas Schönes gesehen?'),
        conf: { ...channel('moments'), type: 'field', text: t('Share a moment', 'Moment teilen') },
      }),
    widget('NewsFeed', {
      title: t('Company news', 'Aus dem Unternehmen'),
      conf: {
        design: 2,
        ...channel('company'),
        limit: 3,
        'post-highlighting': 'first',
        'title-all-link': true,
        'show-all-link': t('All company news', 'Alle Neuigkeiten aus dem Unternehmen'),
      },
    }) +
      widget('NewsFeed', {
        title: t('Around the sites', 'Rund um die Standorte'),
        conf: {
          design: 2,
          ...sites,
          'endless-scrolling': true,
          'show-channel-names': true,
          'hide-if-empty': true,
        },
      }),
  ]);

const shiftBoard = (t: Translate) =>
  paragraphs(
    t(
      'What the last shift left for you, and what is new at the plants.',
      'Was die letzte Schicht für dich notiert hat, und was es in den Werken Neues gibt.',
    ),
    widget('CreatePost', { conf: sites }),
    widget('NewsStage', { conf: { ...channel('nord'), limit: 3, 'show-channel-names': true } }),
    widget('NewsFeed', {
      title: t('Latest notes', 'Neueste Notizen'),
      conf: {
        ...channel('shift'),
        limit: 2,
        'show-read-more': true,
        'read-more-string': t('All shift notes', 'Alle Schichtnotizen'),
      },
    }),
    widget('NewsFeed', {
      title: t('By channel', 'Nach Kanal'),
      conf: { ...sites, 'feed-type': 'dashboard', limit: 1 },
    }),
  );

export const NEWS_PAGES: PagePlan[] = [
  {
    slug: 'newsroom',
    title: ['Newsroom', 'Newsroom'],
    contents: inBothLanguages(newsroom),
    config: { wideMode: true, showPageBackground: false },
    guideIcon: 'N',
  },
  {
    slug: 'shift-board',
    title: ['Shift board', 'Schichttafel'],
    contents: inBothLanguages(shiftBoard),
    guideIcon: 'N',
  },
];
