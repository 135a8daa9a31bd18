/** Refreshes the menu, which carries the unread counts, every minute and on resume while somebody is signed in. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';

const INTERVAL = 60_000;

export function pollMenu() {
  let timer: ReturnType<typeof setInterval> | undefined;
  const refresh = () => {
    if (we.authMgr.getUser()) we.authMgr.refreshMenu();
  };
  const stopTimer = () => clearInterval(timer);
  const startTimer = () => {
    stopTimer();
    if (!FlagMgr.has(FeatureFlag.NO_POLLING)) timer = setInterval(refresh, INTERVAL);
  };

  AppVisibility.subscribeToPause(stopTimer);
  AppVisibility.subscribeToResume(() => {
    refresh();
    startTimer();
  });
  if (!document.hidden) startTimer();
}
