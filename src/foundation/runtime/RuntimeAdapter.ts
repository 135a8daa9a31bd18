/**
 * The interface to everything that differs between a browser and the native phone shell: sending requests, picking
 * files, sheets, notices and in-app tabs. Look the adapter up at each use: start-up replaces it.
 */
import { AdapterStore, adapterStore } from '../app/adapterStore';
import type { BuiltRequest } from '../server/rest/RequestBuilder';
import type { FileHandle } from './FileHandle';
import { WebRuntime } from './web/WebRuntime';

/** What `fetch` resolves with; in a browser, its own `Response`. */
export interface RuntimeResponse {
  status: number;
  headers: Pick<Headers, 'get'>;
  text(): Promise<string>;
}

export interface FileRequestOptions {
  type?: 'image' | 'video' | 'other';
}

export interface SheetAction<T = unknown> {
  title: string;
  action: () => T | Promise<T>;
}
export interface SheetOptions<T = unknown> {
  title: string;
  actions: SheetAction<T>[];
}

export interface ShareContent {
  text?: string;
  title?: string;
  url?: string;
}

export interface AlertOptions {
  title: string;
  message: string;
}
export interface ConfirmOptions extends AlertOptions {
  confirmButtonTitle: string;
  cancelButtonTitle: string;
}

export interface TabOptions {
  url: string;
  title?: string;
  /** A URL ending in "*". When the tab reaches a matching URL, it closes and reports that URL. */
  pattern?: string;
  basicAuthDisabled?: boolean;
  /** Whether the tab supports basic authentication, or the shell's settings for it. */
  basicAuth?: boolean | object;
  navbarEnabled?: boolean;
  /** Other options are passed to the shell's tabs module unchanged. */
  [option: string]: unknown;
}

export interface TabClosed {
  userCancelled?: boolean;
  /** The URL that closed the tab. */
  url?: string;
}

/** An in-app browser tab of the native shell. */
export interface RuntimeTab {
  readonly isClosed: boolean;
  open(target: { url: string; title?: string }): Promise<void>;
  openUrl(url: string): Promise<void>;
  setTitle(title: string): Promise<void>;
  close(): Promise<void>;
  addListener(name: string, callback: (event: TabClosed) => void): void;
  setRightButton(button: { icon: string; title: string; callback: () => void }): Promise<void>;
  executeJS(
    script: string,
    onSuccess?: (result?: unknown) => void,
    onError?: (error?: unknown) => void,
  ): void;
}

export type KeyboardEventName =
  'keyboardWillShow' | 'keyboardDidShow' | 'keyboardWillHide' | 'keyboardDidHide';

export interface RuntimeAdapter {
  /**
   * Rejects with an "AbortError" when the request's signal is aborted, with another error when the transport fails.
   */
  fetch(request: BuiltRequest): Promise<RuntimeResponse>;
  /** Does not call back when the user cancels. */
  requestFile(options: FileRequestOptions, callback: (file: FileHandle) => unknown): void;
  requestFiles(options: FileRequestOptions, callback: (files: FileHandle[]) => unknown): void;
  /** Resolves with the result of the chosen entry's action, or with null when the user cancels. */
  showActions<T>(options: SheetOptions<T>): Promise<T | null>;
  isShareAvailable(): boolean;
  share(content: ShareContent): Promise<unknown>;
  toast(text: string): Promise<unknown>;
  alert(options: AlertOptions): Promise<unknown>;
  confirm(options: ConfirmOptions): Promise<boolean>;
  /** Only in the native shell. */
  openTab(options: TabOptions): Promise<RuntimeTab>;
  closeAllTabs(): Promise<void>;
  /** Keyboard events of the native shell; other names are ignored. */
  addListener(name: KeyboardEventName | (string & {}), callback: (event?: unknown) => void): void;
}

const runtimeStore = adapterStore<RuntimeAdapter>(
  'runtime',
  () => new AdapterStore<RuntimeAdapter>(new WebRuntime()),
);

export const getRuntimeAdapter = (): RuntimeAdapter => runtimeStore.get();
export const setRuntimeAdapter = (adapter: RuntimeAdapter) => runtimeStore.set(adapter);
