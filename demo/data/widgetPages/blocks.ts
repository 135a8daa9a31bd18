/** Pages made of the content blocks and of the widgets that wrap them. */
import type { PagePlan } from '../PagePlan';
import { block, widget } from './markup';

const PAY = [
  widget(
    'Infobox',
    { onCard: true, conf: { type: 'info' } },
    '<h1>Payslips move into the app</h1><p>From January you find your payslip here and no longer in the letter box. Paper on request.</p>',
  ),
  block('infobox-block', { type: 'warning' }, '<h1>New bank account?</h1><p>Tell us by the 15th.</p>'),
].join('');

export const BLOCK_PAGES: PagePlan[] = [
  {
    slug: 'pay',
    title: ['Pay and benefits', 'Gehalt und Leistungen'],
    contents: { en_US: { content: PAY } },
    config: { showPageBackground: false },
    guideIcon: 'B',
  },
];
