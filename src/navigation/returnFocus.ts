/**
 * On phones, an article or a conversation opens as an overlay. When it closes, this focuses the link, card or row from
 * which it was opened, so that a screen reader goes on there.
 */
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import { findElements, findLink } from './returnToPlace';

interface Row {
  /** Finds it again, because the list may have been rendered meanwhile. */
  selector: string;
  /** Index among the matching elements, for example if several widgets show the same post. */
  index: number;
}

const idNames = ['href', 'data-post-id', 'data-result-id', 'data-conversation-id'];
const rows = idNames.map(name => `[${name}]`).join();
/** What was pressed last in each page and overlay. */
const pressed = new WeakMap<StackEntry, Row>();

function remember({ target }: Event) {
  const page = NavigationMgr.history.at(-1);
  if (!page) return;
  pressed.delete(page);
  // An open article has the id of a card, but only its links lead somewhere.
  const row = target instanceof Element && target.closest<HTMLElement>(page.id === 'post' ? '[href]' : rows);
  const name = row && idNames.find(attribute => row.hasAttribute(attribute));
  if (!row || !name) return;
  const selector = `[${name}=${JSON.stringify(row.getAttribute(name))}]`;
  const index = findElements(page, selector).indexOf(row);
  if (index >= 0) pressed.set(page, { selector, index });
}

function restore() {
  const page = NavigationMgr.history.at(-1);
  // If several overlays close, only the last one does. Whatever has taken the focus meanwhile keeps it.
  if (!page || NavigationMgr.isTransitioning || document.activeElement !== document.body) return;
  const { selector, index } = pressed.get(page) ?? {};
  const row = selector && findElements(page, selector)[index ?? 0];
  if (row) findLink(row).focus({ preventScroll: true });
}

export function startReturningFocus() {
  document.addEventListener('click', remember, true);
  // Some cards open on the key press itself, without a click.
  const onKey = (event: KeyboardEvent) => ['Enter', ' '].includes(event.key) && remember(event);
  document.addEventListener('keydown', onKey, true);
  NavigationMgr.on('onOverlayClosed', () => setTimeout(restore));
}
