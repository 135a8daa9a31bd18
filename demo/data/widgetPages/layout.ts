/** The pages of the two plants: one with nested layout widgets, one in the older design. */
import { menuId } from '../../ids';
import { type PhotoName, photoSize, photoUrl } from '../../media/pictures';
import { paragraphs } from '../markup';
import { inBothLanguages, type PagePlan, type Translate } from '../PagePlan';
import { groupId } from '../people';
import { hero, type Link, pageLink, portfolio, quickLinks, section } from './layoutMarkup';
import { type WidgetPlan, widget } from './markup';

/**
 * Composes the two plant pages from layout widgets, one function per page, with both languages in
 * the same place. Small helpers wrap texts, figures and photos in widgets; sections then take the
 * finished HTML strings as columns, and a column may itself hold another section. Static content
 * sits on a card in design 2 unless the plan says otherwise, and settings in the plan are merged
 * with that default instead of replacing it. The older page makes use of this to drop the design
 * setting again.
 */
const staticContent = (plan: WidgetPlan, ...texts: string[]) =>
  widget('StaticContent', { onCard: true, ...plan, conf: { design: 2, ...plan.conf } }, paragraphs(...texts));

/**
 * Number and text are joined into one string, so paragraphs receives them as a single entry.
 */
const figure = (number: string, text: string) => staticContent({}, `<h2>${number}</h2>${text}`);

/**
 * The widget has no body; the pictures travel as JSON in one of its settings. The quotes in that
 * JSON survive because widget encodes attribute values.
 */
function slideshow(title: string, pictures: [PhotoName, string][]) {
  // Each entry joins the photo's address, the fields of its size and the caption, in the order in
  // which the pictures are passed.
  const data = pictures.map(([name, caption]) => ({
    url: photoUrl(name),
    ...photoSize(name),
    title: caption,
  }));
  return widget('PictureGallery', { title, conf: { data: JSON.stringify(data) } });
}

/**
 * A function and not a constant, because the titles depend on the language. The order matters: the
 * page for Plant South takes the first two for its tiles and everything from the second on for its
 * list, so the emergency numbers appear in both.
 */
const links = (t: Translate): Link[] => [
  ['f', t('Canteen', 'Kantine'), pageLink('canteen-week')],
  ['T', t('Emergency numbers', 'Notrufnummern'), pageLink('phone-book')],
  ['n', t('Working here', 'Arbeiten bei K-VOR'), pageLink('working-here')],
  ['h', t('Your first day', 'Dein erster Tag'), pageLink('first-day')],
];

/**
 * The number of columns follows the grid type: four entries for 25-25-25-25, two for 33-66. The
 * second column of the 33-66 section is one string, made by joining the slideshow and a nested
 * 50-50 section with a plus; a comma there would make a third column. Two of the static texts are
 * meant for some readers only: one names the team leads' group in an attribute with its full name,
 * the other limits the device through a setting. The parts are joined without separators, as each
 * of them is a complete widget.
 */
const plantNord = (t: Translate) =>
  [
    hero(
      'harbour',
      t('Plant Nord', 'Werk Nord'),
      t('Two hangars, one quay and a lot of wind.', 'Zwei Hangars, ein Kai und viel Wind.'),
      {
        'fixed-height-desktop': '260px',
        'fixed-height-mobile': 200,
      },
    ),
    section('25-25-25-25', [
      figure('2', t('hangars', 'Hangars')),
      figure('3', t('shifts a day', 'Schichten am Tag')),
      figure('140', t('aircraft a year', 'Flugzeuge im Jahr')),
      figure(t('10 min', '10 Min.'), t('between shuttles', 'zwischen zwei Bussen')),
    ]),
    section('33-66', [
      widget('Navigation', {
        title: t('Find your way', 'Wegweiser'),
        onCard: true,
        conf: { 'root-id': menuId('guides'), 'show-icons': true, 'highlight-current-page': true },
      }),
      slideshow(t('Around the plant', 'Rund ums Werk'), [
        ['harbour', t('The harbour gate', 'Das Hafentor')],
        ['plane', t('Calibration flight', 'Kalibrierflug')],
        ['sheep', t('Our neighbours behind the runway', 'Unsere Nachbarn hinter der Landebahn')],
      ]) +
        section('50-50', [
          staticContent(
            { title: t('Visitors', 'Besuch'), conf: { 'background-color': '#fdf3dc' } },
            t(
              'Sign them in at gate C. In the hangars they wear a vest and stay with you.',
              'Melde Gäste an Tor C an. In den Hangars tragen sie eine Weste und bleiben bei dir.',
            ),
          ),
          staticContent(
            { title: t('Deliveries', 'Lieferungen') },
            t('Gate B takes them from 6:00 to 15:00.', 'Tor B nimmt sie von 6:00 bis 15:00 Uhr an.'),
            quickLinks('list', [['/', t('Map of hangar 2', 'Plan von Hangar 2'), pageLink('hangar-two')]], {
              onCard: false,
            }),
          ),
        ]),
    ]),
    staticContent(
      {
        title: t('For team leads', 'Für Teamleitungen'),
        attributes: { 'data-widget-visible-onlyif-groups': groupId('team-leads') },
      },
      t(
        'The walk-round with the safety officer is on the first Monday of the month.',
        'Der Rundgang mit der Sicherheitsbeauftragten ist am ersten Montag des Monats.',
      ),
    ),
    staticContent(
      { conf: { 'device-visibility': 'mobile' } },
      t(
        'In the hangars, keep your phone in a closed pocket.',
        'Trag dein Telefon in den Hangars in einer geschlossenen Tasche.',
      ),
    ),
    quickLinks('tiles', links(t), {
      title: t('Close at hand', 'Griffbereit'),
      conf: { 'tile-bg-color': '#16202c', 'tile-text-color': '#ffffff' },
    }),
    portfolio(t('Who works where', 'Wer wo arbeitet'), [
      [
        'hangar',
        'Hangar 2',
        t('Inspections and repairs.', 'Prüfungen und Reparaturen.'),
        pageLink('hangar-two'),
      ],
      [
        'quay',
        t('The quay', 'Der Kai'),
        t('Masts leave from here.', 'Von hier gehen die Masten auf die Reise.'),
      ],
      [
        'bench',
        t('Training workshop', 'Lehrwerkstatt'),
        t('Where the apprentices begin.', 'Hier beginnen die Auszubildenden.'),
      ],
      ['lamb', t('The meadow', 'Die Wiese'), t('Mown by the neighbours.', 'Gemäht von den Nachbarn.')],
    ]),
  ].join('');

/**
 * Undefined is a value here, not a gap: spread over the default, it overwrites design 2, and the
 * attribute writer then leaves undefined settings out. The markup ends up with no design attribute
 * at all, which an empty object would not achieve.
 */
const OLDER = { design: undefined };

/**
 * Passes a plain opening text and the widgets through paragraphs, where the other page joins
 * widgets alone. The narrow div around the tiles stands in for a side column, 260 pixels at most,
 * to go with the secondary-column setting. Each static text and link widget gets the OLDER
 * settings; the navigation never had a design to remove.
 */
const plantSouth = (t: Translate) =>
  paragraphs(
    t(
      'Our beacons are built, tested and calibrated at the foot of the mountains.',
      'Unsere Funkfeuer werden am Fuß der Berge gebaut, geprüft und kalibriert.',
    ),
    staticContent(
      { title: t('Before you come', 'Bevor du kommst'), conf: OLDER },
      t(
        'The test hall is a protected area: ask for heel straps at the gate.',
        'Die Prüfhalle ist ein Schutzbereich: Lass dir am Tor Fersenbänder geben.',
      ),
    ),
    `<div class="column-33" style="max-width: 260px; padding-top: 16px;">${quickLinks(
      'tiles',
      links(t).slice(0, 2),
      {
        title: t('Close at hand', 'Griffbereit'),
        conf: { ...OLDER, 'secondary-column-mode': true },
      },
    )}</div>`,
    quickLinks('list', links(t).slice(1), { conf: { ...OLDER, direction: 'horizontal' } }),
    widget('Navigation', {
      title: t('All sites and teams', 'Alle Standorte und Teams'),
      conf: { 'root-id': menuId('sites'), 'show-icons': true, 'expandable-folders': true },
    }),
  );

/**
 * Plant Nord uses the wide mode without a page background, which leaves room for its nested
 * columns and cards. Plant South sets no configuration.
 */
export const LAYOUT_PAGES: PagePlan[] = [
  {
    slug: 'plant-nord',
    title: ['Visiting Plant Nord', 'Zu Besuch im Werk Nord'],
    contents: inBothLanguages(plantNord),
    config: { wideMode: true, showPageBackground: false },
    guideIcon: 'L',
  },
  {
    slug: 'plant-south',
    title: ['Visiting Plant South', 'Zu Besuch im Werk Süd'],
    contents: inBothLanguages(plantSouth),
    guideIcon: 'L',
  },
];
