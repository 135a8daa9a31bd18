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
/** After so many frames, the pull-to-refresh indicator has changed its height enough to tell whether the rows move. */
const INDICATOR_FRAMES = 3;

const timers = new WeakMap<Element, ReturnType<typeof setTimeout>>();

function getPlaces(list: Element, keyAttribute: string) {
  const rows = [...list.querySelectorAll(`[${keyAttribute}]`)];
  return new Map(rows.map(row => [row.getAttribute(keyAttribute), row.getBoundingClientRect()]));
}

/** Call it when the rows begin to move. For a moment they then ignore the mouse and touches. */
export function ignorePresses(list: Element) {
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

function afterFrames(count: number, callback: () => void) {
  requestAnimationFrame(() => (count > 1 ? afterFrames(count - 1, callback) : callback()));
}

/** Call it when a page with posts has just begun to reload because the user has returned to the app. */
export function watchReload(page: ReloadingPage | false) {
  if (!page) return;
  const { scroller, pullToRefresh } = page;
  if (!scroller) return;
  const watch = () => watchRows(scroller, 'data-post-id');
  // At the top of the page, the indicator moves the posts down now, and up again at the end.
  if (pullToRefresh) afterFrames(INDICATOR_FRAMES, watch());
  page.watchChange = () => {
    page.watchChange = undefined;
    const afterMove = watch();
    return () => {
      afterMove();
      if (pullToRefresh) afterFrames(INDICATOR_FRAMES, afterMove);
    };
  };
}
