/** Overlays that come in from the right, as on iOS: the hand can push them away again. */
import type { Page } from '../page';
import { Drawer } from './Drawer';

const getDrawer = (page: Page) => page.drawer as Drawer | null | undefined;
const getScreenWidth = () => document.documentElement.clientWidth;

/** What happens when the overlay arrives where it is going, open or closed. */
const arrivals = new WeakMap<Drawer, () => void>();

function createDrawer(page: Page, widget: HTMLElement): Drawer {
  const drawer = new Drawer({
    element: widget,
    dragElement: page.content,
    min: -getScreenWidth(),
    max: 0,
    disabledSide: 'left',
  });
  // At rest it stands at its place without a transform, which would hold the fixed elements in it.
  const settle = () => {
    page.transformOld = widget.style.transform;
    widget.style.removeProperty('transform');
    widget.style.left = '0';
  };
  const lift = () => {
    widget.style.transform = page.transformOld ?? '';
    widget.style.removeProperty('left');
  };
  drawer.on('start', () => {
    lift();
    drawer.configure({ min: -getScreenWidth() });
  });
  drawer.on('close', lift);
  drawer.on('end', ({ isFlick, direction, isPastHalf }) => {
    if (isFlick ? direction === 'right' : !isPastHalf) page._onClose?.();
  });
  drawer.on('animated', () => {
    if (drawer.state === 'right') settle();
    const arrival = arrivals.get(drawer);
    arrivals.delete(drawer);
    if (arrival) arrival();
    else if (drawer.state === 'closed') page._onClose?.();
  });
  return drawer;
}

export function openDrawer(page: Page, widget: HTMLElement, onOpen: () => void) {
  const drawer = getDrawer(page) ?? createDrawer(page, widget);
  page.drawer = drawer;
  drawer.configure({ min: -getScreenWidth(), touchToDrag: false, dragElement: page.content });
  arrivals.set(drawer, () => {
    onOpen();
    if (we.touch) drawer.enable();
  });
  drawer.open('right');
}

export function closeDrawer(page: Page, onClosed: () => void) {
  const drawer = getDrawer(page);
  if (!drawer || drawer.state === 'closed') return onClosed();
  arrivals.set(drawer, onClosed);
  drawer.close();
}

/** A page that keeps its element keeps the drawer for the next time. */
export function resetDrawer(page: Page) {
  const drawer = getDrawer(page);
  if (!drawer) return;
  arrivals.delete(drawer);
  if (page.widget) return drawer.reset();
  drawer.dispose();
  page.drawer = null;
}
