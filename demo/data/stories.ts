/** The articles of the company, newest first in each channel. */
import type { PhotoName } from '../media/pictures';
import { attachment, gallery, paragraphs, picture, video } from './markup';

/**
 * One language's version of an article. Only the heading is compulsory, so a reader has to cope
 * with a version that has no teaser or no body. Whatever does not depend on the language, such as
 * the author, the lead photo and the flags, belongs in `Story`, where it is written once and
 * cannot drift apart between English and German.
 */
export interface StoryText {
  /**
   * The one field that the type demands, so a language version cannot exist without a heading. It
   * is phrased freely in each language rather than translated word for word, which means that an
   * English and a German title cannot be matched by their text; they belong together only because
   * they sit in the same `Story`.
   */
  title: string;
  /**
   * Optional here, but a fixed argument of `text`, so each article in the lists below has one. It
   * is not copied into `content`, and some bodies lean on it: the article about the apprentices'
   * bench starts its body with "It has stood there since 1974", which makes sense only to somebody
   * who has read the title or teaser first.
   */
  teaser?: string;
  /**
   * The body as one string, which `text` gets by handing its remaining arguments to `paragraphs`.
   * Title and teaser are not part of it. It carries HTML such as headings, lists and emphasis, so
   * searching it or measuring its length also counts the markup.
   */
  content?: string;
  /**
   * `text` does not fill this field, so a version built by that helper leaves it undefined. To
   * give one to an article, spread the helper's result into an object literal and add the field
   * there; a further argument to `text` would end up as a paragraph of the body.
   */
  kicker?: string;
}
/**
 * What an article is apart from its wording, with up to two language versions attached. There is
 * no date, channel or identifier: the channel is the list that holds the entry, and the age is its
 * position in that list. Both versions are optional to the compiler, yet each entry below has at
 * least one, and a new entry must keep to that or it has no title in either language.
 */
export interface Story {
  /**
   * The author's full name as a plain string, so the compiler does not notice a misspelling. It is
   * no key for an article: two authors appear twice in `COMPANY`, and another one writes in both
   * `NORD` and `SPORT`. Several authors are also members of the conversations in `TALKS` under the
   * same spelling, so a changed name has to be changed there as well.
   */
  by: string;
  /**
   * The lead picture, given by name and not by path. Four articles have none, for example the ones
   * about payslips and about the audit, so a reader must handle undefined. The same name may come
   * back inside the body: the canyon article leads with `canyon` and shows it again as the second
   * picture of its slideshow.
   */
  photo?: PhotoName;
  /**
   * The words for the lead photo, by position: index 0 is English and required, index 1 is German
   * and may be absent. A German caption therefore cannot be given without an English one. The
   * second entry is independent of `de`: the boat race has a German text but only an English
   * caption, so code that reads index 1 for a German reader needs an answer for undefined.
   */
  caption?: [english: string, german?: string];
  /**
   * Absent in two articles that exist in German only, the report on the works meeting and the
   * winter service plan. Code that takes English as the language that is sure to be there would
   * fail on both, so a fallback has to work in either direction.
   */
  en?: StoryText;
  /**
   * Absent in about half of the articles. Where it exists it is often shorter than the English one
   * and must not be paired with it paragraph by paragraph: the article on the pass road has ten
   * body parts in English and eight in German, because the gallery and the closing question are
   * left out.
   */
  de?: StoryText;
  /**
   * Set on one article only, the first of `COMPANY`; elsewhere it is left undefined rather than
   * false, so test it for truth and do not compare it with false. It belongs to the article and
   * not to a position: an entry that is put in front of the highlighted one does not take the flag
   * over.
   */
  highlighted?: boolean;
  /**
   * Set on the password rules in `COMPANY` and on the floor markings in `NORD`. In both, the
   * teaser asks the reader in English and in German to confirm, so flag and wording have to change
   * together. A conversation in `TALKS` also refers to it: there a colleague reminds Ada that the
   * rule for the jacking points still needs her confirmation.
   */
  acknowledge?: boolean;
  /**
   * One switch for both, so an article cannot forbid comments and still allow likes. Only the
   * payslip article uses it. Do not set it where the text invites answers: the pass road article
   * says "Write them below", and the one about learning hours asks for one comment per idea.
   */
  quiet?: boolean; // no comments, no likes
  /**
   * Written by hand and not derived from the body. The one article that sets it, about the first
   * flight with the new receiver, also calls `video` among its paragraphs. Nothing links the two,
   * so whoever adds or removes the film in the text has to adjust the flag too.
   */
  withVideo?: boolean;
}

/**
 * Builds one language version from positional strings: heading, teaser, then any number of body
 * parts, which go to `paragraphs` in the order given. All are strings, so a forgotten teaser is no
 * type error; the first body part silently takes its place. Calls to `gallery`, `attachment`,
 * `picture` or `video` are arguments and therefore run before this function does. It has to stay
 * above the lists, since they call it while the module loads and a `const` cannot be used before
 * its declaration has run.
 */
const text = (title: string, teaser: string, ...body: string[]): StoryText => ({
  title,
  teaser,
  content: paragraphs(...body),
});

/**
 * Twelve articles, built once when the module loads and then shared by every importer. Copy the
 * array before sorting or changing it, or the change shows up everywhere. As nothing else records
 * the age, a new article goes to the front, at index 0. File names and sizes in `attachment` are
 * typed by hand: the timetable is named in the English and the German text under the same name
 * with different labels, and "2 KB" does not follow the file, so a replaced document means an edit
 * in both.
 */
export const COMPANY: Story[] = [
  {
    by: 'Isabel Fuchs',
    photo: 'alps',
    caption: ['The new road follows the old mule track', 'Die neue Straße folgt dem alten Saumpfad'],
    highlighted: true,
    en: text(
      'The new pass road opens on Monday – what changes for your way to work',
      'Shuttle buses leave every ten minutes from the valley station. The old gate stays open until spring for everyone who comes by bike.',
      'After eleven months of blasting, waiting and more blasting, the county opens the pass road on Monday at five in the morning. For about forty of us the way to work becomes shorter; for some it becomes different.',
      '<h2>By shuttle</h2>',
      'Buses leave the valley station every ten minutes between 5:10 and 22:40 and stop at the harbour gate and at hangar 2. Your badge is your ticket.',
      attachment('Shuttle-timetable', 'pdf', 'Shuttle timetable', '2 KB'),
      '<h2>By bike</h2>',
      'The old gate stays open until spring. The road crew asks you to keep to the right-hand side below the second bend: there is still gravel, and <strong>it is as slippery as it looks</strong>.',
      '<h2>By car</h2>',
      'Car park B closes on Friday evening and returns as a meadow. Please use the new deck at the valley station; the first four hours are free, and so is everything after that if you show your badge.',
      gallery('thumbnails', [
        ['sunrise', 'View from the second bend'],
        ['forest', 'Below the tree line'],
        ['shuttle', 'The new shuttle'],
        ['trail', 'The old mule track stays a footpath'],
      ]),
      'Questions? Write them below. Carla from facilities reads along until Wednesday.',
    ),
    de: text(
      'Die neue Passstraße öffnet am Montag – was sich auf deinem Arbeitsweg ändert',
      'Pendelbusse fahren alle zehn Minuten ab der Talstation. Das alte Tor bleibt für alle, die mit dem Rad kommen, bis zum Frühjahr offen.',
      'Nach elf Monaten Sprengen, Warten und noch mehr Sprengen gibt der Kreis die Passstraße am Montag um fünf Uhr früh frei. Für rund vierzig von uns wird der Weg kürzer, für manche wird er anders.',
      '<h2>Mit dem Pendelbus</h2>',
      'Die Busse fahren von 5:10 bis 22:40 Uhr alle zehn Minuten und halten am Hafentor und an Hangar 2. Dein Ausweis ist die Fahrkarte.',
      attachment('Shuttle-timetable', 'pdf', 'Fahrplan Pendelbus', '2 KB'),
      '<h2>Mit dem Rad</h2>',
      'Das alte Tor bleibt bis zum Frühjahr offen. Bitte unterhalb der zweiten Kehre rechts halten: Dort liegt noch Schotter.',
      '<h2>Mit dem Auto</h2>',
      'Parkplatz B schließt am Freitagabend und wird wieder Wiese. Das neue Parkdeck an der Talstation ist mit Ausweis kostenlos.',
    ),
  },
  {
    by: 'Katharina Lindner',
    photo: 'chart',
    en: text(
      'A good quarter, and what we do with it',
      'Orders are up by nine per cent. Part of the result goes into tools that you asked for, and part into your December pay.',
      'The short version: we delivered 31 beacons instead of the planned 27, hangar 1 was booked for 84 of 92 days, and nobody had to work a third Saturday in a row.',
      '<ul><li>Orders: up 9 %</li><li>On-time deliveries: 96 % (last year 91 %)</li><li>Accidents with lost time: 0</li></ul>',
      'Henrik and I decided together with the works council to pay a bonus of <strong>600 euros</strong> to everybody, part-timers and apprentices included and in full. It comes with the December pay.',
      'The tool survey from summer is being worked off: the first twelve battery riveters arrive next week.',
    ),
    de: text(
      'Ein gutes Quartal, und was wir daraus machen',
      'Die Aufträge sind um neun Prozent gestiegen. Ein Teil des Ergebnisses fließt in Werkzeug, das ihr euch gewünscht habt, ein Teil in euer Dezembergehalt.',
      'Kurz gesagt: Wir haben 31 statt der geplanten 27 Funkfeuer ausgeliefert, Hangar 1 war an 84 von 92 Tagen belegt, und niemand musste drei Samstage hintereinander arbeiten.',
      'Henrik und ich haben mit dem Betriebsrat beschlossen, allen einen Bonus von <strong>600 Euro</strong> zu zahlen, auch Teilzeitkräften und Auszubildenden in voller Höhe.',
    ),
  },
  {
    by: 'Mira Okafor',
    photo: 'padlock',
    acknowledge: true,
    en: text(
      'Please read: new rules for passwords and visitors’ Wi-Fi',
      'Twelve characters, no forced changes any more, and a separate network for guests. Please confirm that you have read this.',
      'We no longer ask you to change your password every 90 days. It did not make anything safer, it only sold sticky notes. In return a password now has <strong>at least twelve characters</strong>.',
      'Visitors use the network <strong>kvor-guests</strong>. The code of the day is shown at every gate. Please do not lend them your own access, however nice they are.',
      'If a mail asks you to sign in somewhere and you are unsure, call the service desk: 142. Lars likes these calls.',
    ),
    de: text(
      'Bitte lesen: neue Regeln für Passwörter und das Gäste-WLAN',
      'Zwölf Zeichen, kein erzwungener Wechsel mehr und ein eigenes Netz für Gäste. Bitte bestätige, dass du das gelesen hast.',
      'Wir bitten dich nicht mehr, dein Passwort alle 90 Tage zu ändern. Dafür hat es jetzt <strong>mindestens zwölf Zeichen</strong>.',
      'Gäste nutzen das Netz <strong>kvor-guests</strong>. Der Tagescode hängt an jedem Tor.',
    ),
  },
  {
    by: 'Henrik Solberg',
    photo: 'plane',
    withVideo: true,
    en: text(
      'Seven minutes above the field: the first flight with our own receiver',
      'Kofi took the new receiver up on Tuesday. What he brought back is the cleanest signal we have ever recorded.',
      'I was on the ground and of no use to anybody, so I filmed.',
      video('First flight with the new receiver'),
      'Theresa’s firmware held the bearing within <strong>0.3 degrees</strong> over the whole circle, through cloud and over water. The old unit manages one degree on a good day.',
      'We build the first series at Plant South from February. Thank you to everybody who soldered, argued and stayed late for this.',
    ),
  },
  {
    by: 'Hannah Schreiber',
    photo: 'pram',
    en: text(
      'Parental leave: three questions we hear every week',
      'How early do I have to ask, can I come back part-time, and what happens to my shift? Short answers, and one form instead of four.',
      '<h3>How early?</h3>',
      'Seven weeks before it begins. Tell your team lead earlier if you can; it is the planning that hurts, not the leave.',
      '<h3>Can I come back part-time?</h3>',
      'Yes. In the last three years five of six people did, three of them on shift.',
      '<h3>And my shift?</h3>',
      'It stays yours for twelve months. After that we look for a solution together, and so far we have always found one.',
    ),
    de: text(
      'Elternzeit: drei Fragen, die wir jede Woche hören',
      'Wie früh muss ich fragen, kann ich in Teilzeit zurückkommen, und was wird aus meiner Schicht? Kurze Antworten und ein Formular statt vier.',
      '<h3>Wie früh?</h3>',
      'Sieben Wochen vorher. Sag deiner Teamleitung gern eher Bescheid.',
      '<h3>Teilzeit?</h3>',
      'Ja. In den letzten drei Jahren haben das fünf von sechs Leuten gemacht, drei davon in Schicht.',
    ),
  },
  {
    by: 'Birgit Sandvik',
    photo: 'canyon',
    caption: ['Camp below the canyon, day four'],
    en: text(
      'Nine days in the canyon: how Ruben and Anneke found the missing signal',
      'A beacon that could be heard everywhere but where it mattered, a boat, and a lot of tinned beans. A report from the field.',
      'The customer’s message was short: “Pilots lose you below 4,000 feet, always at the same bend.” On the map there was nothing at that bend. On the ground there was a canyon.',
      picture('river', 'The only road is the river'),
      'Ruben hired the boat, Anneke packed the analyser into a barrel. For nine days they measured, moved, and measured again. On the seventh evening the needle dropped, right beside a seam of iron ore as thick as a house.',
      '<blockquote><p>We did not repair anything. We moved the antenna by sixty metres. That was the whole trick, and it took us a week to earn it.</p></blockquote>',
      'The beacon has been steady since. The customer sent beans.',
      gallery('slideshow', [
        ['boat', 'Loading at dawn'],
        ['canyon', 'Camp, day four'],
        ['river', 'The bend'],
      ]),
    ),
  },
  {
    by: 'Walter Gruber',
    photo: 'meeting',
    de: text(
      'Betriebsversammlung: Ergebnisse und nächste Schritte',
      'Über 50 Leute waren da, 17 Fragen kamen aus dem Saal. Hier stehen die Antworten, auch die unbequemen.',
      '<h2>Schichtmodell</h2>',
      'Der Probelauf mit kürzeren Nachtschichten wird bis März verlängert. Die Krankmeldungen sind um ein Fünftel zurückgegangen, die Übergaben dauern aber länger.',
      '<h2>Parkplätze</h2>',
      'Nein, es gibt keine reservierten Plätze für die Geschäftsführung. Es gab sie auch nie, dort stand nur immer dasselbe Auto.',
      '<h2>Kantine</h2>',
      'Die Spätschicht bekommt ab sofort warmes Essen bis 19 Uhr.',
    ),
  },
  {
    by: 'Priya Raman',
    photo: 'books',
    en: text(
      'Learning hours: two a month, for anything that makes you better',
      'A welding course, a language, a book about bearings. You decide, your team makes room.',
      'From next month everybody has two hours of working time a month for learning. No forms: put it into the shift plan and tell your team what you found out.',
      'Ideas from the trial group: reading drawings, first aid for children, Polish for beginners, spreadsheets without swearing.',
      'What would you like to learn, and what could you teach? Write it below, <strong>one comment per idea</strong>, so that people can find each other.',
    ),
  },
  {
    by: 'Isabel Fuchs',
    photo: 'village',
    en: text(
      'One hundred years of the harbour quay',
      'Before there were hangars, there were boats. A look into the archive, with pictures that nobody had seen for decades.',
      'Anton found the box behind the old paint store. Inside: forty glass plates, two of them whole.',
      gallery('thumbnails', [
        ['harbour', 'The quay before the war'],
        ['quay', 'Ferries at low tide'],
        ['mast', 'The signal mast'],
        ['village', 'Where hangar 1 stands today'],
        ['hut', 'The first transmitter hut'],
      ]),
      'The exhibition opens in the harbour office on the first Sunday of the month. Bring your grandparents; some of them are in the pictures.',
    ),
    de: text(
      'Hundert Jahre Hafenkai',
      'Bevor es Hangars gab, gab es Boote. Ein Blick ins Archiv, mit Bildern, die seit Jahrzehnten niemand gesehen hat.',
      'Anton hat die Kiste hinter dem alten Farblager gefunden. Darin: vierzig Glasplatten, zwei davon heil.',
      'Die Ausstellung öffnet am ersten Sonntag des Monats im Hafenbüro.',
    ),
  },
  {
    by: 'Ibrahim Diallo',
    en: text(
      'Fewer suppliers, shorter waits',
      'We now buy fasteners from three companies instead of nineteen. What that means for your orders.',
      'Standard parts are in the cabinet again after two days. For special parts the old way stays: ask Susanne, and ask early.',
    ),
  },
  {
    by: 'Henrik Solberg',
    photo: 'hut',
    en: text(
      'Why we keep the old transmitter hut',
      'It leaks, it leans, and it is where this company began. It stays.',
      'Every few years somebody asks me what we want with the hut on the east field. The honest answer: nothing useful.',
      'In that hut two people and one stove built the first beacon that carried our name. I have signed many papers in this company, and none of them matters as much as the four walls out there. So it gets a new roof, and Carla gets my thanks for not asking what it costs.',
    ),
  },
  {
    by: 'David Cohen',
    quiet: true,
    en: text(
      'Payslips move into the app',
      'From January you find your payslip here and no longer in the letter box. Paper on request.',
      'Nothing changes in what you earn, only in where you read it.',
    ),
    de: text(
      'Die Gehaltsabrechnung zieht in die App um',
      'Ab Januar findest du deine Abrechnung hier und nicht mehr im Briefkasten. Auf Wunsch weiter auf Papier.',
      'An deinem Gehalt ändert sich nichts, nur daran, wo du es liest.',
    ),
  },
];

/**
 * Eight articles, again with the newest at index 0. Lists and tables are each a single body part,
 * however long the line gets: the winter service table holds its head and rows in one string,
 * because splitting it would hand `paragraphs` fragments with unclosed tags. The documents
 * `Hangar-plan` and `Safety-report` are also sent in the chat of `TALKS`, so renaming one concerns
 * both places.
 */
export const NORD: Story[] = [
  {
    by: 'Fatima El Amrani',
    photo: 'hangar',
    en: text(
      'Second hangar finished two weeks early',
      'Fourteen people, three shifts and one very patient crane: how the team got there.',
      'On Thursday at 14:10 Piet set down the last roof element, switched off the crane and said: “So.” That was the whole ceremony.',
      'The hangar holds two aircraft side by side, has heating in the floor and, after a long debate, windows at eye level.',
      attachment('Hangar-plan', 'pdf', 'Ground floor', '1 KB'),
      '<h3>What happens next</h3>',
      '<ol><li>Fire brigade inspection on Tuesday</li><li>Moving the tool cabinets at the weekend</li><li>First aircraft on the 12th</li></ol>',
    ),
    de: text(
      'Zweiter Hangar zwei Wochen früher fertig',
      'Vierzehn Leute, drei Schichten und ein sehr geduldiger Kran: So hat das Team es geschafft.',
      'Am Donnerstag um 14:10 Uhr hat Piet das letzte Dachelement abgesetzt, den Kran ausgeschaltet und gesagt: „So.“ Das war die ganze Feier.',
      'Der Hangar fasst zwei Flugzeuge nebeneinander, hat eine Bodenheizung und, nach langer Debatte, Fenster auf Augenhöhe.',
    ),
  },
  {
    by: 'Franziska Vogt',
    photo: 'markings',
    acknowledge: true,
    en: text(
      'Jacking points: new floor markings from Wednesday',
      'Yellow means keep out while an aircraft is on jacks. Please confirm that you know the new markings.',
      'We had 41 near misses in the last quarter, and every fourth one happened beside the jacking points. From Wednesday the floor shows where you may walk:',
      '<ul><li><strong>Green</strong>: always</li><li><strong>Yellow</strong>: not while an aircraft is on jacks</li><li><strong>Red</strong>: only the jacking team</li></ul>',
      attachment('Safety-report', 'pdf', 'Safety report, third quarter', '5 KB'),
    ),
    de: text(
      'Hebepunkte: neue Bodenmarkierung ab Mittwoch',
      'Gelb heißt: nicht betreten, solange ein Flugzeug aufgebockt ist. Bitte bestätige, dass du die Markierung kennst.',
      'Im letzten Quartal gab es 41 Beinahe-Unfälle, jeder vierte neben den Hebepunkten.',
      '<ul><li><strong>Grün</strong>: immer</li><li><strong>Gelb</strong>: nicht bei aufgebocktem Flugzeug</li><li><strong>Rot</strong>: nur das Hebeteam</li></ul>',
    ),
  },
  {
    by: 'Samuel Osei',
    photo: 'trolley',
    en: text(
      'A wing in four days',
      'Shift B rebuilt the left wing of the coast guard’s aircraft in half the planned time. What we changed, and what we will keep.',
      'We stopped looking for tools. Everything for one rib stood on one trolley, in the order in which you need it. That is all.',
      'Leyla drew the trolleys, Tim printed the holders. Shift A has already asked for copies; they cost one cake.',
    ),
  },
  {
    by: 'Viktor Hansen',
    photo: 'bench',
    en: text(
      'Three apprentices, and a bench that is older than their parents',
      'Welcome, Johanna! In her first week she, Malte and Jakob repaired the bench in front of the training workshop.',
      'It has stood there since 1974. It now stands straight.',
    ),
    de: text(
      'Drei Auszubildende und eine Bank, die älter ist als ihre Eltern',
      'Willkommen, Johanna! In ihrer ersten Woche hat sie mit Malte und Jakob die Bank vor der Lehrwerkstatt repariert.',
      'Sie steht dort seit 1974. Jetzt steht sie gerade.',
    ),
  },
  {
    by: 'Ole Jansen',
    photo: 'quay',
    en: text(
      'Low tide on the 14th: no deliveries before noon',
      'The lock is being serviced and the water is low. What you need in the morning has to be here the day before.',
      'Please check your material lists by Tuesday evening. Sofia moves everything urgent to the road, but a propeller does not fit into a van. We tried.',
    ),
  },
  {
    by: 'Carla Bianchi',
    photo: 'flock',
    en: text(
      'Our new lawnmowers have wool',
      'Sixteen sheep keep the grass around the beacons short. They start at six and take no breaks.',
      'Please close the gate behind you, do not feed them your sandwich, and do not believe Bernd when he says that he knows them by name.',
      gallery('thumbnails', [
        ['sheep', 'The team'],
        ['lamb', 'Born on Sunday'],
        ['flock', 'Late shift'],
      ]),
    ),
    de: text(
      'Unsere neuen Rasenmäher haben Wolle',
      'Sechzehn Schafe halten das Gras um die Funkfeuer kurz. Sie fangen um sechs an und machen keine Pause.',
      'Bitte das Tor schließen und keine Pausenbrote verfüttern.',
    ),
  },
  {
    by: 'Nina Petrova',
    en: text(
      'Audit passed without a single finding',
      'Two days, four auditors, 212 questions. Thank you for the honest answers.',
      'The auditors liked the tool trolleys best and the coffee least. We are working on one of the two.',
    ),
  },
  {
    by: 'Tomasz Wójcik',
    photo: 'plough',
    de: text(
      'Winterdienst: Wer räumt was?',
      'Der Plan für Schnee und Eis hängt am Tor und steht hier. Streugut gibt es in der Halle 1 links hinter dem Tor.',
      '<table><thead><tr><th>Bereich</th><th>Frühschicht</th><th>Spätschicht</th></tr></thead><tbody><tr><td>Tor A</td><td>Tomasz</td><td>Samuel</td></tr><tr><td>Rollfeld</td><td>Fahrzeug 3</td><td>Fahrzeug 3</td></tr><tr><td>Radweg</td><td>Malte</td><td>Greta</td></tr></tbody></table>',
    ),
  },
];

/**
 * Four articles, of which only the one about the calibration lab has a German version, so this
 * list shows well how a German reader is served when the text is missing. Some facts are repeated
 * from other lists and should stay in step: the firmware article promises a bearing error below
 * 0.3°, the same figure that the flight article in `COMPANY` reports.
 */
export const SOUTH: Story[] = [
  {
    by: 'Matthias Egger',
    photo: 'thistle',
    en: text(
      'Why there are thistles on the roof',
      'The green roof cools the test lab by four degrees, and the bees next door have noticed.',
      'We wanted a cheaper summer. We got a garden.',
      gallery('slideshow', [
        ['thistle', 'Acanthus, south side'],
        ['allium', 'Wild leek'],
        ['thorns', 'Not for sitting'],
      ]),
    ),
  },
  {
    by: 'Ingrid Bauer',
    photo: 'receiver',
    en: text(
      'The calibration lab counts in thousandths now',
      'The new reference receiver has arrived. Please book your slots in the board, not at the door.',
      'It needs 24 hours at the same temperature. So do not open the inner door, even if you only want to say hello. Wave.',
    ),
    de: text(
      'Das Kalibrierlabor rechnet jetzt in Tausendsteln',
      'Der neue Referenzempfänger ist da. Termine bitte in der Plantafel buchen, nicht an der Tür.',
      'Er braucht 24 Stunden gleiche Temperatur. Bitte die innere Tür nicht öffnen, auch nicht zum Grüßen. Winken geht.',
    ),
  },
  {
    by: 'Theresa Moser',
    en: text(
      'Firmware 3.2 is out',
      'Starts in two seconds instead of eleven, and no longer greets pilots in Danish.',
      '<ul><li>Faster start</li><li>Bearing error below 0.3°</li><li>Language setting survives a power cut</li></ul>',
      'Field service: please update on your next visit, it takes a coffee.',
    ),
  },
  {
    by: 'Marlene Huber',
    photo: 'soup',
    en: text(
      'The canteen now cooks with what grows on the roof',
      'Not everything. But the chives are ours.',
      'On Thursdays the soup comes from less than a hundred metres away. If you would like to water in summer, there is a list beside the till.',
    ),
  },
];

/**
 * The shortest list, with two articles. The boat race writes the quotation marks and ampersand of
 * its caption as HTML entities, as its titles do with the ampersand. Its details are spelled out
 * separately in each language: the meeting time of 17:30, for instance, stands in the English and
 * in the German body, and a new time has to be entered in both.
 */
export const SPORT: Story[] = [
  {
    by: 'Ole Jansen',
    photo: 'boat',
    caption: ['The &quot;Ident&quot; &amp; her crew'],
    en: text(
      'Crew wanted: Tuesday race &amp; barbecue',
      'If the wind is <4 Bft, we row. Write to Ole <ole.jansen@kvor.example>.',
      'We meet at the quay behind hangar 2 at 17:30. Life jackets are there, and so is the charcoal.',
    ),
    de: text(
      'Crew gesucht: Dienstagsregatta &amp; Grillen',
      'Bei <4 Bft wird gerudert. Meldet euch bei Ole <ole.jansen@kvor.example>.',
      'Treffpunkt ist um 17:30 Uhr am Kai. Schwimmwesten sind da, die Kohle auch.',
    ),
  },
  {
    by: 'Leyla Demir',
    photo: 'trail',
    en: text(
      'Hill training, now with a shuttle back',
      'Up on foot, down by bus: Thursdays at 17:15 from gate C.',
      'The first 300 metres are the worst. After that you are too tired to notice.',
    ),
  },
];
