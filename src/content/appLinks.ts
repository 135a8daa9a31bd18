/** Links of content that lead into the app. */
import uiUtil from '~/ui/util/ui';

/** Whether the app path is an anchor on the page that is shown. */
const isOnThisPage = (path: string): boolean =>
  uiUtil.isLocalAnchorLink(path, NavigationMgr.getPage()?.menuItemID);

export function followAppLink(path: string, target = path) {
  if (isOnThisPage(path)) uiUtil.handleLocalAnchorLink(path);
  else NavigationMgr.goTo(target);
}
