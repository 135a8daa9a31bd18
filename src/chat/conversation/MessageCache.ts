/** The loaded messages of one conversation, oldest first and without duplicates. */
import type { ChatMessage, MessageList } from '~/foundation/server/records';
import { isOwnMessage, messageKey } from '../messageParts';

/** Cached, since each new page sorts all messages again, and parsing dates takes most of that time. */
const times = new WeakMap<ChatMessage, number>();

/** The user's own messages that were not in a loaded page yet: others may have been written just before them. */
const onlySent = new WeakSet<ChatMessage>();

function getTime(message: ChatMessage): number {
  const time = times.get(message) ?? Date.parse(message.created);
  times.set(message, time);
  return time;
}

export class MessageCache {
  messages: ChatMessage[] = [];
  /** Contains the link to the page before the oldest cached message. */
  links: MessageList['links'];
  private readonly byKey = new Map<string, ChatMessage>();

  get unreadCount() {
    return this.messages.filter(({ isRead }) => isRead === false).length;
  }

  /** Whether the page reaches back to the loaded messages, or to the beginning of the conversation. */
  isConnectedTo({ data, links }: MessageList): boolean {
    const known = data.length ? this.byKey.get(messageKey(data[0])) : undefined;
    return !links?.prev || (!!known && !onlySent.has(known));
  }

  /** Replaces messages that are already cached. One that was read stays so, even if the backend does not know it yet. */
  add(messages: ChatMessage[] = []) {
    for (const message of messages) {
      if (isOwnMessage(message) || this.byKey.get(messageKey(message))?.isRead) message.isRead = true;
      this.byKey.set(messageKey(message), message);
    }
    this.messages = [...this.byKey.values()].sort((one, other) => getTime(one) - getTime(other));
  }

  addSent(messages: ChatMessage[]) {
    for (const message of messages) onlySent.add(message);
    this.add(messages);
  }

  /**
   * Adds the newest page. If it does not reach back to the cached messages, those are removed, as there would be a
   * gap.
   */
  addNewest(page: MessageList = { data: [] }) {
    const { data, links } = page;
    const isConnected = this.isConnectedTo(page);
    if (!isConnected) {
      const since = Date.parse(data[0]?.created ?? '');
      for (const [key, { created }] of this.byKey) if (Date.parse(created) < since) this.byKey.delete(key);
    }
    if (!isConnected || !links?.prev) this.links = links;
    this.add(data);
  }

  addOlder({ data, links }: MessageList) {
    this.links = links;
    this.add(data);
  }

  markRead() {
    for (const message of this.messages) message.isRead = true;
  }
}
