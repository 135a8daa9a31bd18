/**
 * From the loaded configuration to the first page. `startApp` runs once all modules are ready, including the text
 * bundles.
 */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import '~/foundation/app/flagStore';
import { zura } from '~/foundation/app/zura';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import '~/foundation/server/api';
import '~/foundation/server/exceptions/install';
import '~/foundation/server/session/authMgr';
import '~/foundation/state/cache/cacheMgr';
import '~/foundation/state/i18n';
import { PerfMeasure, PerfTracker } from '~/foundation/state/perf/PerfTracker';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { loadComponentHeader } from '~/navigation/shell/header/componentHeader';
import { injectIconFont } from '~/ui/icons/iconFont';
import './afterSignupStep';
import './appFunctions';
import { watchStartRequests } from './earlyRequests/noteStartRequests';
import { migrateBackendUrl } from './migrateBackendUrl';
import { prepareFirstPage } from './prepareFirstPage';
import { failStart } from './startFailure';
import { startSession } from './startSession';
import { startContext } from './startState';

export { applyNavigationRules } from '~/navigation/routes/applyNavigationRules';
export { initializeApp } from './initializeApp';
export { initialSSOInTeamsRedirect, notifySuccessInTeamsSSOFlow } from './teamsSignOn';

injectIconFont(document);
// The stored session tells which header is likely. The router waits for it and reports failures.
loadComponentHeader().catch(() => undefined);
zura.initialize(() => startApp().catch(failStart), true);

async function startApp() {
  NativeBridge.initConnectionStateDetection().catch(() => undefined);
  startContext.measure = PerfTracker.start(PerfMeasure.APP_INIT);
  if (App.isNative && (await leavesForSessionForm())) return;
  watchStartRequests();
  await migrateBackendUrl(startSession);
  if (we.authMgr.hasUser()) prepareFirstPage().catch(() => undefined);
}

/**
 * In the phone shell: stores the system's version. On iOS with session cookies, the page redirects once through the
 * backend's session form so that the web view accepts the cookies; the app then starts again.
 */
async function leavesForSessionForm(): Promise<boolean> {
  void import('./nativeBundle');
  const { osVersion } = await NativeBridge.getDeviceInfo();
  if (App.isIOS) document.documentElement.classList.add(`ios${osVersion.split('.')[0]}`);
  we.os_version = osVersion;

  const needsCookies =
    we.authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE) && App.isIOS && NativeBridge.isPrimaryBridge;
  if (!needsCookies || LocalStore.getItem('initial_ios_cookie_redirect')) return false;
  try {
    await we.api.checkHealth();
  } catch {
    return false;
  }
  // With a full storage, the app would redirect again and again.
  if (!LocalStore.setItem('initial_ios_cookie_redirect', true)) return false;
  location.href = `${we.api.getSessionsFormURL()}&returnURL=${encodeURIComponent(location.href)}`;
  return true;
}
