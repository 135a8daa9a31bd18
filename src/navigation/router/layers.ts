/** Pages and overlays as keyboard and screen reader meet them: which of them can be reached, and where focus goes. */
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { Page } from '../page';
import type { SidebarPart } from './shellParts';

interface Layers {
  page?: Page | null;
  pageContainer: HTMLElement;
  hasSidebar?: boolean;
  clientSidebar?: SidebarPart;
  getAllOverlays(): Page[];
}

const isAccessible = () => Accessibility.accessibilityModeEnabled;
const getSidebar = ({ hasSidebar, clientSidebar }: Layers) =>
  App.isMobile && hasSidebar ? clientSidebar : undefined;

function toggleAttributes(element: Element | null | undefined, names: string[], isSet: boolean) {
  for (const name of names) {
    if (isSet) element?.setAttribute(name, 'true');
    else element?.removeAttribute(name);
  }
}

/** A phone's page holds its header, which is a landmark beside the main part. */
function findMain({ scroller, content, widget, header }: Page) {
  const holdsHeader = !!header && !!widget?.contains(header);
  return scroller ?? (holdsHeader && content ? content : widget);
}

/** The page that people read now is the document's one main part, to which the keyboard can jump. */
export function markAsMain(page: Page | null | undefined) {
  const main = page && findMain(page);
  if (!we.authMgr.isClient() || !main) return;
  const former = document.getElementById('content');
  if (former && former !== main) {
    former.removeAttribute('id');
    if (former.getAttribute('role') === 'main') former.removeAttribute('role');
  }
  main.id = 'content';
  // An overlay without a scrolling part of its own stays a dialog.
  if (main.getAttribute('role') !== 'dialog') main.setAttribute('role', 'main');
  main.tabIndex = 0;
}

export function focusPage(layers: Layers, page: Page) {
  if (!we.authMgr.isClient() || !isAccessible()) return;
  getSidebar(layers)?.updateAriaSettings(true);
  if (page.scrollToComments) return;

  const { elementToFocus, scroller, content, widget } = page;
  const candidates = App.isIOS
    ? [elementToFocus, widget, content, scroller]
    : [elementToFocus, scroller, content, widget];
  const target = candidates.find(candidate => !!candidate);
  if (!target || (App.isIOS && !layers.getAllOverlays().length)) return;

  if (!target.hasAttribute('tabindex')) target.tabIndex = -1;
  if (Accessibility.attemptFocus(target)) {
    widget?.querySelector('.scroller')?.scrollTo?.(0, 0);
    window.scrollTo(0, 0);
  } else target.focus();
}

/** With `staysVisible` only screen readers lose them: something above them is still moving. */
export function hideAllOverlays(layers: Layers, staysVisible = false) {
  if (!isAccessible()) return;
  const names = staysVisible ? ['aria-hidden'] : ['aria-hidden', 'hidden'];
  for (const { widget } of layers.getAllOverlays()) toggleAttributes(widget, names, true);
  toggleAttributes(layers.pageContainer, ['aria-hidden'], true);
}

export function showTopmostOverlay(layers: Layers) {
  if (!isAccessible()) return;
  const topmost = layers.getAllOverlays().at(-1);
  if (topmost) return toggleAttributes(topmost.widget, ['aria-hidden', 'hidden'], false);
  toggleAttributes(layers.pageContainer, ['aria-hidden'], false);
  getSidebar(layers)?.updateAriaSettings();
}

/** On a phone the two topmost layers stay rendered, so that a closing overlay uncovers what is there. */
export function togglePageVisibility(layers: Layers, isVisible: boolean) {
  if (!App.isMobile || !isAccessible() || !layers.page?.widget) return;
  const overlays = layers.getAllOverlays();
  if (!isVisible) for (const { widget } of overlays.slice(0, -1)) toggleAttributes(widget, ['hidden'], true);
  else if (overlays.length <= 1) toggleAttributes(layers.page.widget, ['hidden'], false);
  toggleAttributes(overlays.at(-2)?.widget, ['hidden'], false);
}
