/** The menu, installations (channels, chats, pages, plugins) and spaces. */
import type {
  EntityList,
  Html,
  Id,
  ImageVariants,
  Link,
  Localized,
  NativePlatform,
  Timestamp,
  UnreadMarker,
} from './common';
import type { InstallationLinks, SpaceLinks } from './linkSets';
import type { Post } from './news';

export interface MenuItem {
  id: string; // an Id; for an internal page the name of the app page, e.g. "bookmarks"; for a divider "divider"
  etag?: string; // only on the root: changes with any part of the menu; empty means "no menu"
  nodeType: 'folder' | 'installation' | 'divider' | 'internal-page';
  level: number; // 1 = top level, 0 = the root
  parentID?: Id; // parentID and parent: missing at top level, set below it
  parent?: { id: Id };
  isHome?: true; // at most one top-level item: the user's home page
  spaceID?: Id;
  pluginID?: string;
  restrictedPluginID?: string; // on a folder: the plugin of its items; "news" makes it a news page
  contentType?: NewsContentType;
  installationID?: Id;
  installation?: Installation; // without `contents` in the response of GET /api/menu
  sidebarChannelList?: 'always' | 'never' | 'active';
  feedTypes?: ('dashboard' | 'posts')[];
  marker?: boolean; // shown highlighted
  unreadMarker?: UnreadMarker;
  rights?: string[];
  config: {
    icon?: string; // glyph of the icon font
    logo?: ImageVariants;
    logoDark?: ImageVariants;
    // always set, also for installations: used instead of the installation's own texts
    localization: Localized<{
      title: string;
      shortTitle?: string;
      description?: string;
      image?: ImageVariants;
    }>;
    showInToolbar?: boolean;
    toolbarPosition?: number;
    showPageBackground?: boolean;
    wideMode?: boolean;
  };
  children?: { total: number; data?: MenuItem[] };
}

export interface Installation {
  // one instance of a plugin: a page, a channel, a chat, a link ...
  id: Id;
  externalID?: string;
  entityType: 'installation';
  pluginID: string; // "page", "news", "chat", "network", "link", "embed" or an outside plugin
  plugin?: Pick<Plugin, 'id' | 'config' | 'supportBasicAuth'>;
  spaceID?: Id;
  published: boolean;
  updated?: Timestamp; // changes on every write
  visibleInPublicArea?: boolean;
  contentType?: NewsContentType; // only for news
  rights: string[];
  unreadMarker?: UnreadMarker;
  config: {
    localization: Localized<{ title: string }>;
    showAdminActions?: boolean;
    showPageBackground?: boolean;
    wideMode?: boolean;
    icon?: string;
    logo?: ImageVariants;
    logoDark?: ImageVariants;
  };
  contents?: Localized<{ content: Html; translated?: boolean }>; // only for pages
  targetURL?: string; // only for links and embeds
  enforceNewWindow?: boolean;
  iosNavbar?: boolean;
  basicAuth?: boolean; // only for links
  targetActivationStates?: ('activated' | 'pending')[]; // only for the people directory
  links?: InstallationLinks;
}

export type NewsContentType = 'articles' | 'pictures' | 'updates';
export type NotificationChannel = 'push' | 'email';

export interface Channel extends Installation {
  // pluginID "news"
  contentType: NewsContentType;
  displayAuthor?: boolean; // authors are shown only if true
  layout?: { primaryMedia: PrimaryMedia };
  articles?: EntityList<Post>; // only in dashboard responses: the latest posts
  unreadCount?: number;
  reference?: string; // number and ref of unreadMarker, repeated for the sidebar
  notificationChannelsAllowed?: NotificationChannel[];
  notificationChannelsDefault?: NotificationChannel[];
  commentingAllowed?: boolean;
  commentingEnabledDefault?: boolean;
  likingAllowed?: boolean;
  likingEnabledDefault?: boolean;
  acknowledgingAllowed?: boolean;
  acknowledgingEnabledDefault?: boolean;
  sharingAllowed?: boolean;
  sharingEnabledDefault?: boolean;
  highlightingAllowed?: boolean;
  highlightingEnabledDefault?: boolean;
}
export type PrimaryMedia = 'small' | 'big' | 'big-first';

export interface ChannelTreeNode {
  installationID?: Id; // only on channels
  type?: 'folder'; // only on folders
  localization: Localized<{ title: string }>;
  rights: string[]; // VIEW_SUBSCRIPTION, and SUBSCRIBE or UNSUBSCRIBE if allowed; empty for folders
  children?: ChannelTreeNode[];
}

export interface Plugin {
  id: string;
  config?: {
    localization?: Localized<{ title?: string; entity_singular?: string }>;
    icon?: string;
    logo?: ImageVariants;
    logoDark?: ImageVariants;
  };
  sandboxed?: boolean; // its frames get a "sandbox" attribute
  nativeViewTargets?: NativePlatform[];
  supportBasicAuth?: boolean;
  webcomponentPlugin?: boolean;
  webcomponentConfigs?: { Client?: { bundleScript: string; tags: { client: string }; apiURL: string } };
  trustedOrigins?: string[]; // origins that may send messages to the app from a frame
  availableInPublicArea?: boolean;
  hiddenOnMarketPlace?: boolean;
  installations?: { total: number; data?: Installation[] };
}

export interface Space {
  id: Id;
  name: string;
  accessorIDs: Id[];
  links: SpaceLinks;
} // accessors: ids of groups, or the branch's id for everybody
export interface SpaceList extends Omit<EntityList<Space>, 'links'> {
  hasOnlyOneSpace: boolean;
  links?: { next?: Link; create_space_with_name?: Link; manage_spaces?: Link };
}
