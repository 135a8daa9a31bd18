// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import type { ChannelTreeNode } from '~/foundation/server/records';
import { setUpApp } from '~/testing';
import { type ChannelEntry, ChannelTree } from './ChannelTree';

const node = (title: string, more: Partial<ChannelTreeNode>): ChannelTreeNode => ({
  localization: { en_US: { title } },
  rights: [],
  ...more,
});
/**
 * The title is also the id, so the expected ids below can be read as titles.
 */
const channel = (title: string, ...rights: string[]) => node(title, { installationID: title, rights });
const folder = (title: string, ...children: ChannelTreeNode[]) => node(title, { type: 'folder', children });
/**
 * Writes a tree as one line, such as "News(Sports), C++". An empty folder keeps its brackets,
 * which tells it from a channel.
 */
const outline = (entries: ChannelEntry[]): string =>
  entries.map(({ title, children }) => (children ? `${title}(${outline(children)})` : title)).join(', ');

beforeEach(() => void setUpApp());

// With "new", the top folder matches and keeps Sports, but its nested folder is reduced to its own
// hit. With "old", the nested folder matches without hits inside, so it shows both channels.
// "ewal" finds nothing because it is not at the start of a word.
test.each([
  ['new', 'News(Old news(New hall), Sports)'],
  ['old', 'News(Old news(New hall, Renewal))'],
  ['c++', 'C++'],
  ['empty', 'Empty()'],
  ['ewal', ''],
])('a search for "%s" finds %s', (term, expected) => {
  const inner = folder('Old news', channel('New hall'), channel('Renewal'));
  const tree = new ChannelTree([folder('News', inner, channel('Sports')), channel('C++'), folder('Empty')]);
  const before = outline(tree.entries);
  expect(outline(tree.search(term))).toBe(expected);
  // Searching must leave the tree's own entries unchanged, as they are used again for the next
  // term.
  expect(outline(tree.entries)).toBe(before);
});

// A channel that can be viewed but not left counts as subscribed, like "forced". The folder has no
// installationID, so subscribeAll does not add it.
test('reads subscriptions from the rights', () => {
  const tree = new ChannelTree([
    channel('hidden', 'UNSUBSCRIBE'),
    channel('both', 'VIEW_SUBSCRIPTION', 'SUBSCRIBE', 'UNSUBSCRIBE'),
    folder(
      'folder',
      channel('free', 'VIEW_SUBSCRIPTION', 'UNSUBSCRIBE'),
      channel('forced', 'VIEW_SUBSCRIPTION'),
    ),
  ]);
  expect(tree.getSubscribedIDs()).toEqual(['free', 'forced']);
  tree.subscribeAll();
  // Sorted because subscribeAll can append ids to the map, which makes their order differ from the
  // tree's.
  expect(tree.getSubscribedIDs().sort()).toEqual(['both', 'forced', 'free', 'hidden']);
});
