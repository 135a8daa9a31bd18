// @vitest-environment jsdom
import { expect, test } from 'vitest';
import type { MessageList } from '~/foundation/server/records';
import { setUpApp } from '~/testing';
import { buildMessage } from '../testChat';
import { MessageCache } from './MessageCache';

/**
 * The numbers must ascend, since the first one decides the link: page(3, 4) gets "before 3", while
 * a page that starts at 1 gets no links, like the beginning of a conversation.
 */
const page = (...numbers: number[]): MessageList => ({
  data: numbers.map(number => buildMessage(number)),
  links: numbers[0] > 1 ? { prev: { method: 'GET', href: `before ${numbers[0]}` } } : undefined,
});

// Each case starts with m3, m4 and "before 3". Page 4, 5 begins with the cached m4, so the older
// link stays; page 8, 9 begins with an unknown message, so its own link takes over.
test.each([
  ['overlaps the cache, and extends it', page(4, 5), 'm3 m4 m5', 'before 3'],
  ['leaves a gap, and replaces the cache', page(8, 9), 'm8 m9', 'before 8'],
  ['includes the first message', page(1, 2, 3, 4), 'm1 m2 m3 m4', undefined],
])('the newest page %s', (_title, newest, ids, older) => {
  setUpApp();
  const cache = new MessageCache();
  cache.addNewest(page(3, 4));
  cache.addNewest(newest);
  expect(cache.messages.map(({ id }) => id).join(' ')).toBe(ids);
  expect(cache.links?.prev?.href).toBe(older);
});

// Here m6 is cached, but only as a sent message. If that counted as a connection, m5 could be
// missing unnoticed between m4 and m6.
test('a message sent after a gap does not connect the newest page with older messages', () => {
  setUpApp();
  const cache = new MessageCache();
  cache.addNewest(page(3, 4));
  cache.addSent([buildMessage(6)]);
  cache.addNewest(page(6, 7));
  expect(cache.messages.map(({ id }) => id).join(' ')).toBe('m6 m7');
  expect(cache.links?.prev?.href).toBe('before 6');
});
