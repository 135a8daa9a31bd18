/**
 * On a desktop a post takes the place of the page from which it was opened. Whoever goes back finds that page as they
 * left it: the card of the post stands where it stood.
 */
import { App } from '~/foundation/app/App';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import type { Id } from '~/foundation/server/records';

interface Place {
  page: StackEntry;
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
  page.widget?.querySelector<HTMLElement>(`.feed-post[data-post-id="${CSS.escape(postID)}"]`);

function listen() {
  if (isListening) return;
  isListening = true;
  window.addEventListener('popstate', () => {
    steppedTo = location.href;
  });
  NavigationMgr.on('onNavigate', ({ page }) => {
    if (!left || page !== left.page) return;
    if (steppedTo === location.href) restore(left);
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
    if (isFree) card?.querySelector<HTMLElement>('.headline-link, a')?.focus({ preventScroll: true });
  };
  const observer = new ResizeObserver(moveThere);
  const stop = () => {
    observer.disconnect();
    for (const gesture of gestures) window.removeEventListener(gesture, stop, true);
  };
  moveThere();
  if (page.widget) observer.observe(page.widget);
  for (const gesture of gestures) window.addEventListener(gesture, stop, true);
  setTimeout(stop, LONGEST_WAIT);
}

export const returnToPlace = {
  /** Called while the page that is about to go is still there. */
  remember(postID: Id) {
    const { page } = NavigationMgr;
    if (App.isMobile || !page) return;
    listen();
    steppedTo = undefined;
    left = { page, postID, scrollY: window.scrollY };
    left.cardTop = findCard(left)?.getBoundingClientRect().top;
  },
};
