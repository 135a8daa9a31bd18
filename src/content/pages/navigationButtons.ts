/** The header buttons of content and plugin pages that lead back, to the menu and to the sidebar. */
import { App } from '~/foundation/app/App';
import { getMenuPageButtons } from '~/navigation/pages/pageButtons';
import type { HeaderButton } from '~/navigation/shell/header/Header';
import type { InstallationPage } from './InstallationPage';

/** The first one stands in the place of the back button. */
export function getNavigationButtons(page: InstallationPage): (HeaderButton | null)[] {
  if (!App.isMobile) return [null];
  if (!page.renderAsPage) return [{ action: event => page._onClose?.(event) }];
  return getMenuPageButtons();
}
