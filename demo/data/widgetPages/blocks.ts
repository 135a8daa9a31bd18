/** Pages made of the content blocks and of the widgets that wrap them. */
import { HERE } from '../../http/links';
import { menuId } from '../../ids';
import { paragraphs, picture, VIDEO_STILL, VIDEO_URL } from '../markup';
import type { PagePlan } from '../PagePlan';
import { groupId, personId } from '../people';
import { block, widget } from './markup';

export const panels = (...entries: [title: string, content: string][]) =>
  entries
    .map(
      ([title, content]) =>
        `<div data-panel=""><div data-title="">${title}</div><div data-content="">${content}</div></div>`,
    )
    .join('');

const DAY = 86_400_000;

export function files(...entries: [file: string, name: string, description: string, daysAgo: number][]) {
  const items = entries.map(([file, name, description, daysAgo]) => {
    const date = new Date(Date.now() - daysAgo * DAY);
    date.setUTCHours(10, 0, 0, 0);
    const link = `<a href="${HERE}/media/raw/upload/v1/files/${file}.pdf" title="${description}">${name}</a>`;
    return `<li data-type="pdf" data-update-time="${date.toISOString()}">${link}</li>`;
  });
  return `<ul>${items.join('')}</ul>`;
}

const mention = (name: string) =>
  block('mention-block', { 'user-id': personId(name), label: `@${name}` }, `@${name}`);
export const profile = (name: string, title?: string) =>
  widget('UserProfile', { title, onCard: true, conf: { 'user-id': personId(name) } });

/** The widgets. */
const PAY = [
  widget(
    'Infobox',
    { onCard: true, conf: { type: 'info' } },
    '<h1>Payslips move into the app</h1><p>From January you find your payslip here and no longer in the letter box. Paper on request.</p>',
  ),
  widget(
    'Accordion',
    {
      title: 'Asked every month',
      onCard: true,
      conf: { 'expand-first-by-default': true, 'auto-collapse': true },
    },
    panels(
      ['When does the money arrive?', '<p>On the 28th, {{user.firstName}}, or on the Friday before it.</p>'],
      [
        'I have a new bank account',
        `<p>Tell us in writing; a call is not enough.</p>${widget('Infobox', { onCard: false, conf: { type: 'warning' } }, '<p>Changes after the 15th count from the month after.</p>')}`,
      ],
      [
        'Who checks my shift allowances?',
        `<p>Your team lead first, then payroll:</p>${profile('David Cohen')}`,
      ],
    ),
  ),
  widget(
    'FileList',
    { title: 'Documents', onCard: true, conf: { 'show-heading': true } },
    files(
      ['Reading-your-payslip', 'Reading your payslip', 'Every line explained', 5],
      ['Company-pension', 'Company pension', 'What K-VOR adds, and how to join', 33],
      ['Travel-guideline', 'Travel guideline', 'Booking, receipts and cards', 54],
    ),
  ),
  profile('Hannah Schreiber', 'Here to help'),
  widget(
    'Button',
    { conf: { href: 'mailto:people@kvor.example' }, attributes: { style: 'text-align: left;' } },
    'Send us your question',
  ),
].join('');

/** The blocks on their own. */
const CLUBS = paragraphs(
  `Nobody has to be fast or in tune. Ask ${mention('Nina Petrova')} or ${mention('Ada Brandt')}, or just turn up.`,
  block('group-subscription-block', {
    'widget-title': 'Hangar choir',
    'group-id': groupId('choir'),
    'join-label': 'Sing with us',
    'leave-label': 'Leave the choir',
  }),
  block(
    'infobox-block',
    { type: 'idea', 'group-visibility-onlyif': groupId('choir') },
    '<h1>Welcome to the choir</h1><p>Wednesdays at 16:30 in hangar 2. Bring a jumper.</p>',
  ),
  block(
    'accordion-block',
    { 'widget-title': 'More to do after work' },
    panels(
      [
        'Running group',
        paragraphs(
          'Tuesdays at 17:00 from gate C, five or ten kilometres.',
          picture('river', 'The long route'),
          block('group-subscription-block', { 'group-id': groupId('running') }),
        ),
      ],
      [
        'Flying club',
        block(
          'accordion-block',
          { 'auto-collapse': true },
          panels(
            ['Can I come along?', '<p>On the first Saturday of the month, when the weather allows.</p>'],
            [
              'What does it look like?',
              widget('VideoBlock', { conf: { url: VIDEO_URL, 'thumbnail-url': VIDEO_STILL } }),
            ],
          ),
        ),
      ],
    ),
  ),
  block('valley-departures', {
    'widget-title': 'The next shuttles home',
    'on-card': true,
    stop: 'Plant Nord',
    greet: true,
  }),
  block(
    'file-list-block',
    { 'widget-title': 'Getting home' },
    files(['Shuttle-timetable', 'Shuttle timetable', 'The last one leaves at 22:40', 5]),
  ),
  block('button-block', { link: `/content/page/${menuId('anniversary')}` }, 'Next up: our anniversary'),
);

const ANNIVERSARY = paragraphs(
  block('animation-block', { type: 'confetti' }),
  'Another year in which no beacon of ours fell silent. Thank you, all of you! There is cake in the canteen on Friday from 14:00.',
  widget('VideoBlock', { conf: { url: VIDEO_URL, 'thumbnail-url': VIDEO_STILL } }),
  widget(
    'Button',
    { conf: { href: 'mailto:canteen@kvor.example', 'bg-color': '#8a5a00', 'text-color': '#ffffff' } },
    'I will bring a cake',
  ),
);

export const BLOCK_PAGES: PagePlan[] = [
  {
    slug: 'pay',
    title: ['Pay and benefits', 'Gehalt und Leistungen'],
    contents: { en_US: { content: PAY } },
    config: { showPageBackground: false },
    guideIcon: 'B',
  },
  {
    slug: 'clubs',
    title: ['After work', 'Nach Feierabend'],
    contents: { en_US: { content: CLUBS } },
    guideIcon: 'h',
  },
  {
    slug: 'anniversary',
    title: ['Our anniversary', 'Unser Jubiläum'],
    contents: { en_US: { content: ANNIVERSARY } },
    guideIcon: '}',
  },
];
