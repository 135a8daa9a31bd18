/**
 * For lists that the app refreshes by itself, such as the inbox: somebody may be about to press a row while it moves.
 * Do not use it for changes that the user has asked for.
 */
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import './watchRows.css';

/** In ms. */
const SHIELD_DURATION = 400;
const SHIELDED = 'has-moved-rows';
/** In pixels. */
const TOLERANCE = 4;

const timers = new WeakMap<Element, ReturnType<typeof setTimeout>>();

function getPlaces(list: Element, keyAttribute: string) {
  const rows = [...list.querySelectorAll(`[${keyAttribute}]`)];
  return new Map(rows.map(row => [row.getAttribute(keyAttribute), row.getBoundingClientRect()]));
}

function ignorePresses(list: Element) {
  clearTimeout(timers.get(list));
  list.classList.add(SHIELDED);
  timers.set(
    list,
    setTimeout(() => list.classList.remove(SHIELDED), SHIELD_DURATION),
  );
}

/**
 * Call it before the change, and the returned function after it: if a visible row has moved, the rows then ignore the
 * mouse and touches for a moment. The attribute contains the id of a row's record.
 */
export function watchRows(list: Element, keyAttribute: string): () => void {
  const before = getPlaces(list, keyAttribute);
  return () => {
    const after = getPlaces(list, keyAttribute);
    const hasMoved = [...before].some(([key, { top, bottom }]) => {
      const newTop = after.get(key)?.top ?? Number.POSITIVE_INFINITY;
      return bottom > 0 && top < window.innerHeight && Math.abs(newTop - top) > TOLERANCE;
    });
    if (hasMoved) ignorePresses(list);
  };
}

interface ReloadingPage extends StackEntry {
  scroller?: HTMLElement | null;
  pullToRefresh?: object | null;
  watchChange?: () => () => void;
}

/**
 * Call it when the pull-to-refresh indicator begins to grow or shrink, with the function that `watchRows` has returned.
 * The rows move only at the top of the page, and it takes some frames to tell.
 */
export function watchIndicator(afterMove: () => void, frames = 3) {
  requestAnimationFrame(() => (frames > 1 ? watchIndicator(afterMove, frames - 1) : afterMove()));
}

/** Call it when a page with posts has just begun to reload because the user has returned to the app or the page. */
export function watchReload(page: ReloadingPage | false) {
  if (!page) return;
  const { scroller, pullToRefresh } = page;
  if (!scroller) return;
  const watch = () => watchRows(scroller, 'data-post-id');
  // The indicator grows now, and shrinks at the end.
  if (pullToRefresh) watchIndicator(watch());
  page.watchChange = () => {
    page.watchChange = undefined;
    const afterMove = watch();
    return () => {
      afterMove();
      if (pullToRefresh) watchIndicator(afterMove);
    };
  };
}
