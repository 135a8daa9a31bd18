/** Runs when the app returns to the foreground: refreshes session, menu and page, and checks the device's passcode. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { retryLoads } from '~/foundation/runtime/retryLoads';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { ApiError } from '~/foundation/server/api/ApiError';
import uiUtil from '~/ui/util/ui';

const lostConnection = ['req-abort-bad-connection', 'req-abort-server-down'];

const isInUse = () => we.authMgr.hasUser() || !!we.isPublic;

export function onResume() {
  we.appState = 'active';
  if (!isInUse() || we._skipResume || we._completeProfileLink) return;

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

function rediscover() {
  const rows = import('~/ui/util/watchRows').catch(() => undefined);
  we.api
    .discover()
    .done(answer => {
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
      if (!we.api.isInputRequiredException(error)) uiUtil.defaultOnError(error);
    });
}
