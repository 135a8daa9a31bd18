// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import '~/foundation/server/api';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { View } from '~/navigation/pages/View';
import { buildInstallation, setUpApp } from '~/testing';
import type { ConversationEntity } from './ConversationEntity';
import { Conversation } from './conversation/Conversation';
import { Inbox } from './inbox/Inbox';
import { buildConversation, buildMessage } from './testChat';

const respond = (value: unknown) => new Deferred<never>().resolve(structuredClone(value) as never) as never;
vi.mock('./inbox/ConversationURL');

const play = vi.fn();
let conversations: ConversationEntity[];
let requestTimes: number[];

function logRequest(response: unknown) {
  requestTimes.push(Date.now() / 1000);
  return respond(response);
}

function openInbox() {
  setUpApp({ flags: [FeatureFlag.PREVIEW_CHAT_SOUNDS] }).navigation.history = [];
  conversations = [buildConversation(), buildConversation({ id: 'c2' })];
  vi.spyOn(we.api, 'call').mockImplementation(() =>
    logRequest({ data: conversations, etag: conversations.map(({ etag }) => etag).join() }),
  );
  vi.spyOn(we.api, 'getConversation').mockImplementation(() => respond(conversations[0]));
  const links = { inbox: { method: 'GET', href: 'https://backend.example/inbox' } } as const;
  const inbox = new Inbox({
    installation: buildInstallation({ links }),
    clientView: { id: 'chat', ...View },
  });
  inbox.getWidget();
  return inbox;
}

function openConversation() {
  setUpApp({ device: 'phone' }).navigation.history = [];
  conversations = [buildConversation({ messages: { data: [buildMessage(1)] } })];
  vi.spyOn(we.api, 'getConversation').mockImplementation(() => logRequest(conversations[0]));
  const view = new Conversation();
  view.show({ conversationID: 'c1' });
  return view;
}

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  requestTimes = [];
  we.appState = undefined;
  we.cacheMgr.cleanCache('conversations');
  play.mockClear();
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(play);
  vi.spyOn(unreadManager, 'pollUnreads').mockReturnValue();
  vi.spyOn(we.api, 'sendConversationReceipt').mockImplementation(() => respond(undefined));
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each([
  ['the inbox of a desktop', openInbox],
  ['a conversation on a phone', openConversation],
])('%s is polled less often while nothing changes, and no longer after closing', (_title, open) => {
  const screen = open();
  const changes = new MutationObserver(() => {});
  changes.observe(screen.getWidget(), { subtree: true, childList: true, attributes: true });
  vi.advanceTimersByTime(180_000);
  expect(changes.takeRecords()).toEqual([]);
  conversations[0].etag = 'second';
  vi.advanceTimersByTime(35_000);
  screen.dispose();
  vi.advanceTimersByTime(60_000);
  const delays = requestTimes.slice(1).map((time, index) => time - requestTimes[index]);
  expect(delays).toEqual([...Array(10).fill(5), 10, 15, 20, 25, 30, 30, 30, 5]);
});

test.each([
  ['desktop', openInbox],
  ['phone', openConversation],
])('on a %s, the times in an open conversation follow the date', (_title, open) => {
  const screen = open();
  conversations[0].messages = { data: [buildMessage(1)] };
  conversations[0].etag = 'second';
  vi.advanceTimersByTime(5000);
  const view = screen instanceof Inbox ? screen.conversation : screen;
  const readTime = () => view.getWidget().querySelector('.post')?.ariaLabel;
  const today = readTime();
  vi.setSystemTime(24 * 60 * 60 * 1000);
  vi.advanceTimersByTime(30_000);
  expect(today).toMatch(/^Leyla Demir: Message 1 \d/);
  expect(readTime()).toContain('Yesterday');
  screen.dispose();
});

test('a phone in the background does not poll', () => {
  const view = openConversation();
  we.appState = 'paused';
  vi.advanceTimersByTime(60_000);
  view.dispose();
  expect(requestTimes).toEqual([0]);
});

test.each([
  ['another conversation', 1, 'active', { beeps: 1, unread: 1 }],
  ['the open conversation', 0, 'active', { beeps: 0, unread: 0 }],
  ['the open conversation of a hidden tab', 0, 'paused', { beeps: 1, unread: 1 }],
] as const)('beeps and unread count for a new message in %s', (_title, position, appState, expected) => {
  const inbox = openInbox();
  we.appState = appState;
  const messages = { data: [buildMessage(1, { isRead: false })] };
  Object.assign(conversations[position], { etag: 'second', unreadMessagesCount: 1, messages });
  vi.advanceTimersByTime(5000);
  expect({ beeps: play.mock.calls.length, unread: inbox.getUnreadCount() }).toEqual(expected);
  inbox.dispose();
});

test('a desktop retries to load a message', () => {
  const inbox = openInbox();
  const messages = { data: [buildMessage(1, { isRead: false })] };
  Object.assign(conversations[0], { etag: 'second', unreadMessagesCount: 1, messages });
  const fail = () => new Deferred().reject({ type: 'InternalException' }) as never;
  vi.spyOn(we.api, 'getConversation').mockImplementationOnce(fail).mockImplementationOnce(fail);
  vi.advanceTimersByTime(5000);
  expect(inbox.getConversationWidget().querySelectorAll('.post').length).toBe(0);
  vi.advanceTimersByTime(10_000);
  expect(inbox.getConversationWidget().querySelectorAll('.post').length).toBe(1);
  expect(inbox.getUnreadCount()).toBe(0);
  inbox.dispose();
});

test('a desktop retries to mark a message as read', () => {
  const inbox = openInbox();
  const unreadMarker = {
    ref: 'conversation-c1',
    number: 1,
    links: { delete: { href: '/unread/c1', method: 'DELETE' } },
  };
  const messages = { data: [buildMessage(1, { isRead: false })] };
  Object.assign(conversations[0], { etag: 'second', unreadMessagesCount: 1, unreadMarker, messages });
  const fail = () => new Deferred().reject({ type: 'req-abort-server-down' }) as never;
  const markRead = vi
    .spyOn(unreadManager, 'markAsRead')
    .mockImplementationOnce(fail)
    .mockReturnValue(undefined);
  vi.advanceTimersByTime(10_000);
  expect(markRead).toHaveBeenCalledTimes(2);
  inbox.dispose();
});
