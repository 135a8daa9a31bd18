/** Keeps keyboard focus inside an open dialog, overlay or viewer. Only the newest trap is active. */
import { focusFirstDescendant, focusLastDescendant, focusState, getFocusedElement } from './focus';

interface FocusTrap {
  el: HTMLElement;
  /** The last focused element inside the trap; at first, the element that had focus before it. */
  lastFocused: Element | null;
  handler: (event: FocusEvent) => void;
}

/** The rich-text editor appends its menus and popups outside the dialog that contains it. */
const ignoredArea = '.tox-hugerte-aux';

/** Newest first. */
let traps: FocusTrap[] = [];

const listen = (trap: FocusTrap) => document.addEventListener('focus', trap.handler, true);
const silence = (trap: FocusTrap) => document.removeEventListener('focus', trap.handler, true);

function keepInside(trap: FocusTrap, target: EventTarget | null) {
  if (focusState.ignoreFocusChanges || !(target instanceof Element) || target.closest(ignoredArea)) return;
  if (trap.el.contains(target)) {
    trap.lastFocused = target;
    return;
  }
  focusFirstDescendant(trap.el);
  // The user tabbed backwards past the first element.
  if (document.activeElement === trap.lastFocused) focusLastDescendant(trap.el);
  trap.lastFocused = document.activeElement;
}

export function trapFocus(element: HTMLElement): FocusTrap {
  const trap: FocusTrap = {
    el: element,
    lastFocused: document.activeElement,
    handler: event => keepInside(trap, event.target),
  };
  // A frame that takes the focus fires no event in this document.
  if (trap.lastFocused instanceof HTMLIFrameElement && traps[0]?.el.contains(trap.lastFocused))
    traps[0].lastFocused = getFocusedElement();
  listen(trap);
  if (traps[0]) silence(traps[0]);
  traps.unshift(trap);
  return trap;
}

/** Also removes traps whose element is no longer in the page. */
export function untrapFocus(trap: FocusTrap | null | undefined) {
  if (!trap) return;
  silence(trap);
  if (!traps.includes(trap)) return;
  const [formerNewest] = traps;
  const isOver = (other: FocusTrap) => other === trap || !other.el.isConnected;
  traps.filter(isOver).forEach(silence);
  traps = traps.filter(other => !isOver(other));
  const [newest] = traps;
  if (!newest || newest === formerNewest) return;
  listen(newest);
  const active = document.activeElement;
  // The code that closed the dialog may already have focused the editor again.
  if (active instanceof HTMLIFrameElement && newest.el.contains(active) && !trap.el.contains(active)) return;
  const target = newest.lastFocused?.isConnected ? newest.lastFocused : newest.el;
  (target as HTMLElement).focus?.({ preventScroll: target.ownerDocument !== document });
}
