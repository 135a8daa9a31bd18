/** The position of open dialogs, and what the mouse wheel scrolls while they are open. */
import { getOpenDialogs, getTopmostDialog, type OpenDialog } from './openDialogs';

const SMALLEST_GAP = 100;

/** Centres the dialogs' boxes. One that nearly fills the screen starts at the top, and its dialog scrolls. */
export function centerDialogContents(dialogs: Pick<OpenDialog, 'widget'>[] = getOpenDialogs()) {
  for (const { widget } of dialogs) {
    const inner = widget.querySelector<HTMLElement>('.dialog-inner');
    if (!inner) continue;
    const [height, innerHeight] = [widget.offsetHeight, inner.offsetHeight];
    const isRoomy = height && innerHeight && innerHeight + SMALLEST_GAP < height;
    inner.style.marginTop = isRoomy ? `${(height - innerHeight) / 2}px` : '';
  }
}

const canScroll = (element: Element) => element.scrollHeight > element.clientHeight;

/** Keeps the mouse wheel from scrolling the page when the element under the pointer has reached its end. */
export function dialogWheelGuard(event: WheelEvent) {
  const dialog = getTopmostDialog()?.widget;
  const { target } = event;
  // Elements above the dialog, such as the list of a select, scroll by themselves.
  if (!dialog || !(target instanceof Element) || !dialog.contains(target)) return;
  let scroller = target.closest('.autocomplete-list, textarea, .scrollable, .modal-overlay') ?? dialog;
  if (scroller.matches('.innerScroll, .modal-overlay')) return;
  if (!canScroll(scroller)) scroller = dialog;
  const { scrollTop, clientHeight, scrollHeight } = scroller;
  const isAtEnd =
    (event.deltaY < 0 && scrollTop <= 0) || (event.deltaY > 0 && scrollTop + clientHeight >= scrollHeight);
  if (!canScroll(scroller) || isAtEnd) event.preventDefault();
}

let size: ResizeObserver | undefined;
const recenter = () => centerDialogContents();

/** Keeps the dialog centred when its content or the window changes. */
export function watchLayout(dialog: OpenDialog): () => void {
  if (getOpenDialogs().length === 1) {
    window.addEventListener('resize', recenter);
    document.addEventListener('wheel', dialogWheelGuard, { passive: false });
  }
  if (typeof ResizeObserver === 'function') size ??= new ResizeObserver(recenter);
  const inner = dialog.widget.querySelector('.dialog-inner');
  if (inner) size?.observe(inner);
  return () => {
    if (inner) size?.unobserve(inner);
    if (getOpenDialogs().length) return;
    window.removeEventListener('resize', recenter);
    document.removeEventListener('wheel', dialogWheelGuard);
  };
}
