/** Prepares everything that the first page needs, then starts the router. */

import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { featureFlagsStore } from '~/foundation/app/flagStore';
import { growlStore } from '~/foundation/app/growlStore';
import { isChunkLoadError } from '~/foundation/app/isChunkLoadError';
import { logger } from '~/foundation/app/logger';
import { zura } from '~/foundation/app/zura';
import { initializeRuntime } from '~/foundation/runtime/initializeRuntime';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { getMenuFailure } from '~/foundation/server/session/menu';
import { i18nAdapterStore } from '~/foundation/state/i18n/i18nStore';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { forgetWantedURL } from '~/foundation/state/storage/wantedPage';
import { awaitFirstContent } from '~/navigation/firstContent';
import { applyNavigationRules } from '~/navigation/routes/applyNavigationRules';
import { getWantedPage, isAdminPath } from '~/navigation/routes/wantedPage';
import { syncBranchTheme } from '~/ui/theme/syncBranchTheme';
import uiUtil from '~/ui/util/ui';
import { afterInit } from './afterInit';
import { componentHeaderKey } from './preloadHeader';
import { loadFullStory } from './services/sessionRecording';
import { haltWith, type StartResult } from './startState';
import { watchSignOut } from './watchSignOut';

declare global {
  interface Trovane {
    bridge: typeof NativeBridge;
    getRuntimeAdapter: typeof getRuntimeAdapter;
  }
}

/**
 * Runs the steps in a fixed order: content blocks, theme, runtime, adapters, then the router and
 * finally the session recording. The result of the start is handed on to the router and afterInit.
 * Another startRouter can be passed in to replace the real one.
 */
export async function initializeApp(result: StartResult, startRouter = initRouter) {
  watchSignOut();
  await initializeBlocks();
  const branch = we.authMgr.getBranch(true);
  // Not awaited, so the start does not wait for the theme.
  if (branch) void uiUtil.applyTheming(branch, true);
  syncBranchTheme();

  void initializeRuntime();
  zura.setModule('trovane.bridge', NativeBridge);
  zura.setModule('trovane.getRuntimeAdapter', getRuntimeAdapter);
  // Awaited before the router starts, because a page that fails to load is reported through
  // growlStore.
  await installAdapters();

  // When the flag is off, null is stored instead of false.
  LocalStore.setItem(componentHeaderKey, FlagMgr.has(FeatureFlag.ACCESSIBILITY_HEADER) || null, true);
  if (LocalStore.getItem('login_view') === 'change_password') LocalStore.setItem('login_view', null);
  // The browser is already on its way to another page, so neither the router nor the recording is
  // started.
  if (leavesForAdminPanel(result)) return;

  await startRouter(result);
  await loadFullStory();
}

/** If the content blocks fail to load, the app starts without them. */
async function initializeBlocks() {
  try {
    // Eager mode puts the module into the surrounding chunk, so this import causes no request of
    // its own.
    const { default: registry } = await import(
      /* webpackMode: 'eager' */ '~/content/blocks/ContentBlockRegistry'
    );
    await registry.initialize();
  } catch (error) {
    logger.warn('The content blocks are not available.', error);
  }
}

async function installAdapters() {
  const { Growl } = await import(/* webpackMode: 'eager' */ '~/ui/widgets/growl/Growl');
  // The stores receive functions that call the real classes, so modules that use a store need not
  // import the widget or the flag manager themselves.
  growlStore.set({ show: (message, options) => new Growl(message, options) });
  featureFlagsStore.set({ has: flag => FlagMgr.has(flag) });
  // The two locales and the form of address are read once, here. Only get looks up its text anew
  // at each call.
  i18nAdapterStore.set({
    locale: we.i18n.getClientLanguage().locale,
    contentLocale: we.authMgr.getUserConfig('locale'),
    useInformalTranslations: !!App.getWhitelabelOption('useInformalLanguage'),
    // Collects the arguments into the array that we.i18n.get receives: get('key', 1, 2) becomes
    // we.i18n.get('key', [1, 2]).
    get: (key, ...args) => we.i18n.get(key, args),
  });
}

/** Redirects to the administration front end if the person asked for one of its pages before signing in. */
function leavesForAdminPanel(result: StartResult): boolean {
  const { authMgr, api } = we;
  // A start that failed with a breaking exception must stay here, even if a user is known.
  const isGoingOn = authMgr.hasUser() && !(result && api.isBreakingException(result));
  if (!isGoingOn || !App.isWeb || authMgr.isPrivilegedArea()) return false;
  const target = getWantedPage();
  if (!target || !isAdminPath(target)) return false;
  // Otherwise this app could never be opened again if the administration does not exist.
  forgetWantedURL();
  // The target is appended directly to the origin, so it has to be a path that begins with a
  // slash.
  location.assign(location.origin + target);
  return true;
}

/** Without a menu there is no home page and no navigation, so the error page offers to try again. */
function haltWithoutMenu() {
  const failure = getMenuFailure();
  // Does nothing if the start has already been halted, or if the failure is a breaking exception.
  if (failure && !we._haltLoadErrorOrUpdate && !we.api.isBreakingException(failure)) haltWith(failure);
}

async function initRouter(result: StartResult) {
  // Only asked in the phone shell, for a signed-in user whose flag demands it. A device without a
  // passcode locks the app. If the question itself fails, the error is shown and _appLocked keeps
  // its former value.
  if (App.isNative && we.authMgr.hasFlag(FeatureFlag.CHECK_NATIVE_PASSCODE) && we.authMgr.hasUser()) {
    try {
      we._appLocked = !(await NativeBridge.deviceHasPasscode());
    } catch (error) {
      uiUtil.defaultOnError(error as ApiError);
    }
  }
  // Read now, because the lock page resets the flag when it is shown.
  const isLocked = we._appLocked;
  const { navigationMgr } = await import(/* webpackMode: 'eager' */ '~/navigation/router/NavigationMgr');
  awaitFirstContent();
  // The second argument is called to load a page, the third once the router is ready to hand over
  // to afterInit.
  await navigationMgr.init(
    undefined,
    (path, load, data) => {
      // Checked before the rules each time the router asks for a page, not just at the start.
      haltWithoutMenu();
      // Failures end here: a chunk that did not load is shown as a bad connection, anything else
      // is logged. The returned promise is then fulfilled with undefined, so the router sees no
      // rejection.
      return applyNavigationRules(path, load, data).catch((error: Error) => {
        if (isChunkLoadError(error)) growlStore.get().show({ type: 'req-abort-bad-connection' });
        else logger.error('A page could not be opened.', error);
      });
    },
    () => afterInit(result, isLocked),
  );
}
