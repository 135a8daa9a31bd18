/** Records of conversations for one of their members. The `etag` only changes if the record does. */
import { createHash } from 'node:crypto';
import type {
  ChatMessage,
  Conversation,
  ConversationStatusLinks,
  Member,
  MemberLinks,
  MessageList,
} from '../../src/foundation/server/records';
import { link } from '../http/links';
import { CURSOR_PAGE } from '../http/lists';
import { CHAT_MENU_ID, directConversationId } from '../ids';
import { marker, unreadMessages } from '../rules/unread';
import type { DemoState, Person, StoredConversation } from '../state';
import { groupRecord } from './groups';
import { fullName, userRecord } from './people';

/**
 * The records depend on the reader: read marks, links, the title of a direct conversation and thus
 * also the etag can differ between two members of the same conversation.
 */
export interface ChatView {
  state: DemoState;
  me: Person;
}

export const pathOf = ({ id }: StoredConversation) => `/api/conversations/${id}`;

export function messageRecord(
  { state, me }: ChatView,
  conversation: StoredConversation,
  message: StoredConversation['messages'][number],
): ChatMessage {
  // If the sender is no longer among the people, the message keeps its senderID and merely lacks
  // the sender record.
  const sender = state.people.get(message.senderID);
  const readUntil = conversation.readUntil[me.id] ?? '';
  // A reader's own messages count as read whatever their time. Others are compared as text, which
  // works because ISO timestamps in UTC with a fixed length sort like the times they stand for.
  return {
    ...message,
    ...(sender && { sender: userRecord(sender, me) }),
    isRead: message.senderID === me.id || message.created <= readUntil,
  };
}

/** Returns the newest messages, or those before the given id. The oldest is first. */
export function messagePage(view: ChatView, conversation: StoredConversation, before?: string): MessageList {
  const { messages } = conversation;
  // An unknown id gives -1, which is raised to 0 below, so the page is empty and has no link
  // instead of starting at a wrong place.
  const known = before ? messages.findIndex(({ id }) => id === before) : messages.length;
  const end = Math.max(0, known);
  // If a page had 20 messages, a conversation of 50 would first give 30 to 49 and a link with the
  // id of message 30. That id is excluded from the next page, 10 to 29, so nothing appears twice.
  // The last page starts at 0 and has no link.
  const start = Math.max(0, end - CURSOR_PAGE);
  return {
    data: messages.slice(start, end).map(message => messageRecord(view, conversation, message)),
    ...(start > 0 && {
      links: { prev: link('GET', `${pathOf(conversation)}/messages?before=${messages[start].id}`) },
    }),
  };
}

export function memberRecord(
  { state, me }: ChatView,
  conversation: StoredConversation,
  id: string,
  isExtended: boolean,
): Member | undefined {
  const person = state.people.get(id);
  const group = state.groups.get(id);
  // Members can be people or groups, so both maps are tried. An id found in neither gives
  // undefined, which callers have to handle.
  const record = person ? userRecord(person, me) : group && groupRecord(state, group, me);
  if (!record || !isExtended) return record;
  const href = `${pathOf(conversation)}/admins/${id}`;
  const isAdmin = conversation.adminIDs.includes(id);
  const isOnlyAdmin = isAdmin && conversation.adminIDs.length === 1;
  // Only admins may change roles, and only those of people, not of groups. The last admin cannot
  // be demoted, or nobody could manage the conversation any more.
  const mayChange = conversation.adminIDs.includes(me.id) && !isOnlyAdmin && person !== undefined;
  // The link to a direct conversation is left out for the reader. That check compares objects, so
  // `me` must be the very object stored in the state and not a copy.
  const links: MemberLinks = {
    ...(isAdmin && { admin: link('GET', href) }),
    ...(mayChange && (isAdmin ? { demote: link('DELETE', href) } : { promote: link('POST', href) })),
    ...(person &&
      person !== me && {
        conversation: { href: `/content/chat/${CHAT_MENU_ID}/${directConversationId(me.id, id)}` },
      }),
  };
  return { ...record, links } as Member;
}

/**
 * Offers just the change that is possible now: a muted conversation can only be unmuted, and
 * likewise for the archive.
 */
function statusLinks(
  conversation: StoredConversation,
  isMuted: boolean,
  isArchived: boolean,
): ConversationStatusLinks {
  const path = pathOf(conversation);
  return {
    ...(isMuted ? { unmute: link('DELETE', `${path}/mute`) } : { mute: link('POST', `${path}/mute`) }),
    ...(isArchived
      ? { unarchive: link('DELETE', `${path}/archive`) }
      : { archive: link('POST', `${path}/archive`) }),
  };
}

export function conversationRecord(view: ChatView, conversation: StoredConversation): Conversation {
  const { state, me } = view;
  const { id, type, installationID, memberIDs, adminIDs, title, image, messages } = conversation;
  // A direct conversation has no title of its own, so it is shown with the name and picture of the
  // other member. If that person cannot be found, the stored title and image are used.
  const partner =
    type === 'direct' ? state.people.get(memberIDs.find(member => member !== me.id) ?? '') : undefined;
  const isAdmin = type === 'group' && adminIDs.includes(me.id);
  const isMuted = conversation.mutedBy.includes(me.id);
  const isArchived = conversation.archivedBy.includes(me.id);
  const unreadMessagesCount = unreadMessages(conversation, me);
  const unreadMarker = marker(`conversation-${id}`, unreadMessagesCount);
  // Ids without a person or group are dropped. The participant ids and the total are taken from
  // what remains, so they agree with each other but can be fewer than the stored members.
  const data = memberIDs
    .map(member => memberRecord(view, conversation, member, false))
    .filter(member => member !== undefined);
  const last = messages.at(-1);
  const settings = { title, image };
  // The type leaves out the etag because it is computed from the finished record and cannot be
  // part of its own input.
  const record: Omit<Conversation, 'etag'> = {
    id,
    entityType: 'conversation',
    type,
    installationID,
    participantIDs: data.map(member => member.id),
    participants: { data, total: data.length },
    adminIDs,
    meta: partner ? { title: fullName(partner), image: partner.avatar } : settings,
    settings: {
      ...settings,
      ...(isAdmin && { links: { update: link('POST', `${pathOf(conversation)}/meta`) } }),
    },
    status: { muted: isMuted, archived: isArchived, links: statusLinks(conversation, isMuted, isArchived) },
    unreadMessagesCount,
    ...(unreadMarker && { unreadMarker }),
    ...(last && { lastMessage: messageRecord(view, conversation, last) }),
    created: conversation.created,
    updated: conversation.updated,
    changed: conversation.changed,
    links: {
      ...(type === 'group' && { leave: link('DELETE', `${pathOf(conversation)}/participants/${me.id}`) }),
      ...(isAdmin && { delete: link('DELETE', pathOf(conversation)) }),
    },
  };
  return { ...record, etag: versionOf(record) };
}

/**
 * The text depends on the order of the keys, so equal values must be built in the same order to
 * get the same version. Properties that are undefined do not count, as JSON omits them.
 */
export const versionOf = (value: unknown) =>
  createHash('sha1').update(JSON.stringify(value)).digest('hex').slice(0, 20);
