/** Apps and campaigns. */
import type { Campaign, LaunchpadApp } from '../../src/foundation/server/records';
import { seedId } from '../ids';

/**
 * The title serves twice: as the visible text and as part of the seed for the app's id, so
 * renaming an app also changes what seedId receives. Titles are stored as markup, which is why the
 * ampersand in the last row is written as an entity. The icon is a character to be drawn in the
 * icon font.
 */
const APPS: [title: string, icon: string, host: string, uses: number][] = [
  ['Planning board', 'k', 'planning', 812],
  ['Travel portal', 'W', 'travel', 240],
  ['Payslips', 'j', 'pay', 505],
  ['Learning', 'l', 'learning', 131],
  ['Service desk', '?', 'help', 187],
  ['Tool orders', 'a', 'tools', 402],
  ['Idea box', 'h', 'ideas', 76],
  ['Bikes &amp; cars', 'L', 'cars', 58],
];

/**
 * Builds new objects on each call, so a caller can raise usageCount without touching the table.
 * The host becomes a subdomain: "travel" leads to travel.kvor.example.
 */
export const makeLaunchpad = (): LaunchpadApp[] =>
  APPS.map(([title, char, host, usageCount]) => ({
    id: seedId(`app ${title}`),
    title,
    link: `https://${host}.kvor.example/`,
    image: { type: 'font', char, fontFamily: 'trovane-icons' },
    enforceNewWindow: true,
    usageCount,
  }));

/**
 * The rows are inferred as string arrays, not as tuples, so the empty defaults cover an element
 * that the type checker may consider absent. The rows here all have both values.
 */
export const makeCampaigns = (): Campaign[] =>
  [
    ['Safe hands', 'Fewer accidents at the jacking points'],
    ['Getting to work', 'Half of us come without a car'],
    ['Welcome on board', 'New colleagues feel at home within a month'],
  ].map(([title = '', goal = '']) => ({ id: seedId(`campaign ${title}`), title, goal }));
