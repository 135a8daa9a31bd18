/** The journey "Your first weeks", with posts that new colleagues receive some days after joining. */
import { seedId } from '../ids';
import { paragraphs, picture } from './markup';

/**
 * The keys of a step's contents. Adding a language here makes the compiler ask for it in all steps
 * of the journey.
 */
type Language = 'en_US' | 'de_DE';

interface JourneyStep {
  /**
   * Part of the address that journeyLinks writes, and shared by both languages, so a link stays
   * the same when the language changes.
   */
  id: string;
  /** Days after the person's account was created. */
  day: number;
  /**
   * The mapped type demands both languages, so journeyLinks can read the title without a fallback.
   */
  contents: { [language in Language]: { title: string; content: string } };
}

/**
 * Lets a step list its body piece by piece. paragraphs() wraps plain sentences in a p element and
 * leaves pictures, headings and lists as they are, since those begin with a block tag or an image.
 */
const text = (title: string, ...body: string[]) => ({ title, content: paragraphs(...body) });

/**
 * Sorted by day: 0, 7 and 30. journeyLinks doesn't sort, so a new step belongs at the position
 * where its link should appear. The text given to seedId identifies a step, so keep it distinct
 * and leave it unchanged when a title is reworded.
 */
export const JOURNEY: JourneyStep[] = [
  {
    id: seedId('journey welcome'),
    day: 0,
    contents: {
      en_US: text(
        'Day one: welcome on board',
        'We are glad that you are here. Nobody expects you to know anything today, except where the coffee is.',
        picture('hangar', 'Hangar 2, where your tour ends'),
        '<h2>Three things for today</h2>',
        '<ol><li>Fetch your badge at the harbour office</li><li>Add a picture to your profile</li><li>Have lunch with your team; it is on us</li></ol>',
      ),
      de_DE: text(
        'Tag eins: willkommen an Bord',
        'Schön, dass du da bist. Heute musst du nichts wissen, außer wo der Kaffee steht.',
        picture('hangar', 'Hangar 2, wo dein Rundgang endet'),
        '<h2>Drei Dinge für heute</h2>',
        '<ol><li>Ausweis im Hafenbüro abholen</li><li>Ein Bild ins Profil stellen</li><li>Mit dem Team essen gehen; wir laden ein</li></ol>',
      ),
    },
  },
  {
    id: seedId('journey safety'),
    day: 7,
    contents: {
      en_US: text(
        'Week one: moving safely in the hangars',
        'The floor tells you where to walk: green always, yellow not while an aircraft is on jacks, red never.',
        picture('markings', 'The zones around an aircraft on jacks'),
        'If something looks wrong, stop and say so. Franziska would rather come ten times for nothing.',
      ),
      de_DE: text(
        'Woche eins: sicher durch die Hangars',
        'Der Boden sagt dir, wo du gehen darfst: Grün immer, Gelb nicht bei aufgebocktem Flugzeug, Rot nie.',
        picture('markings', 'Die Zonen um ein aufgebocktes Flugzeug'),
        'Wenn etwas falsch aussieht, halte an und sag es. Franziska kommt lieber zehnmal umsonst.',
      ),
    },
  },
  {
    id: seedId('journey month'),
    day: 30,
    contents: {
      en_US: text(
        'Month one: what struck you as odd?',
        'You still see what the rest of us have stopped seeing. Hannah will invite you for half an hour: bring three things that puzzled you.',
      ),
      de_DE: text(
        'Monat eins: Was kam dir seltsam vor?',
        'Du siehst noch, was wir anderen nicht mehr sehen. Hannah lädt dich auf eine halbe Stunde ein: Bring drei Dinge mit, über die du dich gewundert hast.',
      ),
    },
  },
];

/**
 * Lists the steps as links for a page in one language. Only the titles depend on the language.
 * They are inserted as markup, so special characters in a title have to be written as entities.
 */
export function journeyLinks(language: Language): string {
  const items = JOURNEY.map(
    ({ id, contents }) => `<li><a href="/content/journeys/posts/${id}">${contents[language].title}</a></li>`,
  );
  // Joined with an empty string, because an array placed directly in the template would put commas
  // between the items.
  return `<ul>${items.join('')}</ul>`;
}
