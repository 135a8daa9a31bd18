/** The user's notification inbox. */
import type { IconRecord, Id, Timestamp } from './common';

export interface NotificationInbox {
  data: NotificationEntry[];
  cursor?: string;
  unseen: number;
  newestId?: Id;
}
export interface NotificationEntry {
  id: Id;
  createdAt: Timestamp;
  updatedAt: Timestamp;
  readAt?: Timestamp; // missing: unread
  content: {
    // of each map, only the first entry is shown
    caption?: { [key: string]: string };
    text?: { [key: string]: string };
    source?: { [key: string]: string };
    icon?: { [key: string]: IconRecord };
    image?: { [key: string]: IconRecord };
    author?: { type: 'user'; id: Id };
    link?: string;
  };
}
