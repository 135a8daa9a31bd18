/**
 * On a desktop a post or search result opens in place of the list that it was in. Whoever goes back finds that page as
 * they left it: the entry's card stands where it stood, and has the focus.
 */
import { App } from '~/foundation/app/App';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import type { Id } from '~/foundation/server/records';
import { getPageURL } from './router/paths';

interface Place {
  postID: Id;
  /** Which of the post's cards, where several widgets show it. */
  cardIndex: number;
  scrollY: number;
  /** Where the card stood on the screen; nothing when the entry was not opened from a card. */
  cardTop?: number;
}

/** Lists load themselves again when they are shown, and may grow to their former length only then. */
const LONGEST_WAIT = 4000;
const gestures = ['wheel', 'touchstart', 'pointerdown', 'keydown'];

/** A post in each generation of the lists and widgets, and what takes the focus there: the first that exists. */
const cards = '.feed-post, .news-feed-post, .slide-post, .stage-slide, .content-list .item';
const links = [
  '.headline-link',
  '.post-content a',
  ':is(.news-feed-post-link, .post-link):not([tabindex="-1"])',
];

/** By the URL of the page that was left: a page may be a new object at every visit. */
const places = new Map<string, Place>();
/** The URL that the browser's last step back or forward has led to. */
let steppedTo: string | undefined;
let isListening = false;
/** The place that a page is returning to. */
let restored: Place | undefined;

/** By id, because the list may be rendered again. */
function findCards({ widget }: StackEntry, id: Id): HTMLElement[] {
  if (!widget) return [];
  const value = `"${CSS.escape(id)}"`;
  const selector = `:is(${cards})[data-post-id=${value}], .search-result-item[data-result-id=${value}]`;
  return [...widget.querySelectorAll<HTMLElement>(selector)];
}

const findLink = (card: HTMLElement) =>
  links.map(link => card.querySelector<HTMLElement>(link)).find(Boolean) ?? card;

function listen() {
  if (isListening) return;
  isListening = true;
  window.addEventListener('popstate', () => {
    steppedTo = location.href;
  });
  NavigationMgr.on('onNavigate', ({ page }) => {
    const url = getPageURL();
    const place = places.get(url);
    if (place && steppedTo === location.href) restore(page, place);
    places.delete(url);
  });
}

function restore(page: StackEntry, place: Place) {
  const { postID, cardIndex, scrollY, cardTop } = place;
  restored = place;
  const moveThere = () => {
    if (NavigationMgr.page !== page) return stop();
    const card = cardTop === undefined ? undefined : findCards(page, postID)[cardIndex];
    const top = card ? window.scrollY + card.getBoundingClientRect().top - (cardTop ?? 0) : scrollY;
    window.scrollTo({ top, behavior: 'instant' });
    const { activeElement } = document;
    const isFree = !activeElement || activeElement === document.body || activeElement.contains(card ?? null);
    if (isFree && card) findLink(card).focus({ preventScroll: true });
  };
  const observer = new ResizeObserver(moveThere);
  // A virtual list renders the card only after the scroll.
  const rowObserver = new MutationObserver(moveThere);
  const stop = () => {
    if (restored === place) restored = undefined;
    rowObserver.disconnect();
    observer.disconnect();
    for (const gesture of gestures) window.removeEventListener(gesture, stop, true);
  };
  moveThere();
  if (page.widget) {
    observer.observe(page.widget);
    rowObserver.observe(page.widget, { childList: true, subtree: true });
  }
  for (const gesture of gestures) window.addEventListener(gesture, stop, true);
  setTimeout(stop, LONGEST_WAIT);
}

export const returnToPlace = {
  /** Called before the post or result takes the place of the page that is still there. */
  remember(postID: Id) {
    const { page, pageURL } = NavigationMgr;
    if (App.isMobile || !page) return;
    listen();
    steppedTo = undefined;
    // Whoever steps on before the list is complete leaves the same place again.
    if (restored?.postID === postID) {
      places.set(pageURL, restored);
      return;
    }
    const found = findCards(page, postID);
    const cardIndex = Math.max(
      0,
      found.findIndex(card => card.contains(document.activeElement)),
    );
    const cardTop = found[cardIndex]?.getBoundingClientRect().top;
    places.set(pageURL, { postID, cardIndex, scrollY: window.scrollY, cardTop });
  },

  /** Whether the browser has just stepped back to a page with a remembered place. */
  isReturning: (): boolean => steppedTo === location.href && places.has(getPageURL()),
};
