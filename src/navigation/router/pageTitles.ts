/** Page titles for the page header and the browser window. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { PageTitles, TitleLocalization } from '~/foundation/app/navigationGlobals';
import { toPlainText } from '~/ui/util/text/plainText';
import { unreadManager } from '../menus/unreadManager';
import type { Page } from '../page';

const folderPages = ['feed', 'menuPage'];
const itemPages = ['network', 'plugin', 'staticPage'];

/** Whether this is the branch's home page. */
export function isMainPage(page?: Page | null): boolean {
  const home = we.authMgr.getHomeMenuItem();
  if (!home?.id || !page?.id || home.id !== page.menuItemID) return false;
  return itemPages.includes(page.id) || (home.nodeType === 'folder' && folderPages.includes(page.id));
}

export const getBranchDisplayName = () => toPlainText(we.authMgr.getBranch()?.config?.displayName);

/**
 * The home page shows the branch's name, other pages their own title. On desktops its header keeps the page's title,
 * because the app header shows the name. `fallback` is plain text.
 */
export function getPageTitles(
  isMain: boolean,
  localization?: TitleLocalization | null,
  fallback = '',
): PageTitles {
  const ownTitle = toPlainText(localization && we.i18n.getContent(localization)?.title) || fallback;
  const branch = we.authMgr.getBranch();
  const displayName = branch?.config?.displayName;
  if (!isMain || typeof displayName !== 'string') return { title: ownTitle, headerTitle: ownTitle };
  const title = toPlainText(displayName || branch?.name) || ownTitle;
  return { title, headerTitle: App.isMobile ? toPlainText(displayName) : ownTitle };
}

/** Prefix of the window title in the administration. */
function getAreaPrefix(): string {
  if (we.authMgr.isControlPanel()) return '[Trovane Control] ';
  if (!we.authMgr.isAdminPanel()) return '';
  const key = FlagMgr.has(FeatureFlag.LOCALISATION_ORVEND) ? 'studio.prefix' : 'admin.prefix';
  return `[${we.i18n.get(key)}] `;
}

export function getWindowTitle(page?: Page | null): string {
  const unreadCount = unreadManager.getGlobalUnreadCount();
  const appTitle = we.i18n.get('app.title');
  const title = page?.title?.trim() ?? '';
  const count = unreadCount ? `(${unreadCount}) ` : '';
  const ending = title === appTitle ? '' : `${title ? ' - ' : ''}${appTitle}`;
  return getAreaPrefix() + count + title + ending;
}
