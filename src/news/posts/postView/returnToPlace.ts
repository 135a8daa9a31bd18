/**
 * On a desktop a post takes the place of the page from which it was opened. Whoever goes back finds that page as they
 * left it: the card of the post stands where it stood.
 */
import { App } from '~/foundation/app/App';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import type { Id } from '~/foundation/server/records';

interface Place {
  page: StackEntry;
  /** Identifies a page that is a new object at every visit. */
  url?: string;
  postID: Id;
  scrollY: number;
  /** Where the card stood on the screen; nothing when the post was not opened from a card. */
  cardTop?: number;
}

/** Lists load themselves anew when they are shown, and may grow to their former length only then. */
const LONGEST_WAIT = 4000;
const gestures = ['wheel', 'touchstart', 'pointerdown', 'keydown'];

let left: Place | undefined;
/** The address that the browser's last step back or forward has led to. */
let steppedTo: string | undefined;
let isListening = false;

const findCard = ({ page, postID }: Place) =>
  page.widget?.querySelector<HTMLElement>(
    `:is(.feed-post, .news-feed-post)[data-post-id="${CSS.escape(postID)}"]`,
  );

const findLink = (card: HTMLElement) =>
  card.querySelector<HTMLElement>('.news-feed-post-link:not([tabindex="-1"])') ??
  card.querySelector<HTMLElement>('.headline-link, a');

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
    if (isFree && card) findLink(card)?.focus({ preventScroll: true });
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
  remember(postID: Id, url?: string) {
    const { page } = NavigationMgr;
    if (App.isMobile || !page || (left?.url && left.page === page && left.postID === postID)) return;
    listen();
    steppedTo = undefined;
    left = { page, url, postID, scrollY: window.scrollY };
    left.cardTop = findCard(left)?.getBoundingClientRect().top;
  },

  /** Called by a card component before it navigates. */
  rememberCard(postID: Id) {
    left = undefined;
    returnToPlace.remember(postID, location.href);
  },

  /** Whether the browser has just stepped back to the page of the remembered card. */
  isReturning: (): boolean => left?.url === location.href && steppedTo === location.href,
};
