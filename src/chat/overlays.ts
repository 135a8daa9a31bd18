/** Opens and closes the chat's overlays. The page stack ignores such requests during a transition. */
import type { StackEntry } from '~/foundation/app/navigationGlobals';

const CHECK_INTERVAL = 30;

/** Runs the action now or, during an overlay's transition, after it. */
export function whenStill(action: () => void) {
  if (NavigationMgr.isTransitioning) setTimeout(() => whenStill(action), CHECK_INTERVAL);
  else action();
}

export function closeOverlaysAbove(page: StackEntry) {
  whenStill(() => {
    const position = NavigationMgr.history.indexOf(page);
    if (position < 0) return;
    NavigationMgr.hideAllOverlays(NavigationMgr.history.slice(0, position + 1), { skipTransition: true });
  });
}
