/** A menu entry for the desktop menus, with its texts in the user's language. */
import type {
  ImageVariants,
  Installation,
  MenuItem as ServerItem,
  UnreadMarker,
} from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';

/** Whether the side menu lists the channels of a news folder: "active" only while the folder is open. */
export const SidebarChannelListMode = { ALWAYS: 'always', NEVER: 'never', ACTIVE: 'active' } as const;

export class MenuItem {
  readonly id: string;
  readonly etag?: string;
  readonly nodeType: ServerItem['nodeType'];
  readonly title: string;
  readonly description: string;
  readonly image?: string;
  /** A character of the icon font. */
  readonly icon?: string;
  readonly logo?: ImageVariants;
  readonly logoDark?: ImageVariants;
  readonly link?: string;
  readonly marker?: boolean;
  /** The item's own marker, not its installation's. */
  readonly unreadMarker?: UnreadMarker;
  readonly contentType?: string;
  readonly restrictedPluginId?: string;
  readonly sidebarChannelList?: ServerItem['sidebarChannelList'];
  readonly feedTypes: NonNullable<ServerItem['feedTypes']>;
  readonly parentId?: string;
  readonly installation?: Installation;
  readonly installationId?: string;
  readonly pluginId?: string;
  readonly raw: ServerItem;
  readonly spaceId?: string;
  readonly targetUrl?: string;
  readonly target?: string;
  readonly hasChildren: boolean;

  static fromResponseItem(item: ServerItem): MenuItem {
    return new MenuItem(item);
  }

  constructor(item: ServerItem) {
    const { installation } = item;
    // If an entry has texts of its own, they replace all texts of its installation.
    const { icon, logo, logoDark, localization } = {
      ...installation?.plugin?.config,
      ...installation?.config,
      ...item.config,
    } as Partial<ServerItem['config']>;
    const texts = we.i18n.getContent(localization);

    this.id = item.id;
    this.etag = item.etag;
    this.nodeType = item.nodeType;
    this.title = toPlainText(texts?.title);
    this.description = toPlainText(texts?.description);
    this.image = texts?.image?.compact?.url;
    this.icon = icon;
    this.logo = logo;
    this.logoDark = logoDark;
    this.marker = item.marker;
    this.unreadMarker = item.unreadMarker;
    this.contentType = installation?.contentType;
    this.restrictedPluginId = item.restrictedPluginID;
    this.sidebarChannelList = item.sidebarChannelList;
    this.feedTypes = item.feedTypes ?? [];
    this.parentId = item.parentID;
    this.installation = installation;
    this.installationId = item.installationID;
    this.pluginId = item.pluginID;
    this.raw = item;
    this.spaceId = item.spaceID;
    this.targetUrl = installation?.targetURL;
    this.hasChildren = (item.children?.total ?? 0) > 0;
  }

  get isTopLevelItem(): boolean {
    return !this.parentId || this.parentId === we.authMgr.getBranch(true)?.id;
  }

  /**
   * Returns the light logo for dark backgrounds, or with `dark` the dark one for light backgrounds. Falls back to the
   * other one.
   */
  getLogo(dark = false): ImageVariants | undefined {
    return dark ? (this.logoDark ?? this.logo) : (this.logo ?? this.logoDark);
  }
}
