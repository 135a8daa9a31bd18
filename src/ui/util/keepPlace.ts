/** Keeps what the user sees and has focused in a list of cards that is rendered again. */
import { App } from '~/foundation/app/App';

const CARDS = '[data-post-id]';
const FOCUSABLE = 'a[href], button, [tabindex]';

const findCard = (list: HTMLElement, id?: string) =>
  id ? list.querySelector<HTMLElement>(`[data-post-id="${CSS.escape(id)}"]`) : null;

/** The change has to be synchronous. Nothing is scrolled while the start of the list is visible. */
export function keepPlace(list: HTMLElement, change: () => void) {
  const scroller = App.isMobile ? list.closest('.scrolling') : document.scrollingElement;
  const cards = [...list.querySelectorAll<HTMLElement>(CARDS)];
  if (!scroller || !cards.length) return change();

  const top = App.isMobile ? scroller.getBoundingClientRect().top : 0;
  const { top: start, bottom: end } = list.getBoundingClientRect();
  const anchor = start < top ? cards.find(card => card.getBoundingClientRect().bottom > top) : undefined;
  const anchorTop = anchor?.getBoundingClientRect().top ?? 0;
  const focused = document.activeElement;
  const focusedCard = cards.find(card => card.contains(focused));
  const focusIndex = focusedCard && [...focusedCard.querySelectorAll(FOCUSABLE)].indexOf(focused as Element);

  change();

  const newAnchor = findCard(list, anchor?.dataset.postId);
  if (newAnchor) scroller.scrollTop += newAnchor.getBoundingClientRect().top - anchorTop;
  else if (end < top) scroller.scrollTop += list.getBoundingClientRect().bottom - end;
  if (focusIndex === undefined || focused?.isConnected) return;
  const card = findCard(list, focusedCard?.dataset.postId);
  const target = card?.querySelectorAll<HTMLElement>(FOCUSABLE)[focusIndex] ?? card;
  target?.focus({ preventScroll: true });
}
