/**
 * `NativeBridge` is the app's access to the native phone shell, except for what the runtime adapter covers: device,
 * connection, status bar, push channels, shell events, contacts. An operation whose module the shell lacks fails with
 * a type error that names the module.
 */
import type { GalleryImage, PhotoViewerOptions } from '~/ui/media/photoViewer/GalleryImage';
import type { NavigationManager } from '../app/navigationGlobals';
import { reportLoadFailure } from '../app/reportLoadFailure';
import './bridgeStub';
import { localFilePath } from './localFilePath';
import { type Done, type Failed, hasShell, type ShellContact, type ShellEvent, shellModule } from './shell';

export interface DeviceInfo {
  osVersion: string;
  model: string;
}

export interface NetworkStatus {
  connected: boolean;
  connectionType: 'wifi' | 'cellular' | '';
}

/** The look of the status bar; "light_content" is accepted as well. */
export const StatusBarStyle = {
  LIGHT: 'light',
  DARK: 'dark',
  DARK_CONTENT: 'dark_content',
  DEFAULT: 'default',
} as const;
export type StatusBarStyle = (typeof StatusBarStyle)[keyof typeof StatusBarStyle] | 'light_content';

/**
 * "light" belongs here and "dark" does not: `setStatusBarStyle` sends "dark_content" for the
 * styles in this list and "light_content" for the rest.
 */
const stylesWithDarkContent: StatusBarStyle[] = ['light', 'dark_content', 'default'];

/** A tapped notification; `link` is what it opens. */
export interface PushMessage {
  notificationID?: string;
  link?: string;
}

/**
 * Maps each event name to what its listener receives. For the back button that is a function to
 * call, not data.
 */
interface BridgeEvents {
  messagePushed: PushMessage;
  appResumed: unknown;
  appPaused: unknown;
  /** Leaves the app, as the shell's own back button does. */
  backButtonPressed: () => void;
  appUrlOpen: { url: string };
}

/**
 * Only events that the shell's events module delivers by name. The other names in `BridgeEvents`
 * have their own branches in `addListener`.
 */
const shellEvents: Record<string, ShellEvent | undefined> = {
  messagePushed: 'push',
  appResumed: 'resume',
  appPaused: 'pause',
};

type OpenPhotoViewer = (items: GalleryImage[], index?: number, options?: PhotoViewerOptions) => void;

/**
 * Turns the shell's pair of callbacks into a promise. An exception thrown inside `call`, for
 * example by `shellModule`, also rejects it, because a promise executor catches what it throws.
 */
const settled = <T = void>(call: (done: Done<T>, failed: Failed) => void) => new Promise<T>(call);
/**
 * Maps success to true and each failure to false, exceptions inside `call` included. Look modules
 * up before calling this if their absence must not read as false.
 */
const succeeds = (call: (done: Done, failed: Failed) => void) =>
  settled(call).then(
    () => true,
    () => false,
  );

export class NativeBridgeAdapter {
  readonly isPrimaryBridge: boolean = true;
  readonly isSecondaryBridge: boolean = false;
  /** Set at start-up: the photo viewer is in a higher layer and imports this module. */
  loadPhotoViewer?: () => Promise<{ openPhotoViewer: OpenPhotoViewer }>;
  /**
   * Assumed until `initConnectionStateDetection` takes a first reading, and kept without a shell.
   * The object is replaced and not modified, so a status that a caller already holds does not
   * change.
   */
  private network: NetworkStatus = { connected: true, connectionType: 'wifi' };

  /**
   * Without a shell both fields are empty strings, so pages can call this in a browser. In the
   * shell, a failure of either query rejects the whole result.
   */
  async getDeviceInfo(): Promise<DeviceInfo> {
    if (!hasShell()) return { osVersion: '', model: '' };
    const platform = shellModule('platform');
    const osVersion = await settled<string>((done, failed) => platform.getVersion(done, failed));
    const model = await settled<string>((done, failed) => platform.getModel(done, failed));
    return { osVersion, model };
  }

  async initConnectionStateDetection() {
    if (!hasShell()) return;
    const connection = shellModule('connection');
    // Stores a new object only when a value differs, so callers can compare by identity. The type
    // is "cellular" whenever the shell does not report wifi, even while disconnected.
    const update = () => {
      const connected = connection.isConnected();
      const connectionType = connection.isWifi() ? 'wifi' : 'cellular';
      const { network } = this;
      if (connected !== network.connected || connectionType !== network.connectionType)
        this.network = { connected, connectionType };
    };
    // Takes a reading at once, so the status is right before the first event arrives.
    update();
    let timer: ReturnType<typeof setTimeout>;
    // Waits for 50 ms of quiet, as connection events come in bursts: events at 0 and 30 ms cause a
    // single update at 80 ms.
    const updateSoon = () => {
      clearTimeout(timer);
      timer = setTimeout(update, 50);
    };
    // Only an explicit `false` from the shell's `addListener` leads to the window's events; any
    // other result, `undefined` included, ends the setup here.
    if (globalThis.nativeBridgeOne?.events?.addListener('connectionChange', updateSoon) !== false) return;
    window.addEventListener('online', updateSoon);
    window.addEventListener('offline', updateSoon);
  }

  getNetworkStatus(): NetworkStatus {
    return this.network;
  }

  async hideSplashScreen() {
    if (hasShell()) await settled((done, failed) => shellModule('launchImage').hide(done, failed));
  }

  /** The URL of one of the app's own files, in the shell and in a browser. */
  getLocalFilePath(path: string): string {
    return localFilePath(path);
  }

  async deviceHasPasscode(): Promise<boolean> {
    // Looked up outside `succeeds`, so a missing module rejects. Inside, it would turn into false
    // and read as "no passcode".
    const passcode = shellModule('tn_passcode');
    return succeeds((done, failed) => passcode.hasPasscode(done, failed));
  }

  async openPasscodeSettings() {
    await settled((done, failed) => shellModule('tn_passcode').openSettings(done, failed));
  }

  /**
   * Resolves once the value is handed over; the call takes no callbacks, so a failed write is not
   * reported through the promise.
   */
  async setState(key: string, value: string) {
    shellModule('preferences').set(key, value);
  }

  /**
   * Not async: a missing module throws at the call, while a failed read rejects. A reason that is
   * no `Error` is wrapped, so "no such key" arrives as an `Error` with that message.
   */
  getState(key: string): Promise<string> {
    const preferences = shellModule('preferences');
    return settled<string>((done, failed) => preferences.get(key, done, failed)).catch(reason => {
      throw reason instanceof Error ? reason : new Error(String(reason));
    });
  }

  setStatusBarVisible(visible: boolean): Promise<void> {
    // The shell's setting is the opposite one: visible true becomes hidden false.
    if (hasShell()) shellModule('display').setStatusBarHidden(!visible);
    return Promise.resolve();
  }

  setStatusBarTransparent(): Promise<void> {
    if (hasShell()) shellModule('display').setStatusBarTransparent();
    return Promise.resolve();
  }

  async setStatusBarStyle(style: StatusBarStyle) {
    if (!hasShell()) return;
    const isDark = stylesWithDarkContent.includes(style);
    // The optional call skips shells whose display module has no such method.
    shellModule('display').setStatusBarStyle?.(isDark ? 'dark_content' : 'light_content');
  }

  async composeMail(mail: { to?: string; subject?: string; body?: string }) {
    // A utilities module without `composeMail` makes this do nothing, whereas a missing utilities
    // module rejects.
    shellModule('utilities').composeMail?.(mail);
  }

  async allowAnyOrientation() {
    await settled((done, failed) => shellModule('display').setOrientation('free', done, failed));
  }

  async forcePortrait() {
    await settled((done, failed) => shellModule('display').setOrientation('portrait', done, failed));
  }

  async disableScrolling() {
    shellModule('utilities').disableBounceScrolling?.();
  }

  /**
   * This and the other push operations wait for the shell's answer and reject with its reason.
   */
  async registerForNotifications() {
    await settled((done, failed) => shellModule('tn_parse').register(done, failed));
  }

  async setBadgeNumber(count: number) {
    await settled((done, failed) => shellModule('tn_parse').setBadgeNumber(count, done, failed));
  }

  async getSubscribedChannels(): Promise<string[] | undefined> {
    return settled<string[] | undefined>((done, failed) => shellModule('tn_parse').getChannels(done, failed));
  }

  async subscribe(channel: string) {
    await settled((done, failed) => shellModule('tn_parse').subscribe(channel, done, failed));
  }

  async unsubscribe(channel: string) {
    await settled((done, failed) => shellModule('tn_parse').unsubscribe(channel, done, failed));
  }

  async getPushStatus(): Promise<unknown> {
    const utilities = shellModule('utilities');
    // Checked first because the optional call below would otherwise be skipped, neither callback
    // would run and the promise would stay pending forever.
    if (!utilities.getPushStatus) throw new Error('getPushStatus is not available');
    return settled<unknown>((done, failed) => utilities.getPushStatus?.(done, failed));
  }

  /** A listener for "backButtonPressed" also keeps the shell from leaving the app by itself. */
  addListener<K extends keyof BridgeEvents>(name: K, callback: (event: BridgeEvents[K]) => void) {
    // The shell's listeners are typed without knowledge of the event name, so the link between
    // name and event type ends here.
    const listener = callback as (event?: unknown) => void;
    const event = shellEvents[name];
    if (event) shellModule('events').addListener(event, listener);
    else if (name === 'backButtonPressed') shellModule('events').overrideBackButton(listener);
    else if (name === 'appUrlOpen') shellModule('appLinks').onOpen(url => listener({ url }));
  }

  /**
   * Throws at the call when the module is missing, since it is not async; later failures reject.
   */
  pickContact(): Promise<ShellContact | undefined> {
    const contacts = shellModule('contacts');
    return settled<ShellContact | undefined>((done, failed) => contacts.pick(done, failed));
  }

  /** Shows pictures full-screen, in the shell and in a browser, unless the user leaves the page before that. */
  async openGallery(items: GalleryImage[], index?: number, options?: PhotoViewerOptions) {
    const navigation = globalThis.NavigationMgr as NavigationManager | undefined;
    // Remembered before the viewer loads and compared afterwards: a change of page or URL in
    // between means the pictures are no longer wanted. Without a navigation manager all of these
    // are undefined, so the viewer opens.
    const [page, url] = [navigation?.getPage(), navigation?.getCurrentURL()];
    try {
      // While `loadPhotoViewer` is unset, `viewer` is undefined and nothing opens.
      const viewer = await this.loadPhotoViewer?.();
      if (navigation?.getPage() !== page || navigation?.getCurrentURL() !== url) return;
      viewer?.openPhotoViewer(items, index, options);
    } catch (error) {
      // Errors from loading or opening end here, so the caller's promise resolves either way.
      reportLoadFailure(error);
    }
  }

  async preloadImages(addresses: string[]) {
    // Setting `src` starts the download. Nothing waits for it, so the promise resolves before the
    // images have arrived.
    for (const address of addresses) new Image().src = address;
  }

  async canOpenUrl(url: string): Promise<boolean> {
    // As in `deviceHasPasscode`, the lookup stays outside `succeeds`, so false means that the
    // shell refused the URL and not that the module is missing.
    const utilities = shellModule('utilities');
    return succeeds((done, failed) => utilities.canOpenUrl(url, done, failed));
  }

  /** Opens the URL in another app. */
  async openUrl(url: string): Promise<boolean> {
    const utilities = shellModule('utilities');
    return succeeds((done, failed) => utilities.openUrl(url, done, failed));
  }
}

/**
 * The one instance that the app shares; the default export is the same object.
 */
export const NativeBridge = new NativeBridgeAdapter();
export default NativeBridge;
