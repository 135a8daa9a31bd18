/** Creates the comments: threads for the newest posts, one very long thread, and short remarks for older posts. */
import type { Id } from '../../src/foundation/server/records';
import { installationId, seedId } from '../ids';
import { photoVariants } from '../media/pictures';
import type { Person, StoredComment, StoredPost } from '../state';
import { personId } from './people';
import { postId } from './posts';
import { Chance } from './random';
import { THREADS } from './threads';
import { spreadOverWorkingHours } from './times';

/**
 * A reply belongs to the nearest line above it that is not a reply, so the order of lines carries
 * the structure of a thread.
 */
type Line = Pick<StoredComment, 'authorID' | 'text' | 'image'> & { isReply?: boolean };

/** The post "Learning hours", which has the very long thread. */
const BUSY_POST = postId('company', 10);
/**
 * Counts the ideas, not the comments: 259 are drawn, LAST_IDEA is the last one, and the answers
 * come on top.
 */
const BUSY_COUNT = 260;

/**
 * The 44 topics times 6 phrases give 264 ideas, just above the 259 that are drawn. Whoever removes
 * topics or phrases has to lower BUSY_COUNT too.
 */
const TOPICS =
  `reading drawings, TIG welding, first aid for children, Polish, Danish, Turkish, Spanish, sign language,
  spreadsheets, touch typing, soldering, 3D printing, bicycle repair, radio theory, Morse code, weather maps, knots,
  forklift driving, composite repair, sheet metal work, photography, public speaking, technical English, bookkeeping,
  tax returns, programming, statistics, project planning, back exercises, beekeeping, bread baking, sewing, woodwork,
  engine basics, hydraulics, measuring with gauges, antenna basics, air law, giving feedback, writing clear reports,
  sketching, navigation, fire fighting, battery care`.split(/,\s+/);

const IDEAS = [
  (topic: string) => `I would like to learn more about ${topic}.`,
  (topic: string) => `Is anybody else interested in ${topic}? Together it is more fun.`,
  (topic: string) => `I could give an introduction to ${topic}.`,
  (topic: string) => `One more for the list: ${topic}.`,
  (topic: string) => `If there is a group for ${topic}, please count me in.`,
  (topic: string) => `How about ${topic}, at a time that also suits the late shift?`,
];

/**
 * Appended after the drawn ideas, so the long thread ends with a known text.
 */
const LAST_IDEA: Line = { authorID: personId('Birgit Sandvik'), text: 'Ich biete gern Norwegisch an.' };

const ANSWERS = [
  'Me too!',
  'Count me in.',
  'I have a good book on that, you can borrow it.',
  'Thursdays would suit me.',
  'The training workshop is free after three.',
  'Could Plant South join by video?',
];

/** Remarks that are suitable for all posts of a channel. */
const THANKS = [
  'Thanks for the update.',
  'Good to know, thank you.',
  'Danke für die Info!',
  'I will pass it on to my team.',
];
/**
 * An empty list means no remarks at all. A channel that is missing here gets the THANKS instead.
 */
const REMARKS: { [channel: Id]: string[] } = {
  [installationId('moments')]: ['Great picture!', 'Schönes Bild!', 'That made my day.', '👏👏👏'],
  [installationId('shift')]: ['👍', 'Thanks!', 'Danke!'],
  [installationId('canteen')]: ['👍', 'Thanks!', 'Danke!'],
  [installationId('leads')]: [],
};

/**
 * Reads "Name: text", or "> Name: text" for a reply. The name ends at the first colon followed by
 * a space, so the text may contain more of them.
 */
const readLine = (line: string): Line => {
  const [, mark, name = '', text = ''] = /^(> )?(.+?): (.*)$/.exec(line) ?? [];
  return { authorID: personId(name), text, isReply: !!mark };
};

export function makeComments(posts: StoredPost[], people: Person[], now: Date): StoredComment[] {
  // One generator serves all posts in turn, so an additional draw anywhere shifts the ones after
  // it.
  const chance = new Chance(31);
  const everybody = people.filter(({ status }) => status === 'activated').map(({ id }) => id);
  const written = new Map(
    THREADS.map(([channel, post, lines]) => [postId(channel, post), lines.map(readLine)]),
  );

  function collectIdeas(): Line[] {
    const ideas = TOPICS.flatMap(topic => IDEAS.map(phrase => ({ topic, text: phrase(topic) })));
    return chance.some(ideas, BUSY_COUNT - 1).flatMap(({ topic, text }, index) => {
      // Every ninth idea, starting with the first, gets a small discussion. The others get a
      // single answer with a chance of 15 percent, as Number turns true into 1.
      const answers = chance.some(
        ANSWERS,
        index % 9 === 0 ? chance.between(1, 6) : Number(chance.next() < 0.15),
      );
      // Author and answering people come from one draw: the first wrote the idea, the others
      // answer in order.
      const [authorID, ...others] = chance.some(everybody, answers.length + 1);
      return [
        { authorID, text, ...(topic === 'TIG welding' && index % 2 && { image: photoVariants('weld') }) },
        ...answers.map((answer, at) => ({ authorID: others[at], text: answer, isReply: true })),
      ];
    });
  }

  function pickRemarks({ channelID, authorID }: StoredPost): Line[] {
    // Squaring favours small numbers: 0.5 gives 0.75 and so no remark, 0.9 gives 2.43 and so two.
    // Three are never reached while next() stays below 1.
    const texts = chance.some(REMARKS[channelID] ?? THANKS, Math.floor(chance.next() ** 2 * 3));
    // The post's author is left out, so nobody thanks themselves.
    const authors = chance.some(
      everybody.filter(id => id !== authorID),
      texts.length,
    );
    return texts.map((text, index) => ({ authorID: authors[index], text }));
  }

  return posts.flatMap(post => {
    // ISO times in UTC sort like text, so posts planned for the future are skipped by a plain
    // comparison.
    if (!post.published || !post.commentingEnabled || post.published > now.toISOString()) return [];
    const isBusy = post.id === BUSY_POST;
    // A written thread wins over drawn remarks, even if it is empty.
    const lines = isBusy ? [...collectIdeas(), LAST_IDEA] : (written.get(post.id) ?? pickRemarks(post));
    const times = spreadOverWorkingHours(new Date(post.published), isBusy ? 21 : 0.25, now, lines.length);
    let parentID: Id | undefined;
    return lines.map(({ isReply, ...line }, index): StoredComment => {
      // The ID depends on the position, so a line inserted in a thread changes the IDs of those
      // after it.
      const id = seedId(`comment ${post.id} ${index}`);
      // For the lines A, > B, > C, D, both B and C get A's ID, and D starts a new thread.
      if (!isReply) parentID = id;
      return {
        id,
        postID: post.id,
        ...(isReply && { parentID }),
        ...line,
        created: times[index].toISOString(),
        published: true,
        likes: chance.some(everybody, Math.floor(chance.next() ** 3 * 10)),
      };
    });
  });
}
