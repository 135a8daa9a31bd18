/**
 * What the native phone shell adds to the page: the objects of its two bridges. The app uses the first one. Its calls
 * return results through callbacks, and a shell may lack any of its modules.
 */
import type { NativePlatform } from '../server/records';

export type Done<T = void> = (value: T) => void;
export type Failed = (reason?: unknown) => void;

export interface ShellFailure {
  /** "EXPECTED_FAILURE" when the user closed a picker. */
  type?: string;
  message?: string;
}

/** A photo or video that the user picked. */
export interface ShellFile {
  type?: string;
  /** Older shells: the file's own URL. */
  uri?: string;
  /** Newer shells: where the file lies on the device. */
  resourcePath?: string;
  [field: string]: unknown;
}

export interface CaptureOptions {
  source?: string;
  width?: number;
  height?: number;
  videoDuration?: number;
  videoQuality?: unknown;
}

export interface UploadFile extends ShellFile {
  name: string;
}

export interface UploadRequest {
  method: string;
  url: string;
  data: Record<string, string>;
  files: UploadFile[];
  headers: Record<string, string>;
  timeout: number;
  /** Multipart if left out. */
  fileUploadMethod?: 'raw';
  onSuccess(body: string, headers: Record<string, string>): void;
  onError(failure: { statusCode?: number | string; content?: string }): void;
}

/** An in-app browser tab, as the shell returns it. */
export interface ShellTab {
  executeJS(script: string, done?: Failed, failed?: Failed): void;
  setTitle(title: string, done: Done, failed: Failed): void;
  close(done: Done, failed: Failed): void;
  addListener(
    name: 'closed' | 'loadFinished',
    callback: (event: { userCancelled?: boolean; url?: string }) => void,
  ): void;
  addButton(
    button: { icon: string; title: string; position: 'right'; tint: number[] },
    onTap: () => void,
  ): void;
}

export interface ShellTabOptions {
  url: string;
  closeButtonText: string;
  tint: number[];
  titleTint: number[];
  buttonTint: number[];
  statusBarStyle: string;
  opaqueTopBar: boolean;
  scalePagesToFit: boolean;
  navigationToolbar: boolean;
  basicAuth?: object;
  [option: string]: unknown;
}

export interface ShellContact {
  emails?: { value: string; type?: string }[];
}

export type ShellEvent =
  | 'connectionChange'
  | 'push'
  | 'resume'
  | 'pause'
  | 'keyboardWillShow'
  | 'keyboardDidShow'
  | 'keyboardWillHide'
  | 'keyboardDidHide';

export interface ShellModules {
  platform: {
    getVersion(done: Done<string>, failed: Failed): void;
    getModel(done: Done<string>, failed: Failed): void;
  };
  connection: { isConnected(): boolean; isWifi(): boolean };
  events: {
    /** False when the shell does not know the event. */
    addListener(name: ShellEvent, callback: (event?: unknown) => void): boolean;
    /** Keeps the shell from leaving the app by itself; the callback receives a function that leaves it. */
    overrideBackButton(callback: (leaveApp: () => void) => void): void;
  };
  appLinks: { onOpen(callback: (url: string) => void): void };
  launchImage: { hide(done: Done, failed: Failed): void };
  preferences: {
    set(key: string, value: string): void;
    get(key: string, done: Done<string>, failed: Failed): void;
  };
  display: {
    setStatusBarHidden(hidden: boolean): void;
    setStatusBarTransparent(): void;
    setStatusBarStyle?(style: string): void;
    setOrientation(orientation: 'free' | 'portrait', done: Done, failed: Failed): void;
  };
  utilities: {
    canOpenUrl(url: string, done: Done, failed: Failed): void;
    openUrl(url: string, done: Done, failed: Failed): void;
    composeMail?(mail: { to?: string; subject?: string; body?: string }): void;
    disableBounceScrolling?(): void;
    getPushStatus?(done: Done<unknown>, failed: Failed): void;
  };
  contacts: { pick(done: Done<ShellContact | undefined>, failed: Failed): void };
  camera: {
    takePhoto(options: CaptureOptions, done: Done<ShellFile>, failed: Failed): void;
    takeVideo(options: CaptureOptions, done: Done<ShellFile>, failed: Failed): void;
  };
  files: {
    /** Only in newer shells, which also have the `pick…` calls and resource paths. */
    readFromDirectory?(...call: unknown[]): void;
    pickPhoto?(options: CaptureOptions, done: Done<ShellFile>, failed: Failed): void;
    pickVideo?(options: CaptureOptions, done: Done<ShellFile>, failed: Failed): void;
    readBase64(file: ShellFile, done: Done<string>, failed: Failed): void;
    /** A URL from which the web view can load the file. */
    getScriptURL(file: ShellFile, done: Done<string>, failed: Failed): void;
  };
  http: { request(request: UploadRequest): void };
  notifications: {
    toast(text: string, done: Done, failed: Failed): void;
    alert(title: string, message: string, done: Done, failed: Failed): void;
    confirm(
      texts: { title: string; message: string; confirm: string; cancel: string },
      done: Done<boolean>,
      failed: Failed,
    ): void;
  };
  share: {
    share(content: { text?: string; subject?: string; url?: string }, done: Done, failed: Failed): void;
  };
  tabs: { openAdvanced(options: ShellTabOptions, done: Done<ShellTab>, failed: Failed): void };
  debug: { enabled?: boolean; log(text: string): void };
  /** The app's own native part: the device's screen lock. */
  tn_passcode: {
    hasPasscode(done: Done, failed: Failed): void;
    openSettings(done: Done, failed: Failed): void;
  };
  /** The app's own native part: push messages. */
  tn_parse: {
    register(done: Done, failed: Failed): void;
    setBadgeNumber(count: number, done: Done, failed: Failed): void;
    getChannels(done: Done<string[] | undefined>, failed: Failed): void;
    subscribe(channel: string, done: Done, failed: Failed): void;
    unsubscribe(channel: string, done: Done, failed: Failed): void;
  };
}

export interface FirstBridge extends Partial<ShellModules> {
  /** Marks the stub that the app defines when the second bridge runs it. */
  fake?: boolean;
  isIOS?: boolean;
}

interface SecondBridge {
  isNative: boolean;
  platform: NativePlatform | 'web';
}

declare global {
  var nativeBridgeOne: FirstBridge | undefined;
  var nativeBridgeTwo: SecondBridge | undefined;
}

/** Whether there is a real first bridge. There is none in a browser or when the second bridge runs the app. */
export const hasShell = () => !!globalThis.nativeBridgeOne && !globalThis.nativeBridgeOne.fake;

export function shellModule<K extends keyof ShellModules>(name: K): ShellModules[K] {
  const module: FirstBridge[K] = globalThis.nativeBridgeOne?.[name];
  if (!module) throw new TypeError(`The native shell has no module "${name}".`);
  return module as ShellModules[K];
}
