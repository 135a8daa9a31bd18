/** Titles of pages: in their header and in the browser's window. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { PageTitles, TitleLocalization } from '~/foundation/app/navigationGlobals';
import { toPlainText } from '~/ui/util/text/plainText';
import { unreadManager } from '../menus/unreadManager';
import type { Page } from '../page';

const folderPages = ['feed', 'menuPage'];
const itemPages = ['network', 'plugin', 'staticPage'];

/** Whether the page shows what the branch has chosen as its home. */
export function isMainPage(page?: Page | null): boolean {
  const home = we.authMgr.getHomeMenuItem();
  if (!home?.id || !page?.id || home.id !== page.menuItemID) return false;
  return itemPages.includes(page.id) || (home.nodeType === 'folder' && folderPages.includes(page.id));
}

export const getBranchDisplayName = () => toPlainText(we.authMgr.getBranch()?.config?.displayName);

/**
 * The main page bears the branch's name, every other page its own title. A desktop's bar shows the name anyway.
 * The fallback is text already.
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

/** What stands before the title in the administration's front ends. */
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
