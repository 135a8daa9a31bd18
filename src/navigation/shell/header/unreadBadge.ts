/** The badge on the button that opens the navigation, shown if there is something unread. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { unreadManager } from '../../menus/unreadManager';

export const shouldShowUnreadBadge = (): boolean =>
  !!unreadManager.getGlobalUnreadCount() ||
  unreadManager.hasUnseenNotifications() ||
  (App.isNative && App.isIOS && we.authMgr.isUpdateAvailable());

function toggleBadge(button: Element | null, isShown: boolean) {
  const badge =
    button?.querySelector('.unread-count') ??
    (isShown && button
      ? domUtil.createEl('span', 'unread-count hidden', null, { 'data-label': '', label: '' }, button)
      : null);
  badge?.classList.toggle('hidden', !isShown);
}

export function refreshUnreadBadge(header: Element | null) {
  const button = header?.querySelector(App.isAndroid ? '.back' : '.menu-button.right') ?? null;
  toggleBadge(button, shouldShowUnreadBadge());
}

/** On Android the menu contains the link to app updates. */
export function refreshUpdateBadge(header: Element) {
  if (!App.isNative || !App.isAndroid) return;
  const button = header.querySelector('.menu-button.right, .public-info-button.right');
  toggleBadge(button, we.authMgr.isUpdateAvailable());
}

if (App.isMobile)
  unreadManager.on('hasUnreadsChanged', () => refreshUnreadBadge(document.querySelector('.page-header')));
