/** The header buttons of content and plugin pages that lead back, to the menu and to the sidebar. */
import { App } from '~/foundation/app/App';
import { getAndroidMenuButton, getMenuButton, getSidebarButton } from '~/navigation/pages/pageButtons';
import type { HeaderButton } from '~/navigation/shell/header/Header';
import { IconChar } from '~/ui/icons/IconChar';
import type { InstallationPage } from './InstallationPage';

const getAboutButton = (): HeaderButton => ({
  type: 'public-info-button right we-icon',
  text: IconChar.info,
  label: we.i18n.get('menu.about'),
  action: () => NavigationMgr.goTo('/about'),
});

/** The first one stands in the place of the back button. */
export function getNavigationButtons(page: InstallationPage): (HeaderButton | null)[] {
  if (!App.isMobile) return [null];
  if (!page.renderAsPage) return [{ action: event => page._onClose?.(event) }];
  if (App.isAndroid) return [getSidebarButton(), App.isPublic ? getAboutButton() : getAndroidMenuButton()];
  return App.isPublic && !App.isIOS ? [null] : [null, getMenuButton()];
}
