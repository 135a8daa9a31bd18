/** The short posts: pictures with captions, and updates of the shifts, the canteen and the team leads. */
import type { PhotoName } from '../media/pictures';
import type { VideoName } from '../media/videos';

/**
 * The caption exists in English, in German or in both. English can't be left out in the middle of
 * a tuple, so a post with only a German caption has null there; a missing German caption is simply
 * omitted. The compiler accepts null without a German text as well, which would leave the picture
 * without a caption.
 */
export type Moment = [by: string, photo: PhotoName, english: string | null, german?: string];

/**
 * Each person and each photo occurs once in this list, so the stream of pictures shows no
 * repetition. Some photos return in the notes below, for example "wing" and "quay". Names are
 * written in full and with their accents, the same way in all lists of this module; keep to that
 * spelling when adding a post.
 */
export const MOMENTS: Moment[] = [
  [
    'Anton Maier',
    'sunrise',
    'Half past six, second bend. Worth getting up for.',
    'Halb sieben, zweite Kehre. Dafür lohnt sich das Aufstehen.',
  ],
  ['Leyla Demir', 'rivets', 'Spot the rivet that is not ours.'],
  ['Ruben Castillo', 'office', 'My office this week', 'Mein Büro diese Woche'],
  [
    'Carla Bianchi',
    'lamb',
    'Born on Sunday, already on the night shift. Name ideas, anybody?',
    'Am Sonntag geboren, schon in der Nachtschicht. Ideen für einen Namen?',
  ],
  [
    'Greta Holm',
    'steps',
    'Kompass, our hangar cat, on the way to lunch',
    'Kompass, unsere Hangarkatze, auf dem Weg zum Mittagessen',
  ],
  ['Anneke Visser', 'canyon', 'No signal. That is the point of the trip.'],
  [
    'Malte Petersen',
    'hut',
    'Field trip with the apprentices: this is where it all began',
    'Ausflug mit den Azubis: Hier hat alles angefangen',
  ],
  [
    'Ada Brandt',
    'trail',
    'Saturday run with the running group. 14 km, 900 m up, one lost hat.',
    'Samstagslauf mit der Laufgruppe. 14 km, 900 Höhenmeter, eine verlorene Mütze.',
  ],
  ['Marlene Huber', 'allium', 'The roof garden says hello'],
  ['Kofi Mensah', 'flight', 'Between two calibration runs', 'Zwischen zwei Messflügen'],
  ['Ole Jansen', 'quay', 'Low tide, high spirits'],
  ['Johanna Reuter', 'weld', 'First weld that holds!', 'Die erste Schweißnaht, die hält!'],
  ['Theresa Moser', 'thorns', 'Debugging, a portrait'],
  [
    'Piet van Dijk',
    'crane',
    'The last roof element. My best side is the one with the crane.',
    'Das letzte Dachelement. Meine beste Seite ist die mit dem Kran.',
  ],
  ['Sofia Marques', 'propeller', 'The propeller has arrived. By boat, of course.'],
  ['Walter Gruber', 'forest', null, 'Betriebsausflug des Betriebsrats. Es wurde kaum diskutiert.'],
  ['Wei Zhang', 'mast', 'New antenna for the Wi-Fi at the quay. The seagulls approve.'],
  [
    'Yasmin Haddad',
    'blossom',
    'Table decoration for the anniversary lunch',
    'Tischschmuck zum Jubiläumsessen',
  ],
  ['Leon Fischer', 'river', 'Took the long way round'],
  ['Priya Raman', 'sheep', 'Leadership training, day one'],
  [
    'Oskar Lindgren',
    'village',
    'Found in the archive: the plot of hangar 1',
    'Im Archiv gefunden: das Grundstück von Hangar 1',
  ],
  ['Elif Kaya', 'sky', 'Lunch break on the east field'],
  ['Hannah Schreiber', 'cake', 'Thank you for twenty years, Renate!', 'Danke für zwanzig Jahre, Renate!'],
  ['Lars Engström', 'cat', 'Kompass, frame by frame. Somebody had too much time and a good camera.'],
  ['Tomasz Wójcik', 'flock', 'Shift A, ready for inspection'],
  ['Eleni Papadakis', 'peaks', 'On the way to a customer. I did not take the motorway.'],
  [
    'Samuel Osei',
    'wing',
    'Four days. One wing. Very proud of this team.',
    'Vier Tage. Ein Flügel. Sehr stolz auf dieses Team.',
  ],
  ['Zoë Martens', 'ridge', 'Lunch break, South side'],
  ['Deniz Aydın', 'beacon', 'Changed the lamp. Enjoyed the view for exactly one minute.'],
  ['Claire Dubois', 'harbour', 'Handing over beacon number 500', 'Übergabe von Funkfeuer Nummer 500'],
];

/**
 * A short update with a text and, if wanted, pictures, a file or a video. All fields but the
 * author are optional, so the compiler doesn't notice a note without any text; the notes below
 * have at least one language each.
 */
export interface Note {
  by: string;
  /**
   * Markup, not plain text: some notes contain strong, em or u elements. In a note with both
   * languages, the emphasis has to be set in each of them.
   */
  en?: string;
  de?: string;
  /**
   * Names from the photo collection, so the compiler rejects an unknown one. A single photo is
   * still written as an array.
   */
  photos?: PhotoName[];
  /**
   * Has the same order as the parameters of attachment(): name, ending, title, size. The name has
   * no ending, and the size is text to be displayed, such as "49 KB", which has to be adjusted by
   * hand when the file's content changes.
   */
  file?: [name: string, ending: 'pdf' | 'wav', title: string, size: string];
  /**
   * Follows the parameters of video(), title before name. Here the name is required, although
   * video() has a default for it.
   */
  video?: [title: string, name: VideoName];
}

/**
 * A note here has photos, a file or a video, but no two of these together. The file names are keys
 * of DOCUMENTS, and the ending has to fit the entry there: "Hangar-plan" has lines and is a pdf,
 * "Hangar-choir" has notes and is a wav. The languages are mixed on purpose of variety in the
 * data: most notes are in English, several only in German, and two in both.
 */
export const SHIFT: Note[] = [
  {
    by: 'Tomasz Wójcik',
    en: 'Gate B sticks again. Push the left wing first, then the right one. Deniz is on it.',
  },
  {
    by: 'Leyla Demir',
    en: 'Wing repair: ribs 4 to 9 are done. <strong>Rib 10 waits for the inspector</strong>, please do not close it.',
    photos: ['wing', 'rivets', 'trolley'],
  },
  {
    by: 'Samuel Osei',
    de: 'Übergabe an Schicht A: Maschine 3 läuft wieder, der Sensor war verschmutzt. Ersatzteil liegt trotzdem im Schrank.',
  },
  { by: 'Piet van Dijk', en: 'Crane inspection at 10. No lifting before 11, coffee instead.' },
  {
    by: 'Greta Holm',
    en: 'Who borrowed the torque wrench with the red tape? No questions asked, just bring it home.',
  },
  {
    by: 'Ada Brandt',
    en: 'The plan for next week is up. The coast guard’s aircraft comes <em>one day earlier</em>.',
    de: 'Der Plan für nächste Woche steht. Das Flugzeug der Küstenwache kommt <em>einen Tag früher</em>.',
  },
  {
    by: 'Tim Beck',
    en: 'New version of the trolley drawing. Print it again, the old one has the wheels on top.',
    file: ['Hangar-plan', 'pdf', 'Trolley and floor plan', '1 KB'],
  },
  { by: 'Rasmus Krogh', en: 'All torque wrenches with a green sticker are fine until next June.' },
  {
    by: 'Leyla Demir',
    en: 'The choir sang for the last night shift of the year. Volume up!',
    file: ['Hangar-choir', 'wav', 'Hangar choir, rehearsal', '49 KB'],
  },
  {
    by: 'Bernd Hofmann',
    de: 'Inventur am Samstag. Bitte bis Freitagmittag alles zurück ins Lager, was ins Lager gehört. Auch den Stuhl.',
  },
  {
    by: 'Piet van Dijk',
    en: 'For everybody who missed it: the new beacon goes up, in one take.',
    video: ['Lifting the new beacon', 'lift'],
  },
  {
    by: 'Sofia Marques',
    en: 'Truck from Plant South is late, about 40 minutes. Snow on the pass.',
    photos: ['plough'],
  },
  {
    by: 'Franziska Vogt',
    en: '<strong>180 days without an accident.</strong> Cake in the break room, first come, first served.',
    de: '<strong>180 Tage ohne Unfall.</strong> Kuchen im Pausenraum, solange er reicht.',
  },
  { by: 'Malte Petersen', en: 'Learned today: measure twice. Learned yesterday: why.' },
  {
    by: 'Nina Petrova',
    en: 'Paint batch 2207 is blocked. If you have opened a tin, put it on the red shelf and tell me.',
  },
  {
    by: 'Deniz Aydın',
    de: 'Strom in Halle 1 ist Sonntag von 6 bis 9 Uhr aus. Ladegeräte bitte vorher abziehen.',
  },
  {
    by: 'Samuel Osei',
    en: 'Shift B needs two people on Saturday morning. Time and a half, and I bring breakfast.',
  },
  {
    by: 'Greta Holm',
    en: 'Found: one glove, left. Lost: one glove, right. There must be a story.',
    photos: ['glove'],
  },
  {
    by: 'Elif Kaya',
    en: 'Rivets 4.8 mm are back in stock. Thank you for not hiding the last box this time.',
  },
  { by: 'Carla Bianchi', en: 'Heating in hangar 2 is on. If you are cold now, it is the door.' },
  {
    by: 'Tomasz Wójcik',
    en: 'Schedule for the test run: engine on at 13:00, ear protection from 12:45, <u>everywhere</u> in the hall.',
  },
  {
    by: 'Viktor Hansen',
    de: 'Die Azubis zeigen am Freitag ihre Zwischenprüfung. Kommt vorbei, klatscht laut.',
  },
  {
    by: 'Ole Jansen',
    en: 'Ice at the quay. Take the small steps, not the big ones.',
    photos: ['quay', 'harbour'],
  },
  { by: 'Rasmus Krogh', en: 'Second signature is now needed for fuel lines. Yes, also for you.' },
  { by: 'Oskar Lindgren', en: 'Load test passed at 1.5 times the load. The floor did not even sigh.' },
  {
    by: 'Leyla Demir',
    en: 'Please leave the blue lamp on at night, it keeps the swallows from nesting in the engine.',
  },
];

/**
 * Texts and photos only, no files or videos. Three notes exist in both languages and two only in
 * German, so code that displays them can't rely on an English text being there.
 */
export const CANTEEN: Note[] = [
  {
    by: 'Yasmin Haddad',
    en: 'Goulash is out. There is a second pot, give Emil ten minutes.',
    de: 'Das Gulasch ist aus. Es gibt einen zweiten Topf, gebt Emil zehn Minuten.',
  },
  { by: 'Yasmin Haddad', en: 'Pumpkin soup today, with bread from our own oven.', photos: ['soup'] },
  {
    by: 'Emil Novak',
    de: 'Heute Schnitzeltag. Bitte anstellen, nicht drängeln, es sind genug da. Wirklich.',
  },
  {
    by: 'Yasmin Haddad',
    en: 'We are looking for your grandmother’s recipes. The best five get cooked in November.',
  },
  {
    by: 'Marlene Huber',
    en: 'Chives from our own roof. Try them on the potatoes.',
    photos: ['allium', 'thistle'],
  },
  {
    by: 'Yasmin Haddad',
    en: 'Bring your own cup and the coffee costs half.',
    de: 'Mit eigener Tasse kostet der Kaffee die Hälfte.',
  },
  { by: 'Emil Novak', en: 'Fish soup sold out in eleven minutes. New record.' },
  {
    by: 'Yasmin Haddad',
    en: 'The late shift now gets warm food until 19:00.',
    de: 'Die Spätschicht bekommt jetzt bis 19 Uhr warmes Essen.',
  },
  { by: 'Yasmin Haddad', en: 'Closed on Friday afternoon: we are oiling the tables.' },
  { by: 'Emil Novak', de: 'Wer hat die große Kelle? Ich frage für eine Suppe.' },
];

/**
 * Plain English texts without media, the simplest form of a note: only by and en are set.
 */
export const LEADS: Note[] = [
  { by: 'Tomasz Wójcik', en: 'Holiday plans for July: please settle overlaps in your teams before Friday.' },
  { by: 'Samuel Osei', en: 'Tool trolleys: budget for six more is approved.' },
  {
    by: 'Matthias Egger',
    en: 'Shall we swap two people between the plants for a month? Ingrid and Nina are for it.',
  },
  { by: 'Tomasz Wójcik', en: 'Notes from the round table, short version: fewer meetings.' },
];
