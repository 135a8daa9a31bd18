/** Pages with content blocks, and with widgets that contain them. */
import { HERE } from '../../http/links';
import { menuId } from '../../ids';
import { paragraphs, picture, VIDEO_STILL, VIDEO_URL } from '../markup';
import { inBothLanguages, type PagePlan, type Translate } from '../PagePlan';
import { groupId, personId } from '../people';
import { block, widget } from './markup';

/**
 * Builds three pages as HTML strings, from small helpers up to whole page plans. The helpers here
 * write accordion panels, file lists, mentions and profiles, and the content functions nest their
 * results inside widgets and blocks. Each content function takes a translate function and names
 * both languages side by side, so the structure of a page is written once. Titles and contents are
 * inserted as they are, which lets a panel hold another widget or even a second accordion. The
 * plans at the end tie each function to its slug and titles.
 */
export const panels = (...entries: [title: string, content: string][]) =>
  entries
    .map(
      ([title, content]) =>
        `<div data-panel=""><div data-title="">${title}</div><div data-content="">${content}</div></div>`,
    )
    .join('');

/**
 * One day in milliseconds: 24 * 60 * 60 * 1000.
 */
const DAY = 86_400_000;

/**
 * Lists PDF files as links, with their age given in days before the moment of the call, so the
 * documents keep looking recent whenever the data is created. The same list markup serves the
 * FileList widget and the file-list block.
 */
export function files(...entries: [file: string, name: string, description: string, daysAgo: number][]) {
  const items = entries.map(([file, name, description, daysAgo]) => {
    const date = new Date(Date.now() - daysAgo * DAY);
    // Sets every date to 10:00 UTC, so the time of day at which the data is created does not show.
    // Called at 08:15 UTC on the 20th with 5 days, it gives the 15th at 10:00.
    date.setUTCHours(10, 0, 0, 0);
    // The file name comes without its extension, which is added here. The description goes
    // straight into a quoted attribute without passing through the encoder in block, so it has to
    // be free of double quotes.
    const link = `<a href="${HERE}/media/raw/upload/v1/files/${file}.pdf" title="${description}">${name}</a>`;
    return `<li data-type="pdf" data-update-time="${date.toISOString()}">${link}</li>`;
  });
  // The items keep the order of the arguments; they are not sorted by date.
  return `<ul>${items.join('')}</ul>`;
}

/**
 * The name is used twice: personId turns it into the ID of the person, and the label and the
 * visible text both show it after an @. The name therefore has to be one that personId knows how
 * to look up.
 */
const mention = (name: string) =>
  block('mention-block', { 'user-id': personId(name), label: `@${name}` }, `@${name}`);
/**
 * Shows a person as a card. The body stays empty, since the widget gets just the ID of the person.
 * Without a title, the default in widget writes an empty one, as for the profile inside the pay
 * accordion.
 */
export const profile = (name: string, title?: string) =>
  widget('UserProfile', { title, onCard: true, conf: { 'user-id': personId(name) } });

/** The content of a page with widgets. */
const pay = (t: Translate) =>
  [
    widget(
      'Infobox',
      { onCard: true, conf: { type: 'info' } },
      t(
        '<h1>Payslips move into the app</h1><p>From January you find your payslip here and no longer in the letter box. Paper on request.</p>',
        '<h1>Die Gehaltsabrechnung zieht in die App</h1><p>Ab Januar findest du sie hier und nicht mehr im Briefkasten. Papier gibt es auf Wunsch.</p>',
      ),
    ),
    widget(
      'Accordion',
      {
        title: t('Asked every month', 'Jeden Monat gefragt'),
        onCard: true,
        conf: { 'expand-first-by-default': true, 'auto-collapse': true },
      },
      panels(
        [
          t('When does the money arrive?', 'Wann kommt das Geld?'),
          t(
            '<p>On the 28th, {{user.firstName}}, or on the Friday before it.</p>',
            '<p>Am 28., {{user.firstName}}, oder am Freitag davor.</p>',
          ),
        ],
        [
          t('I have a new bank account', 'Ich habe ein neues Konto'),
          `${t('<p>Tell us in writing; a call is not enough.</p>', '<p>Sag es uns schriftlich; ein Anruf genügt nicht.</p>')}${widget('Infobox', { onCard: false, conf: { type: 'warning' } }, t('<p>Changes after the 15th count from the month after.</p>', '<p>Änderungen nach dem 15. gelten ab dem übernächsten Monat.</p>'))}`,
        ],
        [
          t('Who checks my shift allowances?', 'Wer prüft meine Schichtzulagen?'),
          `${t('<p>Your team lead first, then payroll:</p>', '<p>Erst deine Teamleitung, dann die Abrechnung:</p>')}${profile('David Cohen')}`,
        ],
      ),
    ),
    widget(
      'FileList',
      { title: t('Documents', 'Dokumente'), onCard: true, conf: { 'show-heading': true } },
      files(
        [
          'Reading-your-payslip',
          t('Reading your payslip', 'Die Gehaltsabrechnung lesen'),
          t('Every line explained', 'Jede Zeile erklärt'),
          5,
        ],
        [
          'Company-pension',
          t('Company pension', 'Betriebsrente'),
          t('What K-VOR adds, and how to join', 'Was K-VOR dazugibt und wie du mitmachst'),
          33,
        ],
        [
          'Travel-guideline',
          t('Travel guideline', 'Reiserichtlinie'),
          t('Booking, receipts and cards', 'Buchung, Belege und Karten'),
          54,
        ],
      ),
    ),
    profile('Hannah Schreiber', t('Here to help', 'Wir helfen weiter')),
    widget(
      'Button',
      { conf: { href: 'mailto:people@kvor.example' }, attributes: { style: 'text-align: left;' } },
      t('Send us your question', 'Schick uns deine Frage'),
    ),
  ].join('');

/** The content of a page with blocks that are not inside widgets. */
const clubs = (t: Translate) =>
  paragraphs(
    t(
      `Nobody has to be fast or in tune. Ask ${mention('Nina Petrova')} or ${mention('Ada Brandt')}, or just turn up.`,
      `Niemand muss schnell sein oder den Ton treffen. Frag ${mention('Nina Petrova')} oder ${mention('Ada Brandt')}, oder komm einfach vorbei.`,
    ),
    block('group-subscription-block', {
      'widget-title': t('Hangar choir', 'Hangarchor'),
      'group-id': groupId('choir'),
      'join-label': t('Sing with us', 'Sing mit'),
      'leave-label': t('Leave the choir', 'Chor verlassen'),
    }),
    block(
      'infobox-block',
      { type: 'idea', 'group-visibility-onlyif': groupId('choir') },
      t(
        '<h1>Welcome to the choir</h1><p>Wednesdays at 16:30 in hangar 2. Bring a jumper.</p>',
        '<h1>Willkommen im Chor</h1><p>Mittwochs um 16:30 Uhr in Hangar 2. Bring einen Pullover mit.</p>',
      ),
    ),
    block(
      'accordion-block',
      { 'widget-title': t('More to do after work', 'Noch mehr für den Feierabend') },
      panels(
        [
          t('Running group', 'Laufgruppe'),
          paragraphs(
            t(
              'Tuesdays at 17:00 from gate C, five or ten kilometres.',
              'Dienstags um 17:00 Uhr ab Tor C, fünf oder zehn Kilometer.',
            ),
            picture('river', t('The long route', 'Die lange Strecke')),
            block('group-subscription-block', { 'group-id': groupId('running') }),
          ),
        ],
        [
          t('Flying club', 'Flugverein'),
          block(
            'accordion-block',
            { 'auto-collapse': true },
            panels(
              [
                t('Can I come along?', 'Kann ich mitfliegen?'),
                t(
                  '<p>On the first Saturday of the month, when the weather allows.</p>',
                  '<p>Am ersten Samstag des Monats, wenn das Wetter es zulässt.</p>',
                ),
              ],
              [
                t('What does it look like?', 'Wie sieht das aus?'),
                widget('VideoBlock', { conf: { url: VIDEO_URL, 'thumbnail-url': VIDEO_STILL } }),
              ],
            ),
          ),
        ],
      ),
    ),
    block('valley-departures', {
      'widget-title': t('The next shuttles home', 'Die nächsten Busse nach Hause'),
      'on-card': true,
      stop: 'Plant Nord',
      greet: true,
    }),
    block(
      'file-list-block',
      { 'widget-title': t('Getting home', 'Nach Hause') },
      files([
        'Shuttle-timetable',
        t('Shuttle timetable', 'Shuttle-Fahrplan'),
        t('The last one leaves at 22:40', 'Der letzte fährt um 22:40 Uhr'),
        5,
      ]),
    ),
    block(
      'button-block',
      { link: `/content/page/${menuId('anniversary')}` },
      t('Next up: our anniversary', 'Als Nächstes: unser Jubiläum'),
    ),
  );

/**
 * Mixes plain texts with blocks and widgets, all handed to paragraphs in reading order. The
 * confetti block has no body and comes first. The video and the button are widgets placed directly
 * between texts, while the clubs page uses the button as a block; both forms are covered this way.
 * The clubs page links here through menuId('anniversary'), so that call and the slug below have to
 * stay the same.
 */
const anniversary = (t: Translate) =>
  paragraphs(
    block('animation-block', { type: 'confetti' }),
    t(
      'Another year in which no beacon of ours fell silent. Thank you, all of you! There is cake in the canteen on Friday from 14:00.',
      'Wieder ein Jahr, in dem keines unserer Funkfeuer verstummt ist. Danke euch allen! Am Freitag gibt es ab 14:00 Uhr Kuchen in der Kantine.',
    ),
    t(
      'From our film archive: a calibration flight in the early days.',
      'Aus unserem Filmarchiv: ein Messflug aus den Anfangstagen.',
    ),
    widget('VideoBlock', { conf: { url: VIDEO_URL, 'thumbnail-url': VIDEO_STILL } }),
    widget(
      'Button',
      { conf: { href: 'mailto:canteen@kvor.example', 'bg-color': '#8a5a00', 'text-color': '#ffffff' } },
      t('I will bring a cake', 'Ich bringe einen Kuchen mit'),
    ),
  );

/**
 * Titles are pairs of English and German, in the same order as the arguments of the translate
 * function. The content functions are passed on uncalled, and inBothLanguages makes the contents
 * from them. The pay page turns off the page background, as most of its widgets bring a card of
 * their own; the other two leave the configuration out.
 */
export const BLOCK_PAGES: PagePlan[] = [
  {
    slug: 'pay',
    title: ['Pay and benefits', 'Gehalt und Leistungen'],
    contents: inBothLanguages(pay),
    config: { showPageBackground: false },
    guideIcon: 'B',
  },
  {
    slug: 'clubs',
    title: ['After work', 'Nach Feierabend'],
    contents: inBothLanguages(clubs),
    guideIcon: 'h',
  },
  {
    slug: 'anniversary',
    title: ['Our anniversary', 'Unser Jubiläum'],
    contents: inBothLanguages(anniversary),
    guideIcon: '}',
  },
];
