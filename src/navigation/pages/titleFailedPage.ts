/** A page that could not be loaded has no title of its own: its heading then says that there is an error. */
import type { Page } from '../page';

export function titleFailedPage(page: Page, refreshHeader: () => void) {
  if (page.headerTitle) return;
  page.title = page.headerTitle = we.i18n.get('notfound.title');
  refreshHeader();
  NavigationMgr.updateTitle(page);
}
