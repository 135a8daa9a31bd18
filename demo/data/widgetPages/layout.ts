/** The pages of the two plants: one nests the layout widgets, the other is still in the older design. */
import { menuId } from '../../ids';
import { type PhotoName, photoSize, photoUrl } from '../../media/pictures';
import { paragraphs } from '../markup';
import type { PagePlan } from '../PagePlan';
import { groupId } from '../people';
import { hero, type Link, pageLink, portfolio, quickLinks, section } from './layoutMarkup';
import { type WidgetPlan, widget } from './markup';

const staticContent = (plan: WidgetPlan, ...texts: string[]) =>
  widget('StaticContent', { onCard: true, ...plan, conf: { design: 2, ...plan.conf } }, paragraphs(...texts));

const figure = (number: string, text: string) => staticContent({}, `<h2>${number}</h2>${text}`);

function slideshow(title: string, pictures: [PhotoName, string][]) {
  const data = pictures.map(([name, caption]) => ({
    url: photoUrl(name),
    ...photoSize(name),
    title: caption,
  }));
  return widget('PictureGallery', { title, conf: { data: JSON.stringify(data) } });
}

const LINKS: Link[] = [
  ['f', 'Canteen', pageLink('canteen-week')],
  ['T', 'Emergency numbers', pageLink('phone-book')],
  ['n', 'Working here', pageLink('working-here')],
  ['h', 'Your first day', pageLink('first-day')],
];

const PLANT_NORD = [
  hero('harbour', 'Plant Nord', 'Two hangars, one quay and a lot of wind.', {
    'fixed-height-desktop': '260px',
    'fixed-height-mobile': 200,
  }),
  section('25-25-25-25', [
    figure('2', 'hangars'),
    figure('3', 'shifts a day'),
    figure('140', 'aircraft a year'),
    figure('10 min', 'between shuttles'),
  ]),
  section('33-66', [
    widget('Navigation', {
      title: 'Find your way',
      onCard: true,
      conf: { 'root-id': menuId('guides'), 'show-icons': true, 'highlight-current-page': true },
    }),
    slideshow('Around the plant', [
      ['harbour', 'The harbour gate'],
      ['plane', 'Calibration flight'],
      ['sheep', 'Our neighbours behind the runway'],
    ]) +
      section('50-50', [
        staticContent(
          { title: 'Visitors', conf: { 'background-color': '#fdf3dc' } },
          'Sign them in at gate C. In the hangars they wear a vest and stay with you.',
        ),
        staticContent(
          { title: 'Deliveries' },
          'Gate B takes them from 6:00 to 15:00.',
          quickLinks('list', [['/', 'Map of hangar 2', pageLink('hangar-two')]], { onCard: false }),
        ),
      ]),
  ]),
  staticContent(
    { title: 'For team leads', attributes: { 'data-widget-visible-onlyif-groups': groupId('team-leads') } },
    'The walk-round with the safety officer is on the first Monday of the month.',
  ),
  staticContent(
    { conf: { 'device-visibility': 'mobile' } },
    'In the hangars, keep your phone in a closed pocket.',
  ),
  quickLinks('tiles', LINKS, {
    title: 'Close at hand',
    conf: { 'tile-bg-color': '#16202c', 'tile-text-color': '#ffffff' },
  }),
  portfolio('Who works where', [
    ['hangar', 'Hangar 2', 'Inspections and repairs.', pageLink('hangar-two')],
    ['quay', 'The quay', 'Masts leave from here.'],
    ['bench', 'Training workshop', 'Where the apprentices begin.'],
    ['lamb', 'The meadow', 'Mown by the neighbours.'],
  ]),
].join('');

const OLDER = { design: undefined };

const PLANT_SOUTH = paragraphs(
  'Our beacons are built, tested and calibrated at the foot of the mountains.',
  staticContent(
    { title: 'Before you come', conf: OLDER },
    'The test hall is a protected area: ask for heel straps at the gate.',
  ),
  `<div class="column-33" style="max-width: 260px; padding-top: 16px;">${quickLinks(
    'tiles',
    LINKS.slice(0, 2),
    {
      title: 'Close at hand',
      conf: { ...OLDER, 'secondary-column-mode': true },
    },
  )}</div>`,
  quickLinks('list', LINKS.slice(1), { conf: { ...OLDER, direction: 'horizontal' } }),
  widget('Navigation', {
    title: 'All sites and teams',
    conf: { 'root-id': menuId('sites'), 'show-icons': true, 'expandable-folders': true },
  }),
);

export const LAYOUT_PAGES: PagePlan[] = [
  {
    slug: 'plant-nord',
    title: ['Visiting Plant Nord', 'Zu Besuch im Werk Nord'],
    contents: { en_US: { content: PLANT_NORD } },
    config: { wideMode: true, showPageBackground: false },
    guideIcon: 'L',
  },
  {
    slug: 'plant-south',
    title: ['Visiting Plant South', 'Zu Besuch im Werk Süd'],
    contents: { en_US: { content: PLANT_SOUTH } },
    guideIcon: 'L',
  },
];
