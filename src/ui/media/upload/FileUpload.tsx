/**
 * The upload field of the older screens: an area to drop a file on or to click for choosing one, the uploaded picture,
 * and a button to remove it.
 */
import type { Markup } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import type { UploadProgress } from '~/foundation/server/rest/uploadInChunks';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '../../BaseProviders';
import { cssUrl } from '../../util/inertHtml';
import text from '../../util/text';
import { defaultOnError, defaultOnUploadError } from '../../util/ui/feedback';
import { ProgressBar } from '../../widgets/controls/ProgressBar';
import { Dialog } from '../../widgets/dialog/Dialog';
import { Spinner } from '../../widgets/spinner/Spinner';
import { isSafePicture, isSafePictureFile } from '../../written/pictures';
import {
  type CompleteOptions,
  completeOptions,
  type FileUploadOptions,
  getFileType,
  type UploadResult,
  type UploadValue,
} from './options';
import { type FileUploadElements, renderFileUpload } from './renderFileUpload';
import { chooseUpload, isHostedUpload, toUploadError, type Upload } from './upload';

export type { FileUploadOptions, UploadValue } from './options';

/**
 * Lets one upload at a time hold a field that takes a clicked or dropped file, and keeps the
 * resulting value with its preview. A click or drop leads to uploadFile, which closes the field,
 * checks the file, sends it through uploadFunction and gives the result to _handleResult;
 * _afterUpload then opens the field again. The disabled attribute of elements.input is the lock,
 * abortController links cancelling to the running upload, and _lastResult is the value that owners
 * read. The options object stays shared with the owner, so a changed uploadType applies to the
 * next upload.
 */
type Source = 'click' | 'drop';

export class FileUpload {
  readonly options: CompleteOptions;
  readonly elements: FileUploadElements;
  /** Replaced when the user cancels an upload. */
  abortController = new AbortController();
  /**
   * Settled once in the constructor, because the progress area is only rendered when this is true.
   */
  readonly showProgressbar: boolean;
  readonly uploadFunction: Upload;
  /**
   * Undefined until a value is set or uploaded, null after a removal.
   */
  _lastResult: UploadValue;
  /**
   * Collects the upload types used so far, since the owner may change the option between uploads;
   * cancelCalls goes through them.
   */
  readonly _callTypes = new Set<string>();
  private spinner?: Spinner;

  constructor(options: FileUploadOptions = {}) {
    this.options = completeOptions(options);
    this.showProgressbar = isHostedUpload(this.options) || !!this.options.showProgress;
    const onProgress = this.showProgressbar ? this.showProgress : undefined;
    // Reads the signal at each call. Binding it once would leave later uploads with an aborted
    // signal after the first cancel.
    this.uploadFunction = file => chooseUpload(this.options, this.abortController.signal, onProgress)(file);
    this.elements = renderFileUpload(this.options, this.showProgressbar);
    this.init();
  }

  init() {
    const { input, removeBtn, cancelBtn } = this.elements;
    input.addEventListener('dragover', event => {
      // Without this, the browser does not permit a drop on the element.
      event.preventDefault();
      if (event.dataTransfer) event.dataTransfer.dropEffect = 'copy';
    });
    input.addEventListener('dragleave', this.dropFile);
    input.addEventListener('drop', this.dropFile);
    input.addEventListener('click', this.requestFile);
    removeBtn.addEventListener('click', this.onRemoveFile);
    cancelBtn?.addEventListener('click', this.cancelUpload);
    // The page-wide key listener is off on phones, but those can have a keyboard too.
    for (const control of [input, removeBtn])
      control.addEventListener('keydown', event => {
        // The controls are div elements, which browsers do not activate by key, so the key press
        // is turned into a click that reaches the listeners above.
        if (!Accessibility.isTriggerEvent(event)) return;
        event.preventDefault();
        control.click();
      });
    if (this.options.previewSrc) this.updatePreview(this.options.previewSrc);
    return this;
  }

  /** Whether the field is disabled, or busy with another file. */
  private get isClosed() {
    // On a div this attribute blocks nothing by itself, so the methods that start an upload have
    // to ask here.
    return this.elements.input.hasAttribute('disabled');
  }

  requestFile = () => {
    if (this.isClosed) return;
    // With "*", the type is undefined and the request names no kind of file.
    const type = getFileType(this.options.accepts);
    getRuntimeAdapter().requestFile({ type }, file => this.uploadFile(file, 'click'));
  };

  dropFile = (event: DragEvent) => {
    event.stopPropagation();
    event.preventDefault();
    const file = event.dataTransfer?.files[0];
    // Dragged text or links do not list "Files" among their types and are ignored. Of several
    // files, only the first is taken.
    if (file && event.dataTransfer?.types.includes('Files'))
      void this.uploadFile(new WebFileHandle(file, file.name), 'drop');
  };

  async uploadFile(file: FileHandle, source: Source) {
    // Checked again, because the chooser answers later, when a dropped file may already hold the
    // field.
    if (this.isClosed) return;
    // Closes the field before the check, so that a refused file also gets its matching
    // _afterUpload and the owner's two callbacks stay paired.
    this._beforeUpload();
    this._callTypes.add(this.options.uploadType);
    const refusal = this.getRefusal(file);
    if (refusal) {
      defaultOnError(refusal);
      return this._afterUpload();
    }
    we.api.trackFileUpload(source, 1, this.options.id ?? '');
    // The native shell cannot abort an upload, so a cancelled one may still finish.
    const { signal } = this.abortController;
    try {
      // A failure becomes an undefined result, which skips _handleResult. After a cancel the
      // rejection is expected and stays silent.
      const result = await this.uploadFunction(file).catch(error => {
        if (!signal.aborted) defaultOnUploadError(toUploadError(error), this.options.allowedFileSize);
      });
      if (result && !signal.aborted) this._handleResult(result);
    } finally {
      // The signal was taken before the wait, so it stays aborted even though cancelUpload has
      // replaced the controller. A cancelled upload must not reopen the field here: cancelUpload
      // has done so, and a newer upload may hold it by now.
      if (!signal.aborted) this._afterUpload();
    }
  }

  /** The field keeps its previous file. */
  private readonly cancelUpload = () => {
    // Abort comes before the replacement, as it must reach the running upload's controller. An
    // aborted controller cannot be reset, hence the new one.
    this.abortController.abort();
    this.abortController = new AbortController();
    this._afterUpload();
    this.elements.input.focus();
  };

  /** Returns why the file cannot be uploaded. On some devices, size and type are unknown beforehand. */
  private getRefusal(file: FileHandle): Markup | undefined {
    const { accepts, safePicturesOnly, checkFileSize, allowedFileSize } = this.options;
    // An unknown size counts as 0 and passes, as does a file of exactly the allowed size.
    if (checkFileSize !== false && (file.fileSize() ?? 0) > allowedFileSize)
      return we.i18n.getMarkup('error.FileUpload.too-big', text.formatBytes(allowedFileSize));
    const wrongType = we.i18n.get('error.FileUpload.wrong-type');
    if (safePicturesOnly && !isSafePictureFile(file)) return wrongType;
    let type: string;
    try {
      // Keeps the part before the slash: "image/png" gives "image".
      type = file.mimeType()?.split('/')[0];
    } catch {
      // The phone shell throws for types that the app does not accept.
      return wrongType;
    }
    return accepts !== '*' && type && !accepts.includes(type) ? wrongType : undefined;
  }

  _beforeUpload() {
    const { container, input, placeholder } = this.elements;
    input.setAttribute('disabled', '');
    container.classList.add('disabled');
    placeholder.style.opacity = '0.2';
    // Draws an empty bar at once. The total of 100 is a placeholder; it only has to differ from 0,
    // or showProgress would add its spinner.
    if (this.showProgressbar) this.showProgress({ total: 100, loaded: 0 });
    else this.spinner = new Spinner({ parent: container }, { color: 'black' });
    this.options.onBeforeUpload?.();
  }

  _afterUpload() {
    const { container, input, placeholder } = this.elements;
    // Removing a wrapper that is already detached does nothing, so the old spinner can stay in the
    // field.
    this.spinner?.wrapper.remove();
    this.removeProgress();
    input.removeAttribute('disabled');
    container.classList.remove('disabled');
    placeholder.style.opacity = '';
    this.options.onAfterUpload?.();
  }

  /**
   * An arrow function, because the upload services receive it as a bare callback.
   */
  private readonly showProgress = ({ total, loaded }: UploadProgress) => {
    const area = this.elements.videoUploadProgress;
    if (!area) return;
    mount(
      area,
      <BaseProviders>
        <ProgressBar max={total} value={loaded} />
      </BaseProviders>,
    );
    // The platform still has to process the video.
    if (loaded === total) new Spinner({ parent: area }, { color: 'black' });
  };

  private removeProgress() {
    const area = this.elements.videoUploadProgress;
    if (!area) return;
    unmount(area);
    // The spinner that showProgress adds at the end is not part of the mounted tree, so the area
    // is emptied as well.
    area.replaceChildren();
  }

  _handleResult(result: UploadResult) {
    const { returnFullResult, showPreview, autoUpdatePreview, onUploadDone } = this.options;
    this.removeProgress();
    // Stored before onUploadDone runs, so that the callback can already use getValue.
    this._lastResult = returnFullResult ? result : this.getURL(result);
    if (showPreview !== false && autoUpdatePreview !== false)
      this.updatePreview(this.getURL(this._lastResult));
    onUploadDone?.(this._lastResult);
  }

  /**
   * A string is its own URL. For a result, the path is built from the option: "original" reads
   * original.url.
   */
  private getURL(value: UploadValue): string | undefined {
    if (typeof value === 'string') return value;
    return undefsafe(value, `${this.options.resultProperty}.url`) as string | undefined;
  }

  /**
   * A missing or empty address clears the preview. With safePicturesOnly, an address that
   * isSafePicture rejects is not displayed, but the container still gets has-file, since the field
   * does have a value.
   */
  updatePreview(address?: string | null) {
    const { container, preview } = this.elements;
    container.classList.toggle('has-file', !!address);
    const shown = address && (!this.options.safePicturesOnly || isSafePicture(address)) ? address : '';
    if (preview instanceof HTMLImageElement) preview.src = shown;
    else if (preview) preview.style.backgroundImage = shown ? cssUrl(shown) : 'none';
  }

  onRemoveFile = () => {
    const { options } = this;
    const remove = () => {
      this.updatePreview();
      this._lastResult = null;
      options.onRemoveFile?.();
    };
    // Only an explicit true asks first; otherwise the file is removed at once.
    if (options.confirmRemoval !== true) return remove();
    const dialog: Dialog = new Dialog(
      {
        type: 'confirm',
        headline: options.confirmationTitle,
        content: options.confirmationContent,
        okButtonText: we.i18n.get('FileUpload.remove.ok'),
        okButtonClass: 'negative',
        cancelButtonText: we.i18n.get('FileUpload.remove.cancel'),
        autoHide: false,
      },
      () => {
        remove();
        dialog.hide();
      },
      () => dialog.hide(),
    );
  };

  getValue() {
    return this._lastResult;
  }

  /**
   * Replaces value and preview together, without calling onUploadDone.
   */
  setValue(value?: UploadValue) {
    this._lastResult = value;
    this.updatePreview(this.getURL(value));
  }

  /** Aborts the calls that the owner has stored here as `_apiCall_<upload type>`. */
  cancelCalls() {
    const calls = this as unknown as Record<string, object | null | undefined>;
    for (const type of this._callTypes) {
      const name = `_apiCall_${type}`;
      // For the type "simple" this is _apiCall_simple. What abortCall returns takes the place of
      // the stored call.
      if (calls[name]) calls[name] = we.api.abortCall(calls[name]);
    }
  }

  /** A running upload is aborted without a message. */
  dispose() {
    this.cancelCalls();
    this.abortController.abort();
    // Needed here because the aborted upload skips _afterUpload, which would otherwise clear the
    // progress.
    this.removeProgress();
    this.options.onDispose?.();
  }
}

declare global {
  interface WeUiWidget {
    FileUpload?: typeof FileUpload;
  }
}
export default FileUpload;
zura.deploy('we.ui.widget.FileUpload', () => FileUpload);
