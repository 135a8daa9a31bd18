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
  id: string; // an Id; for an internal page the app page that it opens, e.g. "bookmarks"; for a divider "divider"
  etag?: string; // root answer only: version of the whole menu, see 5.3
  nodeType: 'folder' | 'installation' | 'divider' | 'internal-page';
  level: number; // 1 = top level, 0 = the root
  parentID?: Id; // both absent at top level, both present below
  parent?: { id: Id };
  isHome?: true; // at most one top-level item: the user's home page
  spaceID?: Id;
  pluginID?: string;
  restrictedPluginID?: string; // on a folder: the plugin it holds; "news" makes it a news page
  contentType?: NewsContentType;
  installationID?: Id;
  installation?: Installation; // without `contents` inside GET /api/menu
  sidebarChannelList?: 'always' | 'never' | 'active';
  feedTypes?: ('dashboard' | 'posts')[];
  marker?: boolean; // highlight
  unreadMarker?: UnreadMarker;
  rights?: string[];
  config: {
    icon?: string; // glyph of the icon font
    logo?: ImageVariants;
    logoDark?: ImageVariants;
    // always present, also for installations: it takes the place of the installation's own texts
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
  updated?: Timestamp; // new on every write
  visibleInPublicArea?: boolean;
  contentType?: NewsContentType; // news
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
  contents?: Localized<{ content: Html; translated?: boolean }>; // page
  targetURL?: string; // link, embed
  enforceNewWindow?: boolean;
  iosNavbar?: boolean;
  basicAuth?: boolean; // link
  targetActivationStates?: ('activated' | 'pending')[]; // network
  links?: InstallationLinks;
}

export type NewsContentType = 'articles' | 'pictures' | 'updates';
export type NotificationChannel = 'push' | 'email';

export interface Channel extends Installation {
  // pluginID "news"
  contentType: NewsContentType;
  displayAuthor?: boolean; // only true shows authors
  layout?: { primaryMedia: PrimaryMedia };
  articles?: EntityList<Post>; // dashboard answers: the latest posts
  unreadCount?: number;
  reference?: string; // number and ref of unreadMarker once more, for the sidebar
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
  installationID?: Id; // channels
  type?: 'folder'; // folders
  localization: Localized<{ title: string }>;
  rights: string[]; // see 5.4; folders have none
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
  sandboxed?: boolean; // its frames get sandbox rules
  nativeViewTargets?: NativePlatform[];
  supportBasicAuth?: boolean;
  webcomponentPlugin?: boolean;
  webcomponentConfigs?: { Client?: { bundleScript: string; tags: { client: string }; apiURL: string } };
  trustedOrigins?: string[]; // origins that may talk to the app from a frame
  availableInPublicArea?: boolean;
  hiddenOnMarketPlace?: boolean;
  installations?: { total: number; data?: Installation[] };
}

export interface Space {
  id: Id;
  name: string;
  accessorIDs: Id[];
  links: SpaceLinks;
} // accessors: groups, or the branch's id for everybody
export interface SpaceList extends Omit<EntityList<Space>, 'links'> {
  hasOnlyOneSpace: boolean;
  links?: { next?: Link; create_space_with_name?: Link; manage_spaces?: Link };
}
