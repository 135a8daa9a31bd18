/** Handles links in content that lead into the app. */
import uiUtil from '~/ui/util/ui';

/** Whether the path is an anchor on the current page. */
const isOnThisPage = (path: string): boolean =>
  uiUtil.isLocalAnchorLink(path, NavigationMgr.getPage()?.menuItemID);

export function followAppLink(path: string, target = path) {
  if (isOnThisPage(path)) uiUtil.handleLocalAnchorLink(path);
  else NavigationMgr.goTo(target);
}
