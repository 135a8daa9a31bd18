/** Runs when the app returns to the foreground: refreshes session, menu and page, and checks the device's passcode. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { onRetry, retrying, retryLoads } from '~/foundation/runtime/retryLoads';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { ApiCall } from '~/foundation/server/api';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { SessionInfo } from '~/foundation/server/records';
import uiUtil from '~/ui/util/ui';

const lostConnection = ['req-abort-bad-connection', 'req-abort-server-down'];

let discovery: ApiCall<SessionInfo> | null = null;

const mayRefresh = () =>
  (we.authMgr.hasUser() || !!we.isPublic) && !we._skipResume && !we._completeProfileLink;

export function onResume() {
  we.appState = 'active';
  if (!mayRefresh()) return;

  if (!we.authMgr.hasUser()) return void setTimeout(rediscover, 1000);
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.OPEN_APP, { type: 'resume' });
  if (App.isNative && we.authMgr.hasFlag(FeatureFlag.CHECK_NATIVE_PASSCODE)) void checkPasscode();
  else setTimeout(rediscover, 1000);
}

async function checkPasscode() {
  try {
    const hasPasscode = await NativeBridge.deviceHasPasscode();
    // Also set for the router: a link opened by the resume then leads to the lock page, too.
    we._appLocked = !hasPasscode;
    if (!hasPasscode) NavigationMgr.goTo('/lock');
    else if (NavigationMgr.isPageShown('lock')) setTimeout(() => we.reload(), 50);
    else rediscover();
  } catch (error) {
    uiUtil.defaultOnError(error as ApiError);
  }
}

/**
 * A laptop may wake before its network. Whoever pulls the page down reloads it anyway, and what is hidden or locked is
 * refreshed at the next return.
 */
function rediscoverOnceOnline() {
  const isVisible = we.appState !== 'paused' && !NavigationMgr.isPageShown('lock');
  if (retrying.isUnasked && isVisible && mayRefresh()) rediscover();
}

function rediscover() {
  const rows = import('~/ui/util/watchRows').catch(() => undefined);
  we.api.abortCall(discovery);
  // Now, because the browser may be online before the request has failed.
  const stopWaiting = onRetry(rediscoverOnceOnline);
  discovery = we.api
    .discover()
    .done(answer => {
      stopWaiting();
      if (!answer?.user && !we.isPublic) return;
      if (App.isNative) void import('~/foundation/runtime/native').then(({ native }) => native.refresh());
      if (!we.checkPublicArea(answer)) return;
      const pages = we.authMgr.hasUser() ? ['feed', 'archive', 'chat', 'bookmarks'] : ['feed', 'archive'];
      NavigationMgr.refreshTopMostPage(pages);
      void rows.then(module => module?.watchReload(NavigationMgr.isPageShown(pages)));
      retryLoads(true);
      we.checkUpdateAvailable();
    })
    .fail((error: ApiError) => {
      if (lostConnection.includes(error.type ?? '')) error.afterAppResume = true;
      else stopWaiting();
      if (!we.api.isInputRequiredException(error)) uiUtil.defaultOnError(error);
    });
}
