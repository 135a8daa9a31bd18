/** Groups, sign-up tokens and conversations. */
import type { Id, ImageVariants, Link, Localized, Timestamp, UnreadMarker } from './common';
import type { ConversationStatusLinks, MemberLinks } from './linkSets';
import type { User } from './session';

export interface Group {
  id: Id;
  entityType: 'userGroup';
  name: string;
  lastName: string; // the same text; selects read it as the group's label
  type?: string; // "conditional", ...
  config?: { localization: Localized<{ title: string }> };
  rights?: string[]; // VIEW_SUBSCRIPTION, and SUBSCRIBE or UNSUBSCRIBE if the user may join or leave
  users?: { total: number };
  children?: Group[];
}
export interface Token {
  id: Id;
  name: string;
}

export interface Conversation {
  id: Id;
  entityType: 'conversation';
  type: 'direct' | 'group';
  installationID: Id;
  participantIDs: Id[]; // a direct conversation whose partner was deleted has one id
  participants: { data: Member[]; total: number };
  adminIDs: Id[];
  meta: { title?: string; image?: ImageVariants }; // for direct ones the partner's name and picture
  settings: { title?: string; image?: ImageVariants; links?: { update?: Link } };
  status: { muted: boolean; archived: boolean; links: ConversationStatusLinks };
  unreadMessagesCount: number;
  unreadMarker?: UnreadMarker; // whenever unreadMessagesCount is above 0
  lastMessage?: ChatMessage;
  messages?: MessageList; // in single conversations only
  etag: string; // changes with messages, members, title and state
  created: Timestamp;
  updated: Timestamp;
  changed: Timestamp;
  links: { leave?: Link; delete?: Link };
}
export type Member = (User | Group) & { links?: MemberLinks };
export interface ConversationList {
  data: Conversation[];
  offset: number;
  etag: string;
  links?: { next?: Link };
}
export interface MessageList {
  data: ChatMessage[];
  links?: { prev?: Link };
} // prev: the page of older messages
export interface ChatMessage {
  id: Id;
  senderID: Id;
  sender?: User; // missing if the user was deleted
  created: Timestamp;
  isRead: boolean;
  parts: {
    mimeType: string; // text/plain, text/html, image/*, video/* or any other
    body?: string;
    attachment?: {
      name: string;
      resourceInfo: { url: string; width?: number; height?: number; format?: string; bytes?: number };
      preview?: { url: string };
    };
  }[];
}
