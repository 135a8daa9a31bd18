// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import type { ChatMessage } from '~/foundation/server/records';
import { setUpApp } from '~/testing';
import { buildConversation, buildMessage } from '../testChat';
import { ConversationList } from './ConversationList';

/**
 * Plain text by default; the HTML case passes its own type.
 */
const text = (body: string, mimeType = 'text/plain') => ({ mimeType, body });
const image = { mimeType: 'image/png', attachment: { name: 'a.png', resourceInfo: { url: '/a.png' } } };

beforeEach(() => void setUpApp());

// The cases cover mixed parts, a missing sender, HTML against plain text, parts without content,
// and cutting. In the last one, "Leyla: " takes 7 of 100 characters, which leaves 93: 21 for the
// start of the link and 72 letters. The " [...]" comes on top.
test.each<[Partial<ChatMessage>, string | undefined]>([
  [{ parts: [image, text('The wing')] }, 'Leyla: «Image» The wing'],
  [{ parts: [text('a <b> &amp; c')], sender: undefined }, 'Deleted user: a <b> &amp; c'],
  [{ parts: [text('<p>R&amp;D</p>', 'text/html')] }, 'Leyla: R&D'],
  [{ parts: [{ mimeType: 'image/png' }] }, undefined],
  [{ parts: [null as never, { mimeType: null as never }] }, undefined],
  [
    { parts: [text(`https://kvor.example/${'a'.repeat(200)}`)] },
    `Leyla: https://kvor.example/${'a'.repeat(72)} [...]`,
  ],
])('shows the preview of %j', (message, preview) => {
  const list = new ConversationList();
  list.refresh([buildConversation({ lastMessage: buildMessage(1, message) })]);
  // Without a preview the element is not rendered at all, hence undefined instead of an empty
  // string.
  expect(list.widget.querySelector('.last-message')?.textContent).toBe(preview);
});

test('a title is shown as text, and a reload replaces only rows that have changed', () => {
  const list = new ConversationList();
  const load = (unreadMessagesCount: number) =>
    list.refresh([
      buildConversation({ meta: { title: '<img src=x onerror=alert(1)>R&D' } }),
      buildConversation({ id: 'c2', unreadMessagesCount }),
    ]);
  load(0);
  const first = list.findItemByID('c1');
  load(2);
  // toBe compares identity: the unchanged row must be the very same element, not an equal copy.
  expect(list.findItemByID('c1')).toBe(first);
  // innerHTML shows that the img tag is gone and that the ampersand was inserted as text, which
  // serializes as &amp;.
  expect(first?.querySelector('.partner')?.innerHTML).toBe('<span class="name">R&amp;D</span>');
  expect(list.findItemByID('c2')?.ariaLabel).toMatch(/, 2 unread messages$/);
});
