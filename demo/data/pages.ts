/** The content pages of the company. */
import type { Html } from '../../src/foundation/server/records';
import { seedId } from '../ids';
import { journeyLinks } from './journey';
import { attachment, gallery, paragraphs, picture, video } from './markup';
import type { PagePlan } from './PagePlan';
import { WIDGET_PAGES } from './widgetPages';

/**
 * The path ends in the ID that seedId returns for the text "menu" plus the slug, so a link to
 * "hangar-two" asks for the ID of "menu hangar-two" and needs no lookup in PAGES. Nothing checks
 * that such a page exists, so a slug that is renamed in PAGES must also be renamed in the calls of
 * this function. It has to stand above the texts, because they call it while the module loads.
 */
const pageLink = (slug: string) => `/content/page/${seedId(`menu ${slug}`)}`;

/**
 * The arguments mix bare sentences with strings that already are headings, lists or tables. The
 * extensions in the last table are typed by hand: 116 and 142 also occur in CONTACTS, so a new
 * number has to be changed in both places.
 */
const WORKING_HERE = paragraphs(
  'Whether you bend metal, write firmware or answer the phone: these are the things that everybody asks in the first month, and that the rest of us look up again every year.',
  '<h2>Working time</h2>',
  'Office teams agree on their own hours between 6 and 20 o’clock. Shifts begin at <strong>6:00</strong>, <strong>14:00</strong> and <strong>22:00</strong>; you can swap in the planning board until 18:00 the day before.',
  attachment('Works-agreement-flexitime', 'pdf', 'Works agreement on flexible working time', '3 KB'),
  '<h2>Holidays and sick leave</h2>',
  '<ul><li>30 days of holiday, plus 24 and 31 December</li><li>Ask your team first, then enter it in the portal</li><li>Ill? Call your team lead before the shift begins; a certificate is due from the fourth day</li></ul>',
  '<h2>Getting here</h2>',
  picture('trail', 'The valley below Plant Nord'),
  `The shuttle runs every ten minutes. If you come by bike, use gate C and the dry room beside it. See also <a href="${pageLink('hangar-two')}">the map of hangar 2</a>.`,
  attachment('Shuttle-timetable', 'pdf', 'Shuttle timetable', '2 KB'),
  '<h2>Who helps</h2>',
  `<table><thead><tr><th>Question</th><th>Person</th><th>Phone</th></tr></thead><tbody><tr><td>Contract, parental leave</td><td>Hannah Schreiber</td><td>138</td></tr><tr><td>Payslip</td><td>David Cohen</td><td>139</td></tr><tr><td>Laptop, badge, password</td><td>Service desk</td><td>142</td></tr><tr><td>Safety shoes</td><td>Franziska Vogt</td><td>116</td></tr></tbody></table>`,
);

/**
 * This is shorter than the English text: the link to the map of hangar 2 and the table of helpers
 * are missing. The attachments and the picture use the same names as in WORKING_HERE and only
 * their labels are translated, so a renamed file concerns both texts.
 */
const ARBEITEN_HIER = paragraphs(
  'Ob du Bleche biegst, Firmware schreibst oder ans Telefon gehst: Das hier fragen alle im ersten Monat, und wir anderen schlagen es jedes Jahr wieder nach.',
  '<h2>Arbeitszeit</h2>',
  'Büroteams vereinbaren ihre Zeiten selbst, zwischen 6 und 20 Uhr. Die Schichten beginnen um <strong>6:00</strong>, <strong>14:00</strong> und <strong>22:00</strong> Uhr; getauscht wird in der Plantafel bis 18 Uhr am Vortag.',
  attachment('Works-agreement-flexitime', 'pdf', 'Betriebsvereinbarung Gleitzeit', '3 KB'),
  '<h2>Urlaub und Krankheit</h2>',
  '<ul><li>30 Tage Urlaub, dazu der 24. und der 31. Dezember</li><li>Erst das Team fragen, dann im Portal eintragen</li><li>Krank? Vor Schichtbeginn die Teamleitung anrufen; ab dem vierten Tag mit Bescheinigung</li></ul>',
  '<h2>Der Weg zu uns</h2>',
  picture('trail', 'Das Tal unterhalb von Werk Nord'),
  'Der Pendelbus fährt alle zehn Minuten. Wer mit dem Rad kommt, nimmt Tor C und den Trockenraum daneben.',
  attachment('Shuttle-timetable', 'pdf', 'Fahrplan Pendelbus', '2 KB'),
);

/**
 * The order of the four columns must match the headings that CANTEEN passes to menuTable: day,
 * dish without meat, dish with meat or fish, price. The cells are HTML, which is why the price can
 * hold an entity that keeps the amount and the euro sign on one line. An ampersand in the name of
 * a dish would have to be written as an entity too.
 */
const DAYS: [string, string, string, string][] = [
  ['Monday', 'Lentil stew with smoked tofu', 'Chicken with paprika rice', '5.20&nbsp;€'],
  ['Tuesday', 'Spinach dumplings, brown butter', 'Fish fingers as grandma made them', '5.40&nbsp;€'],
  ['Wednesday', 'Chickpea curry', 'Beef goulash, bread dumplings', '5.60&nbsp;€'],
  ['Thursday', 'Gnocchi, pumpkin, sage', 'Schnitzel day', '5.90&nbsp;€'],
  ['Friday', 'Pancakes with apple sauce', 'Harbour fish soup', '4.90&nbsp;€'],
];

/**
 * The borrowed type enforces four strings per row, but not the number of rows or equal prices. A
 * new price has to be entered in both lists, here with a decimal comma: 5.20 becomes 5,20.
 */
const TAGE: typeof DAYS = [
  ['Mo', 'Linseneintopf mit Tofu', 'Hähnchen mit Paprikareis', '5,20&nbsp;€'],
  ['Di', 'Spinatknödel, braune Butter', 'Fischstäbchen wie bei Oma', '5,40&nbsp;€'],
  ['Mi', 'Curry mit Kichererbsen', 'Gulasch mit Knödeln', '5,60&nbsp;€'],
  ['Do', 'Gnocchi, Kürbis, Salbei', 'Schnitzeltag', '5,90&nbsp;€'],
  ['Fr', 'Pfannkuchen mit Apfelmus', 'Fischsuppe vom Hafen', '4,90&nbsp;€'],
];

/**
 * Cells are inserted as they are, without escaping, so callers must pass HTML. The number of
 * headings is not compared with the number of cells; a row with a fifth cell would simply stick
 * out of the table.
 */
function menuTable(headings: string[], days: string[][]): string {
  // The tag decides whether the row belongs to the head or the body. Joining with an empty string
  // matters, because an array placed directly in a template string would put commas between the
  // cells.
  const row = (cells: string[], tag: string) =>
    `<tr>${cells.map(cell => `<${tag}>${cell}</${tag}>`).join('')}</tr>`;
  // The headings form a single row, and the days follow in the order of the list. An empty list
  // still gives a table with its headings and an empty body.
  return `<table><thead>${row(headings, 'th')}</thead><tbody>${days.map(day => row(day, 'td')).join('')}</tbody></table>`;
}

/**
 * menuTable runs while the module loads, so DAYS must be initialised above this constant. The
 * canteen's number occurs twice in the last sentence, in full in the link and as the visible
 * extension 132, and both have to change together.
 */
const CANTEEN = paragraphs(
  picture('soup', 'Pumpkin soup with chives from the roof garden'),
  '<h2>This week</h2>',
  menuTable(['Day', 'Without meat', 'With meat or fish', 'Price'], DAYS),
  'Open from 11:15 to 13:45, for the late shift from 17:30 to 19:00. <em>Allergies? Ask Yasmin or Marlene, they know every pot.</em>',
  '<h2>Order for your meeting</h2>',
  'Up to 16:00 the day before, by mail to <a href="mailto:canteen@kvor.example">canteen@kvor.example</a> or by phone: <a href="tel:+49405550132">132</a>.',
);

/**
 * The table comes from TAGE, but the opening hours, the order deadline and the contact details are
 * typed again here. A change to one of them in CANTEEN does not reach this text.
 */
const KANTINE = paragraphs(
  picture('soup', 'Kürbissuppe mit Schnittlauch vom Dachgarten'),
  '<h2>Diese Woche</h2>',
  menuTable(['Tag', 'Ohne Fleisch', 'Mit Fleisch oder Fisch', 'Preis'], TAGE),
  'Geöffnet von 11:15 bis 13:45 Uhr, für die Spätschicht von 17:30 bis 19:00 Uhr. <em>Allergien? Frag Yasmin oder Marlene, sie kennen jeden Topf.</em>',
  '<h2>Für dein Meeting bestellen</h2>',
  'Bis 16 Uhr am Vortag, per Mail an <a href="mailto:canteen@kvor.example">canteen@kvor.example</a> oder per Telefon: <a href="tel:+49405550132">132</a>.',
);

/**
 * The samples cover nesting and merging as well as plain formatting: the bulleted list is three
 * levels deep, and the last row of the table has one cell across two columns plus three others,
 * which fills the five columns. Unlike the result of menuTable, this table keeps its header cells
 * in the body, so both forms occur among the pages. The line with the coordinates is in double
 * quotes because it contains apostrophes.
 */
const EVERY_TEXT = paragraphs(
  'This page collects everything that our editor can write. Use it as a pattern book, and as a place to see how your phone shows it.',
  '<h1>Heading of the first level</h1><h2>Heading of the second level</h2><h3>Heading of the third level</h3>',
  'A paragraph with <strong>bold</strong>, <em>italic</em>, <u>underlined</u> and <span style="text-decoration: line-through;">crossed-out</span> words, H₂O and 10³, a<br>line break, and <span style="color: #c22f2b;">a coloured phrase</span>.',
  `Links go <a href="${pageLink('working-here')}">to another page</a>, <a href="https://www.kvor.example/" target="_blank">to the web</a>, <a href="mailto:news@kvor.example">to a mailbox</a> and <a href="tel:+49405550100">to a phone</a>.`,
  '<p style="text-align: center;">Centred, for the rare announcement.</p><p style="text-align: right;">To the right, for a signature.</p>',
  '<blockquote><p>If the beacon is silent, the pilot listens harder. Do not count on it.</p></blockquote>',
  '<ul><li>Tools<ul><li>Torque wrench</li><li>Gauge<ul><li>checked this year</li></ul></li></ul></li><li>Gloves</li></ul>',
  '<ol><li>Switch off</li><li>Lock<ol><li>your own lock</li><li>your own key</li></ol></li><li>Check</li></ol>',
  '<hr>',
  'Beacons in service:',
  '<table><tbody><tr><th>Region</th><th>Beacons</th><th>Checked</th><th>Next flight</th><th>Technician</th></tr><tr><td>Coast</td><td>14</td><td>14</td><td>March</td><td>Ruben</td></tr><tr><td>Alps</td><td>9</td><td>7</td><td>this week</td><td>Anneke</td></tr><tr><td colspan="2">Islands (shared)</td><td>3</td><td>May</td><td>Leon</td></tr></tbody></table>',
  "N 47° 12.4', E 011° 23.0'<br>ident KVN, 113.1 MHz",
  picture('hut', 'The first transmitter hut'),
  gallery('thumbnails', [
    ['plane', 'Calibration flight'],
    ['harbour', 'Delivery by boat'],
    ['canyon', 'Measuring in the canyon'],
    ['peaks', 'Relay station'],
    ['sheep', 'Neighbours of beacon 7'],
    ['thistle', 'In the roof garden'],
    ['village', 'The old quay'],
  ]),
  gallery('slideshow', [
    ['ridge', 'Morning'],
    ['river', 'Noon'],
    ['mast', 'Evening'],
  ]),
  video('A calibration flight from above'),
  attachment('Safety-report', 'pdf', 'Safety report, third quarter', '5 KB'),
  attachment('Hangar-choir', 'wav', 'The hangar choir warms up', '49 KB'),
);

/**
 * The links to the posts come from journeyLinks, while the sentence before them promises three, so
 * the wording depends on what that function returns. The German counterpart is written directly in
 * PAGES and has neither the numbered list nor the picture.
 */
const FIRST_DAY = paragraphs(
  'Come to the harbour office at 7:30. Viktor or somebody from his team will fetch you, and there will be coffee.',
  '<ol><li>Badge and locker</li><li>Shoes, glasses, ear protection</li><li>Safety walk with Franziska</li><li>Lunch with your team</li><li>Your first task, a small one</li></ol>',
  '<h2>Your first weeks</h2>',
  'Three posts reach you one after the other. You can also read them here:',
  journeyLinks('en_US'),
  picture('harbour', 'The harbour, seen from the office'),
);

/**
 * The positions carry meaning: contactTable uses 0 or 1 to pick the language and reads the
 * extension from position 2, so a third language cannot simply be inserted before the number.
 * Extensions are three digits that complete the company's number; as numbers they could not keep a
 * leading zero.
 */
const CONTACTS: [english: string, german: string, extension: number][] = [
  ['Gate, day and night', 'Tor, Tag und Nacht', 200],
  ['First aiders on duty', 'Ersthelfende im Dienst', 201],
  ['Occupational safety: Franziska Vogt', 'Arbeitssicherheit: Franziska Vogt', 116],
  ['Power failure: Deniz Aydın', 'Stromausfall: Deniz Aydın', 117],
  ['Water, heating, doors: Carla Bianchi', 'Wasser, Heizung, Tore: Carla Bianchi', 118],
  ['Beacon out of service: Birgit Sandvik', 'Ausfall eines Funkfeuers: Birgit Sandvik', 136],
  ['Lost badge or phone: service desk', 'Ausweis oder Handy verloren: Service Desk', 142],
];

/**
 * The language is the position of the label in a contact, and its type shuts out 2, which would
 * print the extension as a label. The other two parameters are only the column headings, so the
 * caller must pass them in the matching language.
 */
function contactTable(language: 0 | 1, who: string, phone: string): string {
  // Each extension is used twice: 116 completes the dialled number to +49405550116 and appears to
  // the reader as 5550 116, with a space that does not break across lines.
  const rows = CONTACTS.map(
    contact =>
      `<tr><td>${contact[language]}</td><td><a href="tel:+49405550${contact[2]}">5550&nbsp;${contact[2]}</a></td></tr>`,
  );
  // The rows keep the order of CONTACTS, so the gate, which the instructions above the table tell
  // people to call, stays on top.
  return `<table><thead><tr><th>${who}</th><th>${phone}</th></tr></thead><tbody>${rows.join('')}</tbody></table>`;
}

/**
 * The public number 112 stands in the text and not in CONTACTS, because contactTable puts the
 * company's number in front of every extension and would turn it into an internal line.
 */
const EMERGENCY = paragraphs(
  '<h2>Fire or injury: 112</h2>',
  '<ol><li>Call 112. Say where you are, what has happened and how many people are hurt</li><li>Call the gate, which opens the barrier and shows the way</li><li>At an alarm, go to the assembly point: the meadow beside gate A</li></ol>',
  '<h2>In the company</h2>',
  contactTable(0, 'Who', 'Phone'),
  'Defibrillators hang at the entrance of each hangar, in the canteen and in the test lab at Plant South.',
);

/**
 * Only the table is shared with EMERGENCY, through position 1 of each contact. The instructions
 * are separate text, so a new assembly point or another place for a defibrillator must be entered
 * in both.
 */
const NOTRUF = paragraphs(
  '<h2>Feuer oder Verletzte: 112</h2>',
  '<ol><li>Ruf die 112 an. Sag, wo du bist, was passiert ist und wie viele verletzt sind</li><li>Ruf das Tor an; es öffnet die Schranke und weist den Weg</li><li>Geh bei Alarm zum Sammelplatz: die Wiese neben Tor A</li></ol>',
  '<h2>Im Unternehmen</h2>',
  contactTable(1, 'Wer', 'Telefon'),
  'Defibrillatoren hängen am Eingang jedes Hangars, in der Kantine und im Prüflabor von Werk Süd.',
);

/** A title that is stored with HTML entities. */
export const CAFE: [english: string, german: string] = [
  'Caf&eacute; &ndash; roof garden',
  'Caf&eacute; &ndash; Dachk&uuml;che',
];

/**
 * The German entry is left out altogether instead of being filled with a copy, so the contents
 * show which languages a page really has. The titles of these pages still come in both languages.
 */
const english = (content: Html) => ({ en_US: { content } });

/**
 * Titles are pairs in the order English, German, while contents are keyed by locale. The optional
 * flags appear only where a page departs from the rest of this list: "working-here" is public and
 * "summer-party" is not published. The longer texts are constants above because the array reads
 * them as soon as the module loads.
 */
export const PAGES: PagePlan[] = [
  {
    slug: 'working-here',
    title: ['Working here', 'Arbeiten bei K-VOR'],
    contents: { en_US: { content: WORKING_HERE }, de_DE: { content: ARBEITEN_HIER } },
    isPublic: true,
  },
  {
    slug: 'canteen-week',
    title: ['Canteen', 'Kantine'],
    contents: { en_US: { content: CANTEEN }, de_DE: { content: KANTINE } },
  },
  {
    slug: 'phone-book',
    title: ['Emergency numbers', 'Notrufnummern'],
    contents: { en_US: { content: EMERGENCY }, de_DE: { content: NOTRUF } },
  },
  {
    slug: 'hangar-two',
    title: ['Hangar 2', 'Hangar 2'],
    contents: english(
      paragraphs(
        'Where to find what in the new hangar.',
        picture('hangar'),
        attachment('Hangar-plan', 'pdf', 'Ground floor', '1 KB'),
      ),
    ),
  },
  {
    slug: 'first-day',
    title: ['Your first day', 'Dein erster Tag'],
    contents: {
      en_US: { content: FIRST_DAY },
      de_DE: {
        content: paragraphs(
          'Komm um 7:30 Uhr ins Hafenbüro. Viktor oder jemand aus seinem Team holt dich ab, und es gibt Kaffee.',
          '<h2>Deine ersten Wochen</h2>',
          journeyLinks('de_DE'),
        ),
      },
    },
  },
  {
    slug: 'cafe',
    title: CAFE,
    contents: {
      en_US: {
        content: paragraphs(
          picture('allium'),
          'Coffee, cake and the herbs of the roof garden, weekdays from 14:00 to 16:30. Bring your own mug: it saves 20 cents.',
        ),
      },
      de_DE: {
        content: paragraphs(
          picture('allium'),
          'Kaffee, Kuchen und die Kräuter vom Dachgarten, werktags von 14 bis 16:30 Uhr. Mit eigener Tasse 20 Cent günstiger.',
        ),
      },
    },
  },
  {
    slug: 'text-samples',
    title: ['Writing for K-VOR', 'Schreiben für K-VOR'],
    contents: english(EVERY_TEXT),
  },
  {
    slug: 'summer-party',
    title: ['Summer party (draft)', 'Sommerfest (Entwurf)'],
    contents: english(paragraphs('Date, boat and band to be confirmed.')),
    published: false,
  },
  ...WIDGET_PAGES,
];
