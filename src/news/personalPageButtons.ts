/** The navigation buttons in the header of the user's own pages: bookmarks, channels and groups. */
import { App } from '~/foundation/app/App';
import { getCloseButtons } from '~/navigation/pages/getCloseButtons';
import { getMenuButton, getSidebarButton } from '~/navigation/pages/pageButtons';
import type { HeaderButtonSpec } from '~/navigation/shell/header/HeaderOptions';

type Close = (event?: Event) => void;

export function getPersonalPageButtons(
  isOverlay: boolean,
  close: Close,
  slidesUp = true,
): (HeaderButtonSpec | null)[] {
  if (App.isIOS && !isOverlay) return [null, getMenuButton()];
  if (App.isIOS && slidesUp) return getCloseButtons(close);
  if (App.isAndroid && !isOverlay) return [getSidebarButton()];
  return [{ label: we.i18n.get('back'), action: close }];
}
