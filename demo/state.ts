/** The data of the demo company. It is created from a fixed seed, kept in memory, and changed by the endpoints. */
import type {
  Branch,
  Campaign,
  ChatMessage,
  ConfirmedDocument,
  Id,
  ImageVariants,
  Installation,
  LaunchpadApp,
  LegalDocument,
  Locale,
  Localized,
  MenuItem,
  NotificationChannel,
  NotificationEntry,
  Plugin,
  Post,
  PostContents,
  Timestamp,
  Token,
  User,
  UserConfig,
} from '../src/foundation/server/records';
import type { StoredFile } from './media/files';
import type { DemoSettings } from './settings';

export type Role = 'admin' | 'editor' | 'user';

export interface Person {
  id: Id;
  userName: string;
  email: string;
  password: string;
  role: Role;
  status: User['status'];
  created: Timestamp;
  profile: { [slug: string]: string | null }; // includes firstName and lastName
  avatar?: ImageVariants;
  groupIDs: Id[];
  tags: string[];
  signinMethods: NonNullable<User['signinMethods']>;
  flags: string[];
  config: Omit<UserConfig, 'flags'>;
  channelIDs?: Id[]; // the followed channels; default: all
  confirmed: ConfirmedDocument[];
  accessCode?: string; // only for invited people
  mustSetPassword: boolean;
  missingInput: string[]; // fields to complete before the app opens
}

export interface StoredGroup {
  id: Id;
  title: Localized<{ title: string }>;
  type?: string;
  selfService: boolean;
  required?: boolean; // members cannot leave
  managerIDs: Id[];
}

/** A page, a channel, the chat etc., with the people who may use and manage it. */
export interface StoredInstallation
  extends Omit<Installation, 'rights' | 'unreadMarker' | 'links' | 'entityType'> {
  accessorIDs: Id[]; // groups with read access, or the branch's id for everybody
  contributorIDs: Id[]; // groups or people who may write, or the branch's id for everybody
  managerIDs: Id[];
  channel?: ChannelSettings;
}

export interface ChannelSettings {
  displayAuthor: boolean;
  primaryMedia: 'small' | 'big' | 'big-first';
  forced: boolean; // cannot be unfollowed
  commenting: boolean;
  liking: boolean;
  acknowledging: boolean;
  sharing: boolean;
  highlighting: boolean;
  notifications: NotificationChannel[];
}

export type StoredMenuItem = Pick<
  MenuItem,
  | 'id'
  | 'nodeType'
  | 'installationID'
  | 'restrictedPluginID'
  | 'isHome'
  | 'sidebarChannelList'
  | 'feedTypes'
  | 'marker'
  | 'config'
> & { children: StoredMenuItem[]; hiddenOn?: string[]; quickLink?: boolean };

export interface StoredPost {
  id: Id;
  channelID: Id;
  contents: Localized<PostContents>;
  authorID?: Id;
  source?: Post['source'];
  original?: { id: Id; channelID: Id };
  created: Timestamp;
  published?: Timestamp;
  unpublished?: Timestamp;
  updated: Timestamp;
  notificationChannels?: NotificationChannel[];
  campaignId?: Id | null;
  highlighted: boolean;
  likingEnabled: boolean;
  commentingEnabled: boolean;
  acknowledgingEnabled: boolean;
  sharingEnabled: boolean;
  sharingURLs?: { default: string };
  likes: Id[];
  acknowledgements: { userID: Id; created: Timestamp }[];
  visits: number;
  visitorIDs?: Id[];
  shares?: number;
}

export interface StoredComment {
  id: Id;
  postID: Id;
  parentID?: Id; // of a reply
  authorID: Id;
  text: string;
  image?: ImageVariants;
  created: Timestamp;
  published: boolean;
  likes: Id[];
}

export interface Bookmark {
  id: Id;
  userID: Id;
  postID: Id;
}

export interface StoredConversation {
  id: Id;
  type: 'direct' | 'group';
  installationID: Id;
  memberIDs: Id[]; // people and groups
  adminIDs: Id[];
  title?: string;
  image?: ImageVariants;
  messages: Omit<ChatMessage, 'isRead' | 'sender'>[]; // oldest first
  readUntil: { [userID: Id]: Timestamp };
  mutedBy: Id[];
  archivedBy: Id[];
  created: Timestamp;
  updated: Timestamp;
  changed: Timestamp;
}

export interface StoredNotification extends NotificationEntry {
  userID: Id;
}

export interface StoredSpace {
  id: Id;
  name: string;
  accessorIDs: Id[];
}

export interface Session {
  id: string;
  csrfToken: string;
  userID: Id;
  mustSetPassword?: boolean; // after a password recovery
  missingInput?: string[]; // after a sign-up with an emailed code
}

export interface DemoState {
  settings: DemoSettings;
  /** The last value of `stamp`. */
  lastStamp: number;
  branch: Omit<Branch, 'config'> & { config: Omit<Branch['config'], 'flags'> };
  legal: LegalDocument[];
  plugins: Plugin[];
  people: Map<Id, Person>;
  groups: Map<Id, StoredGroup>;
  spaces: Map<Id, StoredSpace>;
  installations: Map<Id, StoredInstallation>;
  menu: StoredMenuItem[];
  posts: Map<Id, StoredPost>;
  comments: Map<Id, StoredComment>;
  bookmarks: Bookmark[]; // oldest first
  conversations: Map<Id, StoredConversation>;
  notifications: StoredNotification[];
  notificationsSeen: { [userID: Id]: Id };
  apps: LaunchpadApp[];
  campaigns: Map<Id, Campaign>;
  tokens: Map<Id, Token>;
  /** The time until which a person has read a channel. */
  readUntil: Map<string, Timestamp>;
  sessions: Map<string, Session>;
  /** Emailed codes by email address, with the number of remaining uses. */
  codes: Map<string, { code: string; uses: number }>;
  files: Map<string, StoredFile>;
}

export const userLocale = (state: DemoState, person?: Person): Locale =>
  person?.config.locale ?? state.branch.config.defaultLocale;

/** Returns the current time. Never returns the same time twice, so that two changes can be distinguished. */
export function stamp(state: DemoState): Timestamp {
  state.lastStamp = Math.max(Date.now(), state.lastStamp + 1);
  return new Date(state.lastStamp).toISOString();
}
