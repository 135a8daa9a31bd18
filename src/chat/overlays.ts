/** Opening and closing the chat's overlays. The page stack drops such requests while an overlay is moving. */
import type { StackEntry } from '~/foundation/app/navigationGlobals';

const CHECK_INTERVAL = 30;

/** Runs the action at once, or when the moving overlay has arrived. */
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
