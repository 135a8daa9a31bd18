/** Overlays that slide in from the right, as on iOS, and can be swiped away. */
import type { Page } from '../page';
import { Drawer } from './Drawer';

const getDrawer = (page: Page) => page.drawer as Drawer | null | undefined;
const getScreenWidth = () => document.documentElement.clientWidth;

/** Called when the drawer's animation has ended, open or closed. */
const arrivals = new WeakMap<Drawer, () => void>();

function createDrawer(page: Page, widget: HTMLElement): Drawer {
  const drawer = new Drawer({
    element: widget,
    dragElement: page.content,
    min: -getScreenWidth(),
    max: 0,
    disabledSide: 'left',
  });
  // After the animation: a remaining transform would make the overlay the containing block of its fixed children.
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

/** If the page keeps its element, it also keeps the drawer for next time. */
export function resetDrawer(page: Page) {
  const drawer = getDrawer(page);
  if (!drawer) return;
  arrivals.delete(drawer);
  if (page.widget) return drawer.reset();
  drawer.dispose();
  page.drawer = null;
}
