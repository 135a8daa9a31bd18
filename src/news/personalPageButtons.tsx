/** The navigation buttons in the header of the user's own pages: bookmarks, channels and groups. */
import { App } from '~/foundation/app/App';
import { getMenuButton, getSidebarButton } from '~/navigation/pages/pageButtons';
import type { HeaderButtonSpec } from '~/navigation/shell/header/HeaderOptions';
import { Button } from '~/ui/widgets/controls/Button';

/**
 * Chooses the buttons by platform and by whether the page is an overlay, taking the first case
 * that fits. What is left gets the back button: Android overlays, iOS overlays that do not slide
 * up, and other platforms.
 */
type Close = (event?: Event) => void;

export function getPersonalPageButtons(
  isOverlay: boolean,
  close: Close,
  slidesUp = true,
): (HeaderButtonSpec | null)[] {
  if (App.isIOS && !isOverlay) return [null, getMenuButton()];
  // The case above has already returned for pages, so this one concerns overlays only.
  if (App.isIOS && slidesUp) return [null, getCloseButton(close)];
  if (App.isAndroid && !isOverlay) return [getSidebarButton()];
  return [{ label: we.i18n.get('back'), action: close }];
}

function getCloseButton(close: Close): HeaderButtonSpec {
  const text = we.i18n.get('close');
  return {
    type: 'close-button left',
    text,
    label: text,
    action: close,
    position: 'left',
    component: (
      <Button key="close" className="header-button" flavorLight text={text} onClick={() => close()} />
    ),
  };
}
