/** Keeps what the user sees and has focused in a list of cards that is rendered again. */
import { App } from '~/foundation/app/App';

const CARDS = '[data-post-id]';
const FOCUSABLE = 'a[href], button, [tabindex]';
/** In px. The pull-to-refresh indicator moves the cards down by nearly as much while they are loaded. */
const EDGE = 100;

const findCard = (list: HTMLElement, id?: string) =>
  id ? list.querySelector<HTMLElement>(`[data-post-id="${CSS.escape(id)}"]`) : null;

/**
 * Call it before the cards are rendered again, and the returned function right after it. Nothing is scrolled while the
 * start of the list is visible.
 */
export function rememberPlace(list: HTMLElement): () => void {
  const scroller = App.isMobile ? list.closest('.scrolling') : document.scrollingElement;
  const cards = [...list.querySelectorAll<HTMLElement>(CARDS)];
  if (!scroller || !cards.length) return () => {};

  const top = App.isMobile ? scroller.getBoundingClientRect().top : 0;
  const { top: start, bottom: end } = list.getBoundingClientRect();
  const places = cards.map(card => ({ id: card.dataset.postId, box: card.getBoundingClientRect() }));
  const anchors = start < top ? places.filter(({ box }) => box.bottom > top) : [];
  // A card at the upper edge may become smaller, so the next one is better if it is visible.
  const next = anchors.findIndex(({ box }) => box.top > top + EDGE);
  if (anchors[next]?.box.top < window.innerHeight) anchors.push(...anchors.splice(0, next));
  const focused = document.activeElement;
  const focusedCard = cards.find(card => card.contains(focused));
  const focusIndex = focusedCard && [...focusedCard.querySelectorAll(FOCUSABLE)].indexOf(focused as Element);

  return () => {
    const anchor = anchors.find(({ id }) => findCard(list, id));
    const newTop = findCard(list, anchor?.id)?.getBoundingClientRect().top;
    let distance = 0;
    if (anchor && newTop !== undefined) distance = newTop - anchor.box.top;
    else if (end < top) distance = list.getBoundingClientRect().bottom - end;
    // Any assignment ends a smooth scroll.
    if (distance) scroller.scrollTop += distance;
    if (focusIndex === undefined || focused?.isConnected) return;
    const card = findCard(list, focusedCard?.dataset.postId);
    const target = card?.querySelectorAll<HTMLElement>(FOCUSABLE)[focusIndex] ?? card;
    target?.focus({ preventScroll: true });
  };
}

/** The change has to be synchronous. */
export function keepPlace(list: HTMLElement, change: () => void) {
  const restore = rememberPlace(list);
  change();
  restore();
}
