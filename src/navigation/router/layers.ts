/** Accessibility of pages and overlays: which ones keyboard and screen readers can reach, and where the focus goes. */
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

/** On phones the page contains its header, which is a landmark next to the main content. */
function findMain({ scroller, content, widget, header }: Page) {
  const holdsHeader = !!header && !!widget?.contains(header);
  return scroller ?? (holdsHeader && content ? content : widget);
}

/** Makes the topmost page the document's main landmark and the target of the skip link. */
export function markAsMain(page: Page | null | undefined) {
  const main = page && findMain(page);
  if (!we.authMgr.isClient() || !main) return;
  const former = document.getElementById('content');
  if (former && former !== main) {
    former.removeAttribute('id');
    if (former.getAttribute('role') === 'main') former.removeAttribute('role');
  }
  main.id = 'content';
  // An overlay without its own scrolling part keeps the role "dialog".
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

/** With `staysVisible` they are hidden only from screen readers, while another overlay is still moving above them. */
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

/** On phones the two topmost layers stay rendered, so that a closing overlay reveals the one beneath it. */
export function togglePageVisibility(layers: Layers, isVisible: boolean) {
  if (!App.isMobile || !isAccessible() || !layers.page?.widget) return;
  const overlays = layers.getAllOverlays();
  if (!isVisible) for (const { widget } of overlays.slice(0, -1)) toggleAttributes(widget, ['hidden'], true);
  else if (overlays.length <= 1) toggleAttributes(layers.page.widget, ['hidden'], false);
  toggleAttributes(overlays.at(-2)?.widget, ['hidden'], false);
}
