/** Scrolls pages and containers. On a phone each page is a scroll container, on a desktop the window scrolls. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { prefersReducedMotion } from '../prefersReducedMotion';
import { environment } from './environment';

export type ScrollContainer = Window | Element;

const STEP_INTERVAL = 10;
const SMALLEST_STEP = 15;

/** The running animation of each container; a new one stops it. */
const animations = new WeakMap<ScrollContainer, ReturnType<typeof setTimeout>>();

const isWindow = (container: ScrollContainer): container is Window => container === window;
const getPosition = (container: ScrollContainer) =>
  (isWindow(container) ? container.scrollY : container.scrollTop) || 0;

export function scrollBy(container?: ScrollContainer | null, dy?: number) {
  if (!container || !dy) return;
  if (typeof container.scrollBy === 'function') container.scrollBy(0, dy);
  else (container as Element).scrollTop += dy;
}

/** Scrolls without animation. */
export function scrollToPosition(container: ScrollContainer | null | undefined, y: number) {
  if (container) scrollBy(container, y - getPosition(container));
}

/** On iOS, momentum scrolling would interfere with the animation. */
const suspendMomentum = (container: ScrollContainer, on: boolean) =>
  App.isIOS && !isWindow(container) && container.classList.toggle('stop-momentum', on);

/** Scrolls with an animation, faster over longer distances. Do not pass `step`; it is for the function itself. */
export function scrollTo(container: ScrollContainer | null | undefined, target: number, step = 0) {
  if (!container) return;
  if (!step) clearTimeout(animations.get(container));
  const way = target - getPosition(container);
  const distance = Math.abs(way);
  const size = Math.max(Math.floor((step * distance) / (distance < 1000 ? 15 : 30)), SMALLEST_STEP);
  if (distance <= size || prefersReducedMotion()) {
    scrollBy(container, way);
    suspendMomentum(container, false);
    return;
  }
  if (!step) suspendMomentum(container, true);
  scrollBy(container, Math.sign(way) * size);
  animations.set(
    container,
    setTimeout(() => scrollTo(container, target, step + 1), STEP_INTERVAL),
  );
}

function getPageScroller(): Element | null {
  const widget = globalThis.NavigationMgr?.getPage()?.widget;
  if (!widget) return null;
  const scrollsItself = widget.classList.contains('scrolling') && !widget.classList.contains('iframe');
  return scrollsItself ? widget : widget.querySelector('.scrolling');
}

export const getDefaultScrollable = async (): Promise<ScrollContainer | null> =>
  App.isMobile ? getPageScroller() : window;

/** Scrolls the element's top to `offset` pixels below the container's top. */
export async function scrollToElement(
  element: Element | null | undefined,
  offset = 0,
  container?: ScrollContainer | null,
) {
  const scroller = container ?? (await getDefaultScrollable());
  if (element && scroller)
    scrollTo(scroller, getPosition(scroller) + element.getBoundingClientRect().top - offset);
}

export const scrollToTop = (container?: Element | null) => scrollToPosition(container ?? window, 0);

/** Scrolls back to the page's initial position, unless something is open above it. */
export async function scrollToPageTop() {
  const isCovered = 'pswp' in globalThis && !!globalThis.pswp;
  if (isCovered || Object.keys(we._dialogs ?? {}).length) return;
  scrollTo(await getDefaultScrollable(), globalThis.NavigationMgr?.getPage()?.initialScrollOffset ?? 0);
}

/** The height of the header above the page; undefined if there is none. */
export function getHeaderOffset(): number | undefined {
  if (!App.isMobile) return Number.parseInt(getComputedStyle(environment.wrapperEl).paddingTop, 10) || 0;
  const header = FlagMgr.has(FeatureFlag.PAGES_REWORK) ? '.header-container' : '.page-header';
  return document.querySelector<HTMLElement>(header)?.offsetHeight;
}

/** Office programs mark the chapters of a text by `<a name>`. The pages below the current one may have the same marks. */
function findTarget(id: string): Element | undefined {
  const value = CSS.escape(id);
  const targets = [...document.querySelectorAll(`[id="${value}"], a[name="${value}"]`)];
  const page = globalThis.NavigationMgr?.getPage()?.widget;
  return targets.find(target => page?.contains(target)) ?? targets[0];
}

export function scrollToElementById(id: string) {
  const element = findTarget(id);
  if (App.isMobile) element?.scrollIntoView();
  else void scrollToElement(element, getHeaderOffset());
}

export function scrollToElementByHash(hash: string) {
  let id = hash.replace(/^#/, '');
  try {
    // The address bar encodes letters outside ASCII.
    if (!findTarget(id)) id = decodeURIComponent(id);
  } catch {
    // Not encoded: there is no such element.
  }
  scrollToElementById(id);
}
