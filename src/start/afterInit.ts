/**
 * Runs after the first page is shown: builds the menus, opens the page the person asked for, and starts the background
 * work.
 */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { hasShell } from '~/foundation/runtime/shell';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { isLegalPage } from '~/foundation/server/appPhase';
import { leaveClicksToBrowser } from '~/foundation/state/links/browserClicks';
import { PerfTracker } from '~/foundation/state/perf/PerfTracker';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { forgetWantedURL } from '~/foundation/state/storage/wantedPage';
import { isNotificationCenterEnabled } from '~/navigation/isNotificationCenterEnabled';
import { getWantedPage, isAdminPath } from '~/navigation/routes/wantedPage';
import { watchPictures } from '~/ui/media/retryPictures';
import uiUtil from '~/ui/util/ui';
import { finishStartRequests } from './earlyRequests/noteStartRequests';
import { onResume } from './onResume';
import { pollMenu } from './pollMenu';
import { CustomScriptLoader } from './services/CustomScriptLoader';
import { ServiceWorkerCleanup } from './services/serviceWorkers';
import { hideStartSpinner } from './startSpinner';
import { type StartResult, startContext } from './startState';

const signInActions = ['verify-email', 'use-invitation', 'signin', 'restart-SSO', 'recovery'];

/** `isLocked`: the device has no passcode, so only the lock page is shown. The next resume checks again. */
export async function afterInit(result: StartResult, isLocked = false) {
  void ServiceWorkerCleanup.unregister().catch(() => undefined);
  hideStartSpinner();
  uiUtil.applySafeAreaInsets();
  Accessibility.setupGlobalListeners();
  leaveClicksToBrowser();
  NativeBridge.setStatusBarTransparent();
  void NativeBridge.hideSplashScreen();
  if (isLocked) AppVisibility.subscribeToResume(onResume);
  const hasStopped = isLocked || shouldStop(result);
  finishStartRequests(hasStopped);
  if (hasStopped) {
    if (!isLocked && App.isAndroid && hasShell()) void handleBackButton();
    return;
  }

  new CustomScriptLoader();
  if (App.isDevEnvironment && FlagMgr.has(FeatureFlag.DEV_WIDGET_EDITOR_PREVIEW))
    void import('~/editor/widget-settings/schemaForm/WidgetSchemaPreviewDialog').then(preview =>
      preview.installSchemaPreview(),
    );
  await NavigationMgr.initMenuAndSidebar();
  const arrival = openWantedPage();
  if (App.isNative) void import('~/foundation/runtime/native').then(({ native }) => native.init());

  if (we.authMgr.hasUser()) showWelcome(arrival);
  else if (handleSignedOutStart()) return;

  setTimeout(() => we.checkUpdateAvailable(), 300);
  AppVisibility.subscribeToResume(onResume);
  watchPictures();
  pollMenu();
  AppVisibility.subscribeToPause(() => {
    we.appState = 'paused';
  });
  if (App.isNative && we.authMgr.hasRight('ACCESS_ADMIN_SETTINGS') && we.authMgr.needsWalkthrough('usedApps'))
    we.api.updateBranchConfig({ walkthrough_usedApps: true });

  document.documentElement.classList.toggle('with-notification-bell', isNotificationCenterEnabled());
  PerfTracker.finish(startContext.measure);
}

/** The shell itself would leave the app, even from a document that is open above a step of the sign-in. */
async function handleBackButton() {
  const { native } = await import('~/foundation/runtime/native');
  NativeBridge.addListener('backButtonPressed', native._onBackPressed);
}

function shouldStop(result: StartResult): boolean {
  if (we._haltLoadErrorOrUpdate) return true;
  // The access area has a single page, without menus.
  if (we.authMgr.isAccessPage()) return true;
  if (result && we.api.isBreakingException(result)) return true;
  return !!LocalStore.getItem('ongoing-confirmation') && isLegalPage(NavigationMgr.getCurrentURL());
}

/** Opens the page the person asked for before signing in. Returns a promise if the app navigates. */
function openWantedPage(): Promise<void> | undefined {
  const target = we.authMgr.hasUser() ? getWantedPage() : undefined;
  if (target && !isAdminPath(target))
    return LocalStore.getItem('ongoing-confirmation') ? undefined : goTo(target);
  // An overlay was opened first, so there is no page beneath it yet.
  if (!NavigationMgr.page && NavigationMgr.getPage()) return goTo(we.getHomeLink());
}

const goTo = (path: string) =>
  new Promise<void>(resolve => {
    const stop = NavigationMgr.on('onNavigate', () => {
      stop();
      resolve();
    });
    NavigationMgr.goTo(path);
  });

/** Navigating closes open overlays, so the welcome pages wait until the wanted page is shown. */
async function showTutorial(arrival?: Promise<void>) {
  const [{ welcome }] = await Promise.all([import('~/signin/welcome/welcome'), arrival]);
  await welcome.show();
}

function showWelcome(arrival?: Promise<void>) {
  forgetWantedURL();
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.OPEN_APP, { type: 'initial' });
  const showsTutorial =
    !we.simulated &&
    we.authMgr.getBranchConfig()?.tutorialActive &&
    we.authMgr.getUserConfig('tutorialActive');
  if (showsTutorial) void showTutorial(arrival);
}

/** Returns true when the URL asks for a sign-in action, which is then carried out. */
function handleSignedOutStart(): boolean {
  const error = LocalStore.getItem('showErrorAfterLogout') ?? startContext.failure;
  if (error) {
    uiUtil.defaultOnError(error);
    LocalStore.setItem('showErrorAfterLogout', null);
  }
  const parameters = we.urlParameters;
  if (!signInActions.includes(parameters.action ?? '')) return false;
  void import('~/signin/loadSignIn')
    .then(({ loadSignIn }) => loadSignIn())
    .then(signIn => setTimeout(() => signIn.handleURLAction(parameters), 10));
  return true;
}
