// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { buildConversation, buildMessage } from '../testChat';
import { MessageArea } from './MessageArea';

test('shows no unread separator after earlier messages were loaded, until a new message arrives', () => {
  setUpApp();
  const area = new MessageArea();
  const newest = [3, 4].map(number => buildMessage(number, { isRead: false }));
  area.render(buildConversation(), newest, true);
  for (const message of newest) message.isRead = true;
  const older = [1, 2].map(number => buildMessage(number));
  area.render(buildConversation(), [...older, ...newest], false);
  expect(area.content.querySelectorAll('.post').length).toBe(4);
  expect(area.content.querySelector('.unread-separator')).toBeNull();

  area.render(buildConversation(), [...older, ...newest, buildMessage(5, { isRead: false })], false);
  expect(area.content.querySelector('.unread-separator + .post')?.textContent).toContain('Message 5');
});
