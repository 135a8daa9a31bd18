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

/** The badge has no text, so the button's name mentions it. */
function nameBadge(button: Element | null, isShown: boolean) {
  const named = button?.matches('[aria-label]') ? button : button?.querySelector('[aria-label]');
  const [plain, marked] = [we.i18n.get('sidebar.title'), we.i18n.get('sidebar.title.with-unreads')];
  const label = named?.getAttribute('aria-label')?.replace(marked, plain);
  if (label?.startsWith(plain))
    named?.setAttribute('aria-label', isShown ? label.replace(plain, marked) : label);
}

export function refreshUnreadBadge(header: Element | null) {
  const button = header?.querySelector(App.isAndroid ? '.back' : '.menu-button.right') ?? null;
  const isShown = shouldShowUnreadBadge();
  toggleBadge(button, isShown);
  nameBadge(button, isShown);
}

/** On Android the menu contains the link to app updates. */
export function refreshUpdateBadge(header: Element) {
  if (!App.isNative || !App.isAndroid) return;
  const button = header.querySelector('.menu-button.right, .public-info-button.right');
  toggleBadge(button, we.authMgr.isUpdateAvailable());
}

if (App.isMobile)
  unreadManager.on('hasUnreadsChanged', () => refreshUnreadBadge(document.querySelector('.page-header')));
