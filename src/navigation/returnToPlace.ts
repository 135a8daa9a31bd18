/**
 * On desktops each page replaces the one it was opened from. After Back and Forward, this restores the scroll position
 * and focuses the link or entry again.
 */
import { App } from '~/foundation/app/App';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import type { Id } from '~/foundation/server/records';
import { getPageScroll } from '~/ui/widgets/dialog/lockBodyScroll';
import { browserHistory } from './router/history';
import { getPageURL, getSegments } from './router/paths';

interface Place {
  /** Finds the card or link that was clicked, because the page may have been rendered again. */
  selector: string;
  /** Index among the matching elements, for example if several widgets show the same post. */
  index: number;
  scrollY: number;
  /** The element's position in the viewport; undefined if there was none. */
  top?: number;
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

/** Keyed by history entry and URL, because each visit may create a new page object. */
const places = new Map<string, Place>();
/** The history entry of the current page, also while a dialog is open or the browser has already left it. */
let shownEntry: number | undefined;
/** The URL reached by the last Back or Forward. */
let steppedTo: string | undefined;
let isListening = false;
/** The place that is currently being restored. */
let restored: Place | undefined;

function getCardSelector(id: Id): string {
  const value = JSON.stringify(id);
  return `:is(${cards})[data-post-id=${value}], .search-result-item[data-result-id=${value}]`;
}

function getLinkSelector(): string {
  const href = document.activeElement?.getAttribute('href');
  return href ? `a[href=${JSON.stringify(href)}]` : '';
}

const getKey = () => `${browserHistory.entryID} ${getPageURL()}`;
/** The key of the current page. */
const getShownKey = () => `${shownEntry} ${NavigationMgr.pageURL}`;

export const findElements = ({ widget }: StackEntry, selector: string): HTMLElement[] =>
  widget && selector ? [...widget.querySelectorAll<HTMLElement>(selector)] : [];

/** The element of a card to focus. */
export const findLink = (card: HTMLElement) =>
  links.map(link => card.querySelector<HTMLElement>(link)).find(Boolean) ?? card;

function listen() {
  if (isListening || App.isMobile) return;
  isListening = true;
  shownEntry = browserHistory.entryID;
  browserHistory.subscribe(change => {
    // The page stays and gets another entry, for example if Back has only closed a document.
    if (getPageURL() === NavigationMgr.pageURL && !getSegments(location.pathname))
      shownEntry = browserHistory.entryID;
    if (change !== 'push') return;
    steppedTo = undefined;
    // Dialogs and viewers have entries, too. Cards and search results are remembered before they open something.
    if (getPageURL() !== NavigationMgr.pageURL && !isRemembered()) remember(getLinkSelector());
  });
  window.addEventListener('popstate', () => {
    steppedTo = undefined;
    // The page is still shown. Forward, or another Back, can lead to it again.
    if (getPageURL() !== NavigationMgr.pageURL) remember(restored?.selector ?? getLinkSelector());
    steppedTo = location.href;
  });
  NavigationMgr.on('onNavigate', ({ page }) => {
    shownEntry = browserHistory.entryID;
    const key = getKey();
    const place = places.get(key);
    if (place && steppedTo === location.href) restore(page, place);
    places.delete(key);
  });
}

/** Whether the card was remembered from which the user leaves. Keys that move the focus also remember cards. */
function isRemembered(): boolean {
  const { page } = NavigationMgr;
  const place = places.get(getShownKey());
  if (!page || place?.scrollY !== getPageScroll()) return false;
  const card = findElements(page, place.selector)[place.index];
  return !getLinkSelector() || !!card?.contains(document.activeElement);
}

/** Whether the user is following a link outside of the post's card, for example in a text. It is remembered already. */
function isOpenedElsewhere(card: string): boolean {
  const { page, pageURL } = NavigationMgr;
  if (!page || getPageURL() === pageURL || places.get(getShownKey())?.top === undefined) return false;
  return !findElements(page, card).some(element => element.contains(document.activeElement));
}

function restore(page: StackEntry, place: Place) {
  const { selector, index, scrollY, top: formerTop } = place;
  restored = place;
  let isKept = false;
  const moveThere = () => {
    if (NavigationMgr.page !== page || (isKept && Math.abs(window.scrollY - scrollY) > 1)) return stop();
    const card = formerTop === undefined ? undefined : findElements(page, selector)[index];
    const top = card ? window.scrollY + card.getBoundingClientRect().top - (formerTop ?? 0) : scrollY;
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
  // A list that is complete at once keeps the place itself when it reloads, below new posts. Others grow until then.
  isKept =
    formerTop === undefined && ['feed', 'archive'].includes(page.id ?? '') && window.scrollY > scrollY - 1;
  if (page.widget) {
    observer.observe(page.widget);
    rowObserver.observe(page.widget, { childList: true, subtree: true });
  }
  for (const gesture of gestures) window.addEventListener(gesture, stop, true);
  setTimeout(stop, LONGEST_WAIT);
}

function remember(selector: string) {
  const { page, pageURL } = NavigationMgr;
  if (!page) return;
  // Back or Forward has left the current page already.
  if (steppedTo === location.href && getPageURL() !== pageURL) return;
  steppedTo = undefined;
  // If the user leaves again before the list is complete, the same place is kept.
  if (restored && restored.selector === selector) {
    places.set(getShownKey(), restored);
    return;
  }
  const found = findElements(page, selector);
  const index = Math.max(
    0,
    found.findIndex(element => element.contains(document.activeElement)),
  );
  const top = found[index]?.getBoundingClientRect().top;
  places.set(getShownKey(), { selector, index, scrollY: getPageScroll(), top });
}

export const returnToPlace = {
  /** Remembers the place of every link that is followed. */
  start: listen,

  /** Call it before a post or search result replaces the current page, if its card may be clicked beside its links. */
  remember(postID: Id) {
    if (App.isMobile || !NavigationMgr.page) return;
    listen();
    const selector = getCardSelector(postID);
    if (!isOpenedElsewhere(selector)) remember(selector);
  },

  /** Whether the user is returning to the post in this slide. */
  isReturningTo(slide: Element): boolean {
    const selector = restored?.selector;
    return !!selector && (slide.matches(selector) || !!slide.querySelector(selector));
  },

  /** Whether the browser has just gone back to a page with a stored place. */
  isReturning: (): boolean => steppedTo === location.href && places.has(getKey()),
};
