/** A page with third-party content: a plugin, an embedded page, a search and a script. */
import { HERE } from '../../http/links';
import { installationId } from '../../ids';
import { inBothLanguages, type PagePlan, type Translate } from '../PagePlan';
import { block, widget } from './markup';

const workshop = (t: Translate) =>
  [
    t(
      '<p>What you need at the bench and on the apron, in one place.</p>',
      '<p>Was du an der Werkbank und auf dem Vorfeld brauchst, an einem Ort.</p>',
    ),
    widget('ExternalSearchBar', {
      title: t('Find a spare part', 'Ersatzteil finden'),
      conf: {
        url: 'https://parts.kvor.example/search',
        placeholder: t('Part number or name', 'Teilenummer oder Name'),
        'btn-text': t('Search', 'Suchen'),
      },
    }),
    block('embedded-block', {
      'widget-title': t('Before you go outside', 'Bevor du hinausgehst'),
      url: HERE + t('/demo/plugins/weather', '/demo/plugins/wetter'),
      height: 310,
      'height-mobile': 320,
      'enable-interaction': false,
      'enable-scrolling': false,
    }),
    widget('Plugin', {
      title: t('Plant Nord', 'Werk Nord'),
      conf: { 'installation-id': installationId('faults-nord'), height: 500, 'height-mobile': 480 },
    }),
    block('plugin-block', {
      'widget-title': t('Plant South', 'Werk Süd'),
      'installation-id': installationId('faults-south'),
      height: 500,
      'height-mobile': 480,
    }),
    widget(
      'ExternalScript',
      { conf: { id: 'tool-store' } },
      t(
        '<p>The tool store is open from 06:00 to 14:30.</p>',
        '<p>Die Werkzeugausgabe ist von 6:00 bis 14:30 Uhr geöffnet.</p>',
      ),
    ),
  ].join('');

export const OUTSIDE_PAGES: PagePlan[] = [
  {
    slug: 'workshop',
    title: ['In the workshop', 'In der Werkstatt'],
    contents: inBothLanguages(workshop),
    guideIcon: 'F',
  },
];
