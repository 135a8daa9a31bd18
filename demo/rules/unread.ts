/** Unread markers for channels, conversations and menu folders. */
import type { Id, UnreadMarker } from '../../src/foundation/server/records';
import { link } from '../http/links';
import { present } from '../present';
import { type DemoState, type Person, type StoredConversation, type StoredMenuItem, stamp } from '../state';
import { isPublished } from './rights';

const MOST = 99;

export function marker(ref: string, count: number): UnreadMarker | undefined {
  if (count === 0) return undefined;
  return {
    ref,
    number: Math.min(count, MOST),
    ...(count > MOST && { hasMore: true }),
    present: true,
    links: { delete: link('DELETE', `/api/unreads/${ref}`) },
  };
}

const readKey = (person: Person, installationID: Id) => `${person.id} ${installationID}`;

function newPosts(state: DemoState, person: Person, channelID: Id): number {
  const readUntil = state.readUntil.get(readKey(person, channelID)) ?? person.created;
  let count = 0;
  for (const post of state.posts.values()) {
    if (post.channelID === channelID && isPublished(post) && present(post.published) > readUntil) count++;
  }
  return count;
}

export function unreadMessages(conversation: StoredConversation, person: Person): number {
  const readUntil = conversation.readUntil[person.id] ?? '';
  return conversation.messages.filter(
    message => message.senderID !== person.id && message.created > readUntil,
  ).length;
}

export function conversationsOf(state: DemoState, person: Person): StoredConversation[] {
  return [...state.conversations.values()].filter(({ memberIDs }) =>
    memberIDs.some(id => id === person.id || person.groupIDs.includes(id)),
  );
}

export function unreadCount(state: DemoState, person: Person | undefined, installationID: Id): number {
  if (!person) return 0;
  const pluginID = state.installations.get(installationID)?.pluginID;
  if (pluginID === 'news') return newPosts(state, person, installationID);
  if (pluginID !== 'chat') return 0;
  // Opening the chat hides its marker until the next message, but the conversations remain unread.
  const opened = state.readUntil.get(readKey(person, installationID)) ?? '';
  const unread = conversationsOf(state, person).filter(
    conversation => !conversation.archivedBy.includes(person.id) && unreadMessages(conversation, person) > 0,
  );
  return unread.some(({ changed }) => changed > opened) ? unread.length : 0;
}

export const installationMarker = (state: DemoState, person: Person | undefined, id: Id) =>
  marker(`installation-${id}`, unreadCount(state, person, id));

/** Marks everything read that the marker counts. Unknown markers are ignored. */
export function markRead(state: DemoState, person: Person, ref: string) {
  const [, kind, id = ''] = /^(all|folder|installation|conversation)-?(\w*)$/.exec(ref) ?? [];
  if (kind === 'conversation') return markConversationRead(state, person, id);
  if (kind === 'installation') return markInstallationRead(state, person, id);
  const items = kind === 'all' ? state.menu : (findMenuItem(state.menu, id)?.children ?? []);
  for (const installationID of installationsBelow(items)) markInstallationRead(state, person, installationID);
}

function markInstallationRead(state: DemoState, person: Person, id: Id) {
  if (state.installations.has(id)) state.readUntil.set(readKey(person, id), stamp(state));
}

/** Only changes unread conversations, because each change results in a new version of the chat lists. */
export function markConversationRead(state: DemoState, person: Person, id: Id) {
  const conversation = state.conversations.get(id);
  if (conversation && unreadMessages(conversation, person) > 0) {
    conversation.readUntil[person.id] = stamp(state);
  }
}

export function findMenuItem(items: StoredMenuItem[], id: Id): StoredMenuItem | undefined {
  for (const item of items) {
    const found = item.id === id ? item : findMenuItem(item.children, id);
    if (found) return found;
  }
  return undefined;
}

export const installationsBelow = (items: StoredMenuItem[]): Id[] =>
  items.flatMap(item => [
    ...(item.installationID ? [item.installationID] : []),
    ...installationsBelow(item.children),
  ]);
