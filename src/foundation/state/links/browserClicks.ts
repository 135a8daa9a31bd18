/** Leaves clicks on links to the browser if the user wants a new tab or window, or to save the target. */
import { App } from '../../app/App';
import { needsWarning } from './handleLinkClick';

/** The app does not open these: they do something on the page. */
const actions = '[href=""], [href="#"], [role="button"], [data-page-id="logout"]';

/** Whether a click handler may ask before the link opens. */
const mayAsk = (link: Element | null) =>
  link instanceof HTMLAnchorElement && needsWarning(link) && !we.util.ui.parseInternalLink(link);

/**
 * Whether a click, or Enter, is on a link and was made with a modifier key or another button than the first. Not if the
 * app may ask first.
 */
export function isForBrowser(event: MouseEvent | KeyboardEvent): boolean {
  const { target, ctrlKey, metaKey, shiftKey, altKey } = event;
  const isPlain = !(ctrlKey || metaKey || shiftKey || altKey || ('button' in event && event.button));
  if (isPlain || ('key' in event && event.key !== 'Enter') || !(target instanceof Element)) return false;
  const link = target.closest('a, button, input');
  return !!link?.matches(`a[href]:not(${actions})`) && !mayAsk(link);
}

/** No click handler receives such an event, so none needs to check for it. */
export function leaveClicksToBrowser() {
  if (App.isNative) return;
  const leave = (event: MouseEvent | KeyboardEvent) =>
    isForBrowser(event) && event.stopImmediatePropagation();
  window.addEventListener('click', leave, true);
  window.addEventListener('keydown', leave, true);
  window.addEventListener('auxclick', askForMiddleClick, true);
}

/** A middle click is no `click`, so the handlers receive one that also opens a new tab. */
function askForMiddleClick(event: MouseEvent) {
  const { button, target } = event;
  if (button !== 1 || !(target instanceof Element) || !mayAsk(target.closest('a'))) return;
  event.preventDefault();
  const init = { bubbles: true, cancelable: true, ctrlKey: true, metaKey: true };
  target.dispatchEvent(new MouseEvent('click', init));
}
