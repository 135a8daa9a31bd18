/** Gives a page that failed to load a heading that says so, because it has no title of its own. */
import type { Page } from '../page';

export function titleFailedPage(page: Page, refreshHeader: () => void) {
  if (page.headerTitle) return;
  page.title = page.headerTitle = we.i18n.get('notfound.title');
  refreshHeader();
  NavigationMgr.updateTitle(page);
}
