/**
 * Connects the running app to the phone shell: the back button, going to the background and back, links that open
 * the app, tapped push messages, and the device's push registration.
 */
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import { storeWantedURL } from '../../state/storage/wantedPage';
import { AppVisibility } from '../AppVisibility';
import { NativeBridge, type PushMessage } from '../NativeBridge';
import { hasShell } from '../shell';
import { goBack } from './backButton';
import { getNativeFile } from './getNativeFile';
import { checkPushChannel } from './pushChannels';
import { runSignInAction } from './runSignInAction';

const signInActions = ['verify-email', 'use-invitation', 'signin', 'restart-SSO', 'recovery'];
const playingVideos = '.video.replaced iframe, .video.replaced video';
const youTubePlayer = /^(?:https?:)?\/\/(?:www\.)?youtube(?:-nocookie)?\.com\/embed\//;

/** A push is opened only when its tap has just started or resumed the app. */
const PUSH_WINDOW = 3500;
/** How long a push waits for the resume event of its own tap. */
const RESUME_WAIT = 3000;
const RELOAD_PAUSE = 2000;
const LINK_DELAY = 500;
/** The push service needs a moment after the device's very first registration. */
const FIRST_REGISTRATION_DELAY = 2500;

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));
const quietly = (work: Promise<unknown>) => void work.catch(() => undefined);

export class NativeShell {
  lastStart = 0;
  lastResume = 0;
  /** True until a push has been opened since the last start or resume. */
  isInitialPush = true;
  private linkPath?: string;
  private linkTimer?: ReturnType<typeof setTimeout>;

  readonly getNativeFile = getNativeFile;
  readonly _onBackPressed = goBack;

  constructor() {
    AppVisibility.subscribeToResume(this._onAppResumed);
    AppVisibility.subscribeToPause(this._onAppPaused);
  }

  /** Runs once, when the first page is shown. */
  init() {
    this.lastStart = Date.now();
    this.lastResume = this.lastStart;
    this.isInitialPush = true;
    if (!hasShell()) return;
    if (App.isAndroid && App.isCompact) quietly(NativeBridge.forcePortrait());
    if (!NativeBridge.isSecondaryBridge) logToShell();
    NativeBridge.addListener('messagePushed', this._onPushNotification);
    NativeBridge.addListener('appUrlOpen', this._onHandleURL);
    if (App.isIOS) {
      quietly(NativeBridge.disableScrolling());
      setTimeout(() => (we.authMgr.getUser() ? this.registerForPush() : checkPushChannel()), 100);
      quietly(NativeBridge.setBadgeNumber(0));
    }
    if (App.isAndroid) {
      NativeBridge.addListener('backButtonPressed', this._onBackPressed);
      setTimeout(checkPushChannel, 100);
    }
  }

  /** Call it when the user may have signed in or out elsewhere. */
  refresh() {
    if (App.isIOS && we.authMgr.getUser()) void checkPushChannel();
  }

  /** The app's own link scheme. */
  getURLScheme(): string {
    return `trovane-${App.branchSlug || 'trovane'}://`;
  }

  private async registerForPush() {
    try {
      await NativeBridge.registerForNotifications();
    } catch (error) {
      we.util.ui.defaultOnError(error as { message?: string });
      return;
    }
    if (await this.isFirstRegistration().catch(() => false))
      setTimeout(checkPushChannel, FIRST_REGISTRATION_DELAY);
    else await checkPushChannel();
  }

  private async isFirstRegistration(): Promise<boolean> {
    const registered = JSON.parse((await NativeBridge.getState('parse_registered')) || 'null');
    if (registered && registered < this.lastStart) return false;
    await NativeBridge.setState('parse_registered', JSON.stringify(Date.now()));
    return true;
  }

  readonly _onPushNotification = async ({ notificationID, link }: PushMessage) => {
    const { storageMgr } = we;
    const lastID = storageMgr.getItem<string>('notifications_lastPushUid');
    storageMgr.setItem('notifications_lastPushUid', notificationID);
    if ((lastID ?? undefined) === (notificationID ?? undefined)) return;
    const arrived = Date.now();
    if (arrived - (storageMgr.getItem<number>('time_of_last_reload') || 0) < RELOAD_PAUSE) return;

    const isWaiting = () => Date.now() - this.lastResume > RESUME_WAIT && Date.now() - arrived < RESUME_WAIT;
    while (isWaiting()) await wait(200);
    if (!this.isInitialPush || Date.now() - this.lastResume > PUSH_WINDOW) return;

    this.isInitialPush = false;
    const path = link ? we.util.ui.parseInternalLink(null, link) : null;
    if (!path) return;
    // The session has ended. What only users see opens after the sign-in.
    if (we.isPublic) storeWantedURL(path);
    leaveUnsavedWork(() => {
      NavigationMgr.hideAllOverlays([], { skipTransition: true });
      NavigationMgr.hideAllTabs();
      // The other post pages always reload. Not awaited: without a connection, the cached post opens.
      if (FlagMgr.has(FeatureFlag.PAGES_REWORK))
        quietly(import('~/news/posts/refreshPost').then(({ refreshPost }) => refreshPost(path)));
      NavigationMgr.goTo(path);
    });
  };

  /** When several links arrive at once, only the first is opened, after a short delay. */
  readonly _onHandleURL = ({ url }: { url: string }) => {
    const schemes = ['ixaemployeeapp://', 'trovane://', this.getURLScheme()];
    const scheme = schemes.find(known => url?.startsWith(known));
    const path = scheme && url.slice(scheme.length);
    if (!path) return;
    this.linkPath ??= path;
    clearTimeout(this.linkTimer);
    this.linkTimer = setTimeout(() => {
      const first = this.linkPath ?? '';
      this.linkPath = undefined;
      openLink(first);
    }, LINK_DELAY);
  };

  readonly _onAppPaused = () => {
    we.appState = 'paused';
    if (App.isAndroid) stopVideos();
  };

  readonly _onAppResumed = () => {
    we.appState = 'active';
    this.lastResume = Date.now();
    this.isInitialPush = true;
    if (App.isIOS) quietly(NativeBridge.setBadgeNumber(0));
    const plugin = globalThis.NavigationMgr?.history.find(page => page.id === 'plugin' && page.iframe);
    plugin?.iframe?.contentWindow?.postMessage('appResumed', '*');
  };
}

/** Asks before unsaved work is lost, and does nothing if the user keeps editing. */
function leaveUnsavedWork(goOn: () => void) {
  const unsaved = NavigationMgr.getAllOverlays().find(page => page.hasChanged?.());
  const leave = () => {
    // These would cover the new page.
    globalThis.pswp?.close();
    NavigationMgr.hideAllDialogs();
    goOn();
  };
  if (!unsaved) return leave();
  NavigationMgr.confirmChangeDiscard(() => {
    unsaved._onClose?.(undefined, { skipTransition: true }, true);
    leave();
  });
}

function openLink(address: string) {
  const [path, ...query] = address.split('?');
  if (query.length) {
    we.urlParameters = we.util.common.parseURLParams(query.join('?'));
    if (!we.authMgr.getUser() && signInActions.includes(we.urlParameters.action)) {
      void runSignInAction(we.urlParameters);
      return;
    }
  }
  leaveUnsavedWork(() => NavigationMgr.goTo(path));
}

/** On Android, videos keep playing in the background. Removing and re-inserting the player stops them. */
function stopVideos() {
  for (const player of document.querySelectorAll<HTMLElement>(playingVideos)) {
    const parent = player.parentElement;
    const isYouTube = youTubePlayer.test(player.getAttribute('src') ?? '');
    if (!parent || !(player instanceof HTMLVideoElement || isYouTube)) continue;
    player.remove();
    setTimeout(() => parent.append(player), 10);
  }
}

/** Copies console output to the shell's log. */
function logToShell() {
  const debug = globalThis.nativeBridgeOne?.debug;
  if (!debug) return;
  const write = (...parts: unknown[]) => debug.log(parts.map(part => `${part} `).join(''));
  Object.assign(console, { log: write, warn: write, error: write });
}
