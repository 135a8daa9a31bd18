// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { buildConversation, buildMessage } from '../testChat';
import { MessageArea } from './MessageArea';

test('shows no unread separator after earlier messages were loaded, until a new message arrives', () => {
  setUpApp();
  const area = new MessageArea();
  const newest = [3, 4].map(number => buildMessage(number, { isRead: false }));
  // The first unread message is at index 0 here, so no separator key is stored: older unread
  // messages might still follow above it.
  area.render(buildConversation(), newest, true);
  // Changes the same objects that the area has kept, as marking them read in place does. The next
  // render then finds no unread message and leaves the missing key as it is.
  for (const message of newest) message.isRead = true;
  const older = [1, 2].map(number => buildMessage(number));
  area.render(buildConversation(), [...older, ...newest], false);
  expect(area.content.querySelectorAll('.post').length).toBe(4);
  expect(area.content.querySelector('.unread-separator')).toBeNull();

  // Message 5 is at index 4 and the first unread one, so its key is stored and the separator goes
  // directly above it.
  area.render(buildConversation(), [...older, ...newest, buildMessage(5, { isRead: false })], false);
  expect(area.content.querySelector('.unread-separator + .post')?.textContent).toContain('Message 5');
});

test('a message that cannot be rendered does not hide the others', () => {
  setUpApp();
  const report = vi.spyOn(globalThis, 'reportError').mockImplementation(() => undefined);
  const area = new MessageArea();
  // The number passed as format breaks the declared string type, and the double cast gets it past
  // the type check.
  const attachment = {
    name: 'a',
    resourceInfo: { url: 'https://a.example/a.pdf', format: 5 as unknown as string },
  };
  const broken = buildMessage(1, { parts: [{ mimeType: 'application/pdf', attachment }] });
  area.render(buildConversation(), [broken, buildMessage(2)], true);
  // Of two messages only the second yields an element, and the other is left out of the list.
  expect(area.content.querySelectorAll('.post').length).toBe(1);
  expect(report).toHaveBeenCalledTimes(1);
});
