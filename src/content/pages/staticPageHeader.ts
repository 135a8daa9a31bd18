/** The header buttons of a content page: menu, back and edit. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import type { Installation } from '~/foundation/server/records';
import type { HeaderButton } from '~/navigation/shell/header/Header';
import uiUtil from '~/ui/util/ui';
import { getNavigationButtons } from './navigationButtons';
import type { StaticPage } from './StaticPage';

/**
 * Builds the header buttons of a content page: the navigation buttons first, then an edit button
 * if the user may edit the page. The label, side and target of that button depend on the platform,
 * on whether the page is an overlay and on whether it is the main page. The constant is the
 * greatest length of a long label in the compact phone layout.
 */
const LONGEST_ON_PHONE = 12;

function getAdminLabel() {
  const text = we.i18n.get('page.admin-link');
  const long = we.i18n.get('page.admin-link.long');
  // A label of 12 characters is kept, one of 13 gives way to the short text.
  const isTooLong = App.isMobile && App.isCompact && long.length > LONGEST_ON_PHONE;
  return { text, textLong: isTooLong ? text : long };
}

/**
 * Without a loaded installation there is no edit button, as its rights are unknown. A missing
 * `showAdminActions` counts as allowed, only an explicit false hides the button.
 */
function canEdit({ requiresNativeView, installationData: installation }: StaticPage): boolean {
  const isOffered = !App.isIOS || App.isNative || we.authMgr.hasFlag(FeatureFlag.PREVIEW);
  return (
    !requiresNativeView &&
    installation?.pluginID === 'page' &&
    we.authMgr.hasRight(AccessRight.CONTENT, installation.rights) &&
    installation.config?.showAdminActions !== false &&
    isOffered
  );
}

function getSide(asOverlay: boolean, isMainPage: boolean): string {
  if (asOverlay) return 'right';
  return !App.isMobile || (App.isIOS && !isMainPage) ? 'left' : 'right right-2';
}

function getEditButton(page: StaticPage): HeaderButton | undefined {
  if (!canEdit(page)) return undefined;
  // The cast holds because `canEdit` has already required an installation.
  const { id } = page.installationData as Installation;
  const link = `/admin/plugin/page/${id}`;
  const isMainPage = NavigationMgr.isMainPage(page);
  return uiUtil.getAdminLink({
    asOverlay: !page.renderAsPage,
    isMainPage,
    link,
    ...getAdminLabel(),
    side: getSide(!page.renderAsPage, isMainPage),
    asButton: App.isMobile,
    fullEditorLink: we.authMgr.hasRight(AccessRight.ACCESS_ADMIN) ? link : undefined,
    installationID: id,
    installationData: page.installationData ?? undefined,
    menuItemID: page.menuItemID,
    menuItemData: page.menuItemData ?? undefined,
    contentType: 'page',
    callbackPageID: 'staticPage',
    trackingEvent: 'edit page (client)',
    trackingData: { page: id, action: 'start' },
  });
}

export function getHeaderButtons(page: StaticPage): (HeaderButton | null)[] {
  const editButton = getEditButton(page);
  // The navigation buttons must stay in front, since the first entry stands for the back button,
  // even if it is null.
  return [...getNavigationButtons(page), ...(editButton ? [editButton] : [])];
}
