/** The edit button of posts and pages, and opening the editor from any button for editors. */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import type { Activity } from '~/foundation/server/ActivityTracker';
import type { Channel, Installation, MenuItem, Post } from '~/foundation/server/records';
import { IconChar } from '../../../icons/IconChar';
import { copy } from '../../common';
import { type AdminButton, createAdminButton } from './adminButton';

export interface Tracked {
  trackingEvent?: Activity;
  trackingData?: Record<string, unknown>;
}

/** The look of the button, and what to open in the editor, which receives the whole record. */
export interface AdminLink extends Tracked {
  /** The path of the page's editor in the administration. */
  link?: string;
  text?: string;
  textLong?: string;
  /** Used instead of `text`. */
  label?: string;
  /** Only set for users who may open the administration. */
  fullEditorLink?: string;
  /** "left" or "right", the side of the icon; may be followed by class names. */
  side?: string;
  asButton?: boolean;
  noIcon?: boolean;
  asOverlay?: boolean;
  isMainPage?: boolean;

  submitAction?: string;
  contentType?: string;
  postType?: string;
  postID?: string;
  postData?: Partial<Post>;
  channelID?: string;
  channelData?: Partial<Channel>;
  installationID?: string;
  installationData?: Partial<Installation>;
  menuItemID?: string;
  menuItemData?: Partial<MenuItem>;
  pluginID?: string;
  /** The page that is shown after leaving the editor. */
  callbackPageID?: string;
}

/** The phone shell has no administration of its own, so the link goes to the tenant's web address. */
export const toWebLink = (path: string): string =>
  App.isNative ? `${we.authMgr.getWebURL()}${path}?sessionID=${we.authMgr.getSessionID()}` : path;

export function getAdminLink(record: AdminLink): AdminButton | undefined {
  const { link, fullEditorLink, side = 'right', noIcon, asButton, asOverlay } = record;
  if (!link) return undefined;
  record.isMainPage = record.isMainPage === true;
  record.pluginID = /plugin\/([^/?]+)/.exec(link)?.[1];
  return createAdminButton({
    kind: 'admin-link',
    link: fullEditorLink || toWebLink(link),
    text: record.label || record.text || '',
    glyph: IconChar.edit2,
    glyphClass: asButton ? `we-icon-e ${side}` : 'we-icon-e',
    iconFirst: side === 'left',
    noIcon,
    asButton,
    asOverlay,
    isMainPage: record.isMainPage,
    onClick: event => _openAdminLink(record, event),
  });
}

export function _openAdminLink(record: AdminLink, event?: Event) {
  event?.preventDefault();
  if (record.trackingEvent && record.trackingData) {
    record.trackingData.type = 'navigation';
    _sendTrackingEvent(record);
  }
  if (App.isMobile) return NavigationMgr.goTo('/editor', { ...record });
  zura
    .loadJS(import('~/editor/publishing/EditorPage'))
    .done(([{ editorPage }]) => void editorPage.show({ ...record }));
}

export function _sendTrackingEvent({ trackingEvent, trackingData = {} }: Tracked) {
  if (!trackingEvent) return;
  zura
    .loadJS(import('~/foundation/server/ActivityTracker'))
    .done(([{ ActivityTracker }]) => ActivityTracker.trackActivity(trackingEvent, copy(trackingData)));
}
