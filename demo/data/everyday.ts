/** Notifications, apps and campaigns. */
import type { Campaign, LaunchpadApp, Timestamp } from '../../src/foundation/server/records';
import { seedId } from '../ids';
import type { Person, StoredNotification, StoredPost } from '../state';
import { personId } from './people';
import { postId } from './posts';

type DaysAgo = (days: number) => Timestamp;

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
