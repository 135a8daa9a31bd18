/** A page that brings in what others host: a plugin, an embedded page, a search and a script. */
import { HERE } from '../../http/links';
import { installationId } from '../../ids';
import type { PagePlan } from '../PagePlan';
import { block, widget } from './markup';

const WORKSHOP = [
  '<p>What you need at the bench and on the apron, in one place.</p>',
  widget('ExternalSearchBar', {
    title: 'Find a spare part',
    conf: {
      url: 'https://parts.kvor.example/search',
      placeholder: 'Part number or name',
      'btn-text': 'Search',
    },
  }),
  block('embedded-block', {
    'widget-title': 'Before you go outside',
    url: `${HERE}/demo/plugins/weather`,
    height: 310,
    'height-mobile': 300,
    'enable-interaction': false,
    'enable-scrolling': false,
  }),
  widget('Plugin', {
    title: 'Plant Nord',
    conf: { 'installation-id': installationId('faults-nord'), height: 500, 'height-mobile': 480 },
  }),
  block('plugin-block', {
    'widget-title': 'Plant South',
    'installation-id': installationId('faults-south'),
    height: 500,
    'height-mobile': 480,
  }),
  widget(
    'ExternalScript',
    { conf: { id: 'tool-store' } },
    '<p>The tool store is open from 06:00 to 14:30.</p>',
  ),
].join('');

export const OUTSIDE_PAGES: PagePlan[] = [
  {
    slug: 'workshop',
    title: ['In the workshop', 'In der Werkstatt'],
    contents: { en_US: { content: WORKSHOP } },
    guideIcon: 'F',
  },
];
