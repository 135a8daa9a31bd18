/** Navigation buttons in the header of content and plugin pages. */
import { App } from '~/foundation/app/App';
import { getMenuPageButtons } from '~/navigation/pages/pageButtons';
import type { HeaderButton } from '~/navigation/shell/header/Header';
import type { InstallationPage } from './InstallationPage';

/** The first button replaces the back button. */
export function getNavigationButtons(page: InstallationPage): (HeaderButton | null)[] {
  if (!App.isMobile) return [null];
  if (!page.renderAsPage) return [{ action: event => page._onClose?.(event) }];
  return getMenuPageButtons();
}
