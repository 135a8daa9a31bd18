/**
 * On desktops a post or search result replaces the list it was opened from. After Back, this restores the list's scroll
 * position and focuses the entry again.
 */
import { App } from '~/foundation/app/App';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import type { Id } from '~/foundation/server/records';
import { getPageURL } from './router/paths';

interface Place {
  postID: Id;
  /** Index among the cards of this post, if several widgets show it. */
  cardIndex: number;
  scrollY: number;
  /** The card's position in the viewport; undefined if the entry was not opened from a card. */
  cardTop?: number;
}

/** In ms. Lists reload when they are shown, and only then grow to their previous length. */
const LONGEST_WAIT = 4000;
const gestures = ['wheel', 'touchstart', 'pointerdown', 'keydown'];

/** Selectors for post cards in all lists and widgets, and for the element to focus in them (the first match). */
const cards = '.feed-post, .news-feed-post, .slide-post, .stage-slide, .content-list .item';
const links = [
  '.headline-link',
  '.post-content a',
  ':is(.news-feed-post-link, .post-link):not([tabindex="-1"])',
];

/** Keyed by URL, because each visit may create a new page object. */
const places = new Map<string, Place>();
/** The URL reached by the last Back or Forward. */
let steppedTo: string | undefined;
let isListening = false;
/** The place that is currently being restored. */
let restored: Place | undefined;

function getSelector(id: Id): string {
  const value = `"${CSS.escape(id)}"`;
  return `:is(${cards})[data-post-id=${value}], .search-result-item[data-result-id=${value}]`;
}

/** Looks cards up by id, because the list may have been rendered again. */
const findCards = ({ widget }: StackEntry, id: Id): HTMLElement[] =>
  widget ? [...widget.querySelectorAll<HTMLElement>(getSelector(id))] : [];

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
  // A virtual list renders the card only after scrolling.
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
  /** Call it before the post or result replaces the current page. */
  remember(postID: Id) {
    const { page, pageURL } = NavigationMgr;
    if (App.isMobile || !page) return;
    listen();
    steppedTo = undefined;
    // If the user leaves again before the list is complete, the same place is kept.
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

  /** Whether the user is returning to the post in this slide. */
  isReturningTo(slide: Element): boolean {
    const selector = restored && getSelector(restored.postID);
    return !!selector && (slide.matches(selector) || !!slide.querySelector(selector));
  },

  /** Whether the browser has just gone back to a page with a stored place. */
  isReturning: (): boolean => steppedTo === location.href && places.has(getPageURL()),
};
