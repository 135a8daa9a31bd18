/** The runtime adapter of the phone shell: native uploads, pickers, notices, dialogs and in-app tabs. */

import { getGrowl } from '../../app/growlStore';
import { isChunkLoadError } from '../../app/isChunkLoadError';
import { escapeText } from '../../app/markup';
import { reportLoadFailure } from '../../app/reportLoadFailure';
import type { BuiltRequest } from '../../server/rest/RequestBuilder';
import { i18nAdapterStore } from '../../state/i18n/i18nStore';
import type { FileHandle } from '../FileHandle';
import type {
  AlertOptions,
  ConfirmOptions,
  FileRequestOptions,
  RuntimeAdapter,
  RuntimeResponse,
  ShareContent,
  SheetOptions,
  TabOptions,
} from '../RuntimeAdapter';
import { reportFailure } from '../reportFailure';
import {
  type ShellEvent,
  type ShellFailure,
  type ShellTab,
  type ShellTabOptions,
  shellModule,
} from '../shell';
import { WebRuntime } from '../web/WebRuntime';
import { DEFAULT_RGBA, hexToRgba, luminance } from './colors';
import { getTheme } from './getTheme';
import { UnsupportedFileError } from './NativeFileHandle';
import { NativeTab } from './NativeTab';
import { pickNativeFile } from './pickNativeFile';
import { holdsNativeFile, uploadNatively } from './uploadNatively';

/**
 * The names that `addListener` passes on to the shell; it ignores others.
 */
const keyboardEvents = ['keyboardWillShow', 'keyboardDidShow', 'keyboardWillHide', 'keyboardDidHide'];
/**
 * Compared with the luminance of the primary colour. A missing colour has one above 255, so it
 * counts as light.
 */
const LIGHT_FROM = 160;

/**
 * Takes `basicAuth` out of the options so that the spread below cannot put the raw value back.
 */
function getTabOptions({ basicAuth, ...options }: TabOptions): ShellTabOptions {
  // An explicit `basicAuth` wins over `basicAuthDisabled`; without either, the tab asks for a
  // sign-in.
  const asksForSignIn = basicAuth ?? !options.basicAuthDisabled;
  const { get } = i18nAdapterStore.get();
  const { colors, textColor } = getTheme();
  const primary = hexToRgba(colors?.clientPrimary);
  const textTint = hexToRgba(textColor) ?? DEFAULT_RGBA;
  const signInDialog = {
    title: options.title,
    usernameHint: get('sso.button.basicAuth.username'),
    passwordHint: get('sso.button.basicAuth.password'),
    loginButtonText: get('sso.button.basicAuth.submit'),
    cancelButtonText: get('cancel'),
    closeTabOnCancel: true,
    retryOnFailure: true,
  };
  // The order matters: the caller's options replace the defaults above them, and `basicAuth` comes
  // last. True becomes the dialog built here, an object is used as given, and false becomes
  // undefined.
  return {
    closeButtonText: get('close'),
    tint: primary ?? DEFAULT_RGBA,
    titleTint: textTint,
    buttonTint: textTint,
    statusBarStyle: luminance(primary) > LIGHT_FROM ? 'default' : 'light_content',
    opaqueTopBar: true,
    scalePagesToFit: true,
    navigationToolbar: !!options.navbarEnabled,
    ...options,
    basicAuth: asksForSignIn === true ? signInDialog : asksForSignIn || undefined,
  };
}

/** Only the shell's own failures have a message meant for users. */
function showFailure(error: unknown) {
  if (error instanceof UnsupportedFileError)
    getGrowl().show(escapeText(i18nAdapterStore.get().get('error.FileUpload.wrong-type')));
  else {
    // The text of an `Error` is for developers, so the growl gets an empty record instead, which
    // it shows as an unknown error.
    const message = error instanceof Error ? undefined : (error as ShellFailure).message;
    getGrowl().show(message ? escapeText(message) : {});
  }
}

/**
 * Goes to the shell for what only the shell can do and leaves the rest to the web runtime. Shell
 * calls take a success and a failure callback, which most methods here turn into a promise.
 */
class NativeRuntimeAdapter implements RuntimeAdapter {
  readonly webRuntime = new WebRuntime();
  /**
   * Holds the tabs that are still open. `openTab` adds to it, and the tab's `closed` event takes
   * out again.
   */
  readonly openTabs = new Set<NativeTab>();

  async fetch(request: BuiltRequest): Promise<RuntimeResponse> {
    const { body } = request;
    // The web's `fetch` cannot read a file that exists only as a handle of the shell, so a body
    // with one goes through the shell.
    return holdsNativeFile(body) ? uploadNatively(request, body) : this.webRuntime.fetch(request);
  }

  /**
   * Resolves even on failure, since errors are shown and reported here. That includes errors of
   * the callback, because it is awaited. If the user picks nothing, the callback is not called.
   */
  async requestFile(options: FileRequestOptions, callback: (file: FileHandle) => unknown) {
    try {
      const file = await pickNativeFile(options);
      if (file) await callback(file);
    } catch (error) {
      // Checked first, because a failed download of code is a connection problem with a message
      // and a report of its own.
      if (isChunkLoadError(error)) return reportLoadFailure(error);
      showFailure(error);
      reportFailure(error);
    }
  }

  /**
   * The pickers return one file at a time, so the list has exactly one entry.
   */
  requestFiles(options: FileRequestOptions, callback: (files: FileHandle[]) => unknown) {
    return this.requestFile(options, file => callback([file]));
  }

  showActions<T>(options: SheetOptions<T>) {
    return this.webRuntime.showActions(options);
  }

  isShareAvailable() {
    return true;
  }

  /**
   * Does not wait for the share sheet: the promise resolves at once, and neither success nor
   * failure of the sharing reaches the caller.
   */
  async share({ text, title, url }: ShareContent) {
    const nothing = () => undefined;
    shellModule('share').share({ text, subject: title, url }, nothing, nothing);
  }

  async toast(text: string) {
    await new Promise<void>((done, failed) => shellModule('notifications').toast(text, done, failed));
  }

  async alert({ title, message }: AlertOptions) {
    await new Promise<void>((done, failed) =>
      shellModule('notifications').alert(title, message, done, failed),
    );
  }

  /**
   * Resolves with the answer that the shell passes to its success callback.
   */
  confirm({ title, message, confirmButtonTitle, cancelButtonTitle }: ConfirmOptions): Promise<boolean> {
    const texts = { title, message, confirm: confirmButtonTitle, cancel: cancelButtonTitle };
    return new Promise((done, failed) => shellModule('notifications').confirm(texts, done, failed));
  }

  async openTab(options: TabOptions): Promise<NativeTab> {
    const tabs = shellModule('tabs');
    const shellTab = await new Promise<ShellTab>((done, failed) =>
      tabs.openAdvanced(getTabOptions(options), done, failed),
    );
    // Reached only after the shell has opened the tab, so a failed opening leaves nothing in
    // `openTabs`.
    const tab = new NativeTab(shellTab);
    this.openTabs.add(tab);
    tab.addListener('closed', () => this.openTabs.delete(tab));
    return tab;
  }

  async closeAllTabs() {
    // Goes through a copy, because closing a tab changes the set. The tabs close one after
    // another, and if one fails, the rest stay open and the error reaches the caller.
    for (const tab of [...this.openTabs]) await tab.close();
    this.openTabs.clear();
  }

  addListener(name: string, callback: (event?: unknown) => void) {
    const events = shellModule('events');
    // Other names are dropped silently, so a caller gets no error for an event that will not come.
    if (keyboardEvents.includes(name)) events.addListener(name as ShellEvent, callback);
  }
}

/**
 * The one shared instance; with a second one, `closeAllTabs` would miss the tabs opened through
 * the other.
 */
export const NativeRuntime = new NativeRuntimeAdapter();
