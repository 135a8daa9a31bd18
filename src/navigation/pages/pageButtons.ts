/** Header buttons that open the navigation on phones, and closing of overlays. */
import { App } from '~/foundation/app/App';
import { IconChar } from '~/ui/icons/IconChar';
import type { CloseOptions, Page } from '../page';
import type { HeaderButtonSpec } from '../shell/header/HeaderOptions';

const openSidebar = (event: Event) => NavigationMgr.openSidebar(event);

/** Replaces the back button. */
export const getSidebarButton = (): HeaderButtonSpec => ({
  label: we.i18n.get('sidebar.title'),
  action: openSidebar,
});

export const getAndroidMenuButton = (): HeaderButtonSpec => ({
  type: 'menu-button right we-icon',
  text: IconChar.verticalEllipsis,
  label: we.i18n.get('menu.title'),
  action: () => NavigationMgr.openMenu(),
});

export const getMenuButton = (): HeaderButtonSpec => ({
  type: 'menu-button right we-icon',
  text: IconChar.menu,
  label: we.i18n.get('sidebar.title'),
  action: openSidebar,
});

const getAboutButton = (): HeaderButtonSpec => ({
  type: 'public-info-button right we-icon',
  text: IconChar.info,
  label: we.i18n.get('menu.about'),
  action: () => NavigationMgr.goTo('/about'),
});

/**
 * Buttons of pages that visitors of the public area can open, too. For them Android shows "about" instead of the menu.
 */
export function getMenuPageButtons(): (HeaderButtonSpec | null)[] {
  if (App.isAndroid) return [getSidebarButton(), App.isPublic ? getAboutButton() : getAndroidMenuButton()];
  return App.isPublic && !App.isIOS ? [null] : [null, getMenuButton()];
}

export const getPageButtons = (): (HeaderButtonSpec | null)[] =>
  App.isAndroid ? [getSidebarButton(), getAndroidMenuButton()] : [null, getMenuButton()];

/** In iOS browsers the same tap would also hit the element beneath the overlay. */
export function closeOverlay(page: Page, event?: Event, options?: CloseOptions) {
  if (App.isIOS && !App.isNative) event?.stopPropagation();
  NavigationMgr.hideOverlay(page, options);
}

export const getOverlayTransition = () => (App.isIOS ? 'slide-right' : 'slide-bottom');
