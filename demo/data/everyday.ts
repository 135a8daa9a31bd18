/** Chats, notifications, apps and campaigns. */
import type { Campaign, LaunchpadApp, Timestamp } from '../../src/foundation/server/records';
import { CHAT_ID, directConversationId, seedId } from '../ids';
import { present } from '../present';
import type { Person, StoredConversation, StoredNotification, StoredPost } from '../state';
import { personId } from './people';
import { postId } from './posts';

type DaysAgo = (days: number) => Timestamp;
type Line = [by: string, text: string];

const ADA = 'Ada Brandt';

const TALKS: { members: string[]; title?: string; lines: Line[]; unread?: boolean; last: number }[] = [
  {
    members: [ADA, 'Leyla Demir'],
    last: 0.02,
    unread: true,
    lines: [
      [ADA, 'How far are you with rib 10?'],
      ['Leyla Demir', 'Inspector comes at two. If he is happy, we close it today.'],
      [ADA, 'Then I keep the slot in the paint shop.'],
      ['Leyla Demir', 'Please do!'],
      ['Leyla Demir', 'And tell Elif that we need the long rivets.'],
    ],
  },
  {
    members: [ADA, 'Samuel Osei', 'Tomasz Wójcik', 'Elif Kaya', 'Sofia Marques'],
    title: 'Planning next week',
    last: 0.1,
    unread: true,
    lines: Array.from({ length: 46 }, (_, index): Line => {
      const talk: Line[] = [
        ['Samuel Osei', 'Shift B can take the coast guard’s aircraft.'],
        ['Tomasz Wójcik', 'Good, then we finish the wing first.'],
        [ADA, 'I move the engine test to Thursday, 13:00.'],
        ['Elif Kaya', 'Material is there on Wednesday evening.'],
        ['Sofia Marques', 'If the boat is on time. Low tide until noon!'],
      ];
      return talk[index % talk.length];
    }),
  },
  {
    members: [ADA, 'Jonas Weber'],
    last: 1.4,
    lines: [
      ['Jonas Weber', 'May I use your picture from the run for the news?'],
      [ADA, 'Sure, but cut out the hat.'],
      ['Jonas Weber', 'The hat is the story.'],
    ],
  },
  {
    members: [ADA, 'Greta Holm', 'Malte Petersen', 'Kofi Mensah'],
    title: 'Running group',
    last: 3,
    lines: [
      ['Greta Holm', 'Saturday, 8:00, valley station?'],
      ['Malte Petersen', '8:30?'],
      [ADA, '8:15 and I bring tea.'],
    ],
  },
  {
    members: ['Jonas Weber', 'Isabel Fuchs'],
    last: 0.5,
    lines: [['Isabel Fuchs', 'Open day: can you write the teaser until noon?']],
  },
];

export function makeConversations(people: Person[], daysAgo: DaysAgo): StoredConversation[] {
  const known = new Set(people.map(({ id }) => id));
  return TALKS.map(({ members, title, lines, unread, last }, talk) => {
    const memberIDs = members.map(personId).filter(id => known.has(id));
    const messages = lines.map(([by, text], index) => ({
      id: seedId(`message ${talk} ${index}`),
      senderID: personId(by),
      created: daysAgo(last + (lines.length - 1 - index) * 0.013),
      parts: [{ mimeType: 'text/plain', body: text }],
    }));
    const end = present(messages.at(-1)).created;
    const beforeEnd = messages.at(-2)?.created ?? '';
    return {
      id: title ? seedId(`conversation ${title}`) : directConversationId(memberIDs[0], memberIDs[1]),
      type: title ? 'group' : 'direct',
      installationID: CHAT_ID,
      memberIDs,
      adminIDs: title ? memberIDs.slice(0, 1) : [],
      title,
      messages,
      readUntil: Object.fromEntries(
        memberIDs.map(id => [id, unread && id === personId(ADA) ? beforeEnd : end]),
      ),
      mutedBy: [],
      archivedBy: [],
      created: messages[0].created,
      updated: end,
      changed: end,
    };
  });
}

export function makeNotifications(
  people: Person[],
  posts: StoredPost[],
  daysAgo: DaysAgo,
): StoredNotification[] {
  const titles = new Map(
    posts.map(({ id, contents }) => [id, contents.en_US?.title ?? contents.de_DE?.title ?? '']),
  );
  const news: [post: string, by: string, caption: string, days: number][] = [
    [postId('company', 0), 'Isabel Fuchs', 'New in Company news', 0.04],
    [postId('moments', 7), 'Greta Holm', 'Greta Holm commented on your post', 0.3],
    [postId('nord', 0), 'Fatima El Amrani', 'New in Plant Nord', 1.1],
    [postId('company', 3), 'Mira Okafor', 'Please confirm that you have read this', 9],
    [postId('moments', 7), 'Malte Petersen', 'Malte Petersen likes your post', 12],
  ];
  return people.flatMap(person =>
    Array.from({ length: 30 }, (_, index): StoredNotification => {
      const [post, by, caption, days] = news[index % news.length];
      const at = daysAgo(days + Math.floor(index / news.length) * 14);
      const kind = post === postId('moments', 7) ? 'picture' : 'article';
      return {
        id: seedId(`notification ${person.id} ${index}`),
        userID: person.id,
        createdAt: at,
        updatedAt: at,
        ...(index > 2 && { readAt: at }),
        content: {
          caption: { en_US: caption },
          text: { en_US: titles.get(post) ?? '' },
          source: { en_US: 'K-VOR' },
          icon: { default: { type: 'font', char: 'N', fontFamily: 'trovane-icons' } },
          author: { type: 'user', id: personId(by) },
          link: `/content/news/${kind}/${post}`,
        },
      };
    }),
  );
}

const APPS: [title: string, icon: string, host: string, uses: number][] = [
  ['Planning board', 'k', 'planning', 812],
  ['Travel portal', 'W', 'travel', 240],
  ['Payslips', 'j', 'pay', 505],
  ['Learning', 'l', 'learning', 131],
  ['Service desk', '?', 'help', 187],
  ['Tool orders', 'a', 'tools', 402],
  ['Idea box', 'h', 'ideas', 76],
  ['Car sharing', 'L', 'cars', 58],
];

export const makeLaunchpad = (): LaunchpadApp[] =>
  APPS.map(([title, char, host, usageCount]) => ({
    id: seedId(`app ${title}`),
    title,
    link: `https://${host}.kvor.example/`,
    image: { type: 'font', char, fontFamily: 'trovane-icons' },
    enforceNewWindow: true,
    usageCount,
  }));

export const makeCampaigns = (): Campaign[] =>
  [
    ['Safe hands', 'Fewer accidents at the jacking points'],
    ['Getting to work', 'Half of us come without a car'],
    ['Welcome on board', 'New colleagues feel at home within a month'],
  ].map(([title = '', goal = '']) => ({ id: seedId(`campaign ${title}`), title, goal }));
