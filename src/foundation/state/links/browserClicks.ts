/** Leaves clicks on links to the browser if the user wants a new tab or window, or to save the target. */
import { App } from '../../app/App';

/** The app does not open these: they do something on the page. */
const actions = '[href=""], [href="#"], [role="button"], [data-page-id="logout"]';

/** Whether a click, or Enter, is on a link and was made with a modifier key or another button than the first. */
export function isForBrowser(event: MouseEvent | KeyboardEvent): boolean {
  const { target, ctrlKey, metaKey, shiftKey, altKey } = event;
  const isPlain = !(ctrlKey || metaKey || shiftKey || altKey || ('button' in event && event.button));
  if (isPlain || ('key' in event && event.key !== 'Enter') || !(target instanceof Element)) return false;
  return !!target.closest('a, button, input')?.matches(`a[href]:not(${actions})`);
}

/** No click handler receives such an event, so none needs to check for it. */
export function leaveClicksToBrowser() {
  if (App.isNative) return;
  const leave = (event: MouseEvent | KeyboardEvent) =>
    isForBrowser(event) && event.stopImmediatePropagation();
  window.addEventListener('click', leave, true);
  window.addEventListener('keydown', leave, true);
}
