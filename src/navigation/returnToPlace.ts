/**
 * On a desktop an entry of a list opens in place of the list. Whoever goes back finds that page as they left it: the
 * entry's card stands where it stood, and has the focus.
 */
import { App } from '~/foundation/app/App';
import type { StackEntry } from '~/foundation/app/navigationGlobals';

/** Selectors, because the list may be rendered again. */
export interface ListEntry {
  card: string;
  /** What takes the focus inside the card: the first that exists. */
  links: string[];
}

interface Place {
  page: StackEntry;
  /** Identifies a page that is a new object at every visit. */
  url?: string;
  entry: ListEntry;
  scrollY: number;
  /** Where the card stood on the screen; nothing when the entry was not opened from a card. */
  cardTop?: number;
}

/** Lists load themselves again when they are shown, and may grow to their former length only then. */
const LONGEST_WAIT = 4000;
const gestures = ['wheel', 'touchstart', 'pointerdown', 'keydown'];

let left: Place | undefined;
/** The URL that the browser's last step back or forward has led to. */
let steppedTo: string | undefined;
let isListening = false;

const findCard = ({ page, entry }: Place) => page.widget?.querySelector<HTMLElement>(entry.card);

const findLink = (card: HTMLElement, { links }: ListEntry) =>
  links.map(link => card.querySelector<HTMLElement>(link)).find(Boolean) ?? card;

function listen() {
  if (isListening) return;
  isListening = true;
  window.addEventListener('popstate', () => {
    steppedTo = location.href;
  });
  NavigationMgr.on('onNavigate', ({ page }) => {
    if (!left || (page !== left.page && location.href !== left.url)) return;
    if (steppedTo === location.href) restore({ ...left, page });
    left = undefined;
  });
}

function restore(place: Place) {
  const { page, scrollY, cardTop } = place;
  const moveThere = () => {
    if (NavigationMgr.page !== page) return stop();
    const card = cardTop === undefined ? null : findCard(place);
    const top = card ? window.scrollY + card.getBoundingClientRect().top - (cardTop ?? 0) : scrollY;
    window.scrollTo({ top, behavior: 'instant' });
    const { activeElement } = document;
    const isFree = !activeElement || activeElement === document.body || activeElement.contains(card ?? null);
    if (isFree && card) findLink(card, place.entry).focus({ preventScroll: true });
  };
  const observer = new ResizeObserver(moveThere);
  // A virtual list renders the card only after the scroll.
  const rowObserver = new MutationObserver(moveThere);
  const stop = () => {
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
  /** Called while the page that is about to go is still there. */
  remember(entry: ListEntry, url?: string) {
    const { page } = NavigationMgr;
    if (App.isMobile || !page || (left?.url && left.page === page && left.entry.card === entry.card)) return;
    listen();
    steppedTo = undefined;
    left = { page, url, entry, scrollY: window.scrollY };
    left.cardTop = findCard(left)?.getBoundingClientRect().top;
  },

  /** Called by a card component before it navigates. */
  rememberCard(entry: ListEntry) {
    left = undefined;
    returnToPlace.remember(entry, location.href);
  },

  /** Whether the browser has just stepped back to the page of the remembered card. */
  isReturning: (): boolean => left?.url === location.href && steppedTo === location.href,
};
