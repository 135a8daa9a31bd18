/** The runtime adapter of the plain browser. Its sheet and its confirm dialog are loaded when first shown. */

import { GrowlType, getGrowl } from '../../app/growlStore';
import { escapeText } from '../../app/markup';
import type { BuiltRequest } from '../../server/rest/RequestBuilder';
import type { FileHandle } from '../FileHandle';
import type {
  AlertOptions,
  ConfirmOptions,
  FileRequestOptions,
  RuntimeAdapter,
  RuntimeTab,
  ShareContent,
  SheetOptions,
} from '../RuntimeAdapter';
import { reportFailure } from '../reportFailure';
import { takeEarlyResponse } from './earlyResponses';
import { fetchWithProgress } from './fetchWithProgress';
import { WebFileHandle } from './WebFileHandle';

/**
 * Implements the runtime adapter with what a browser offers. Requests are converted to `fetch`
 * options, and picked files come back as handles that can in turn be the body of a request. The
 * instance keeps the current file field and one container each for sheets and confirmations, so
 * that a later call works on the same one as the call before. What a browser cannot do either
 * throws, as opening a tab does, or does nothing.
 */
const acceptedFiles = {
  image: 'image/*,.heic',
  video: 'video/*',
  other: 'audio/*,application/*,text/*,.pdf,.doc,.docx,.xls,.xlsx,.ppt,.pptx,.ics,.txt,.csv',
};

export class WebRuntime implements RuntimeAdapter {
  /**
   * The field of the latest request. A cancelled picker leaves it in the page, and the next
   * request removes it.
   */
  private inputEl?: HTMLInputElement;
  /** Not in the page themselves: what is rendered into them is shown above it. */
  private actionSheetContainer?: Element;
  private confirmContainer?: Element;

  fetch(request: BuiltRequest): Promise<Response> {
    const { url, onUploadProgress } = request;
    const init = WebFileHandle.addToRequest(request);
    // `fetch` does not report upload progress, so such requests take another way. The others pass
    // a function and not a started request, so this line by itself sends nothing.
    if (onUploadProgress) return fetchWithProgress(url.href, init, onUploadProgress);
    return takeEarlyResponse(request, () => fetch(url.href, init));
  }

  requestFile(options: FileRequestOptions, callback: (file: FileHandle) => unknown) {
    this.pickFiles(options, false, ([file]) => callback(file));
  }

  requestFiles(options: FileRequestOptions, callback: (files: FileHandle[]) => unknown) {
    this.pickFiles(options, true, callback);
  }

  /** Browsers open the picker only during a user's click, so nothing may be awaited before it. */
  private pickFiles(
    { type }: FileRequestOptions,
    multiple: boolean,
    callback: (files: FileHandle[]) => unknown,
  ) {
    this.inputEl?.remove();
    const input = document.createElement('input');
    this.inputEl = input;
    input.type = 'file';
    input.hidden = true;
    input.multiple = multiple;
    input.accept = (type && acceptedFiles[type]) || Object.values(acceptedFiles).join(',');
    input.onchange = async () => {
      if (!input.files?.length) return;
      try {
        // Awaited so that a rejected promise also reaches the catch. Nobody waits for this
        // handler, so an error has to be reported here.
        await callback([...input.files].map(file => new WebFileHandle(file, file.name)));
      } catch (error) {
        reportFailure(error);
      }
      // Removes its own field and not `this.inputEl`, which may belong to a newer request by the
      // time the callback is done.
      input.remove();
    };
    input.click();
    document.body.append(input);
  }

  async showActions<T>(options: SheetOptions<T>): Promise<T | null> {
    // Created before the import is awaited, so that two calls in quick succession share one
    // container.
    this.actionSheetContainer ??= document.createElement('div');
    const { showActionSheet } = await import('./sheets');
    return showActionSheet(this.actionSheetContainer, options);
  }

  isShareAvailable() {
    return typeof navigator.share === 'function';
  }

  async share(content: ShareContent) {
    if (!this.isShareAvailable()) throw new Error('Web Share API not available');
    // The promise also rejects when the person closes the share dialog without sharing, so callers
    // must expect that.
    return navigator.share(content);
  }

  async toast(text: string) {
    // Escaped, so that a "<" in the text is not taken for markup.
    getGrowl().show(escapeText(text), { type: GrowlType.Success });
  }

  async alert({ message }: AlertOptions) {
    // Blocks the page until it is closed, so the promise resolves only afterwards. Only the
    // message is shown.
    window.alert(message);
  }

  async confirm(options: ConfirmOptions): Promise<boolean> {
    this.confirmContainer ??= document.createElement('div');
    const { showConfirm } = await import('./sheets');
    // Resolves to false when it is refused, and also when a newer confirmation replaces it.
    return showConfirm(this.confirmContainer, options);
  }

  openTab(): Promise<RuntimeTab> {
    throw new Error('WebRuntime.openTab is not available on Web');
  }

  /**
   * There is nothing to close, as `openTab` never opens a tab here.
   */
  async closeAllTabs() {}

  /**
   * Accepts a listener but drops it: its callback is never called in the browser.
   */
  addListener() {}
}
