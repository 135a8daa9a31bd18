/** The dialog to upload, sort, title and remove the images of a gallery. */
import { domUtil } from '~/foundation/app/domUtil';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import type { StoredMedia } from '~/foundation/server/records';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { watchUnsavedInput } from '~/ui/widgets/dialog/unsavedInput';
import type { RichTextField } from '../../RichTextField';
import { renderUploadProgress } from '../../uploads/renderUploadProgress';
import { isImageFile, type UploadBatch } from '../../uploads/UploadBatch';
import type { UploadSource } from '../../uploads/Uploads';
import { GalleryDropZone } from './GalleryDropZone';
import { GalleryTable } from './GalleryTable';
import { GalleryTypeSwitch } from './GalleryTypeSwitch';
import { type GalleryEntry, type GalleryType, toGalleryEntry } from './galleryMarkup';
import './galleryDialog.css';

/**
 * Lets the user assemble a gallery in a modal and hands the result to the caller when it closes.
 * The current gallery is replaced, never mutated, by update, which then renders the content again.
 * Uploads run as batches beside this: their results are appended through update, and running
 * batches block OK. Every way of closing ends in finish, which reports to the caller once.
 */
interface Gallery {
  entries: GalleryEntry[];
  type: GalleryType;
}

interface GalleryDialogOptions extends Gallery {
  field: RichTextField;
  canChooseType: boolean;
  /** Called without a result if the dialog was cancelled. */
  onClose: (result?: Gallery) => void;
}

const refuseType = () => defaultOnError(we.i18n.get('error.FileUpload.wrong-type'));

export class GalleryDialog {
  private gallery: Gallery;
  private isChanged = false;
  private isOpen = true;
  /**
   * The uploads in progress. While there are any, OK does nothing and the dialog counts as having
   * unsaved input.
   */
  private readonly batches = new Set<UploadBatch>();
  private readonly content = domUtil.createEl('div');
  private readonly dialog: Dialog;
  private readonly unwatch = watchUnsavedInput(() => this.hasInput);

  constructor(private readonly options: GalleryDialogOptions) {
    this.gallery = { entries: options.entries, type: options.type };
    // Comes before the dialog exists, so render must not use this.dialog while it runs; its
    // callbacks may, because they are called later.
    this.render();
    this.dialog = new Dialog(
      {
        type: 'confirm',
        cssClass: 'add-gallery wide',
        headline: we.i18n.get('editor.field.rich-text.plugin.image-gallery.add'),
        content: this.content,
        cancelButtonText: we.i18n.get('editor.field.rich-text.plugin.image-gallery.cancel'),
        okButtonText: we.i18n.get('editor.field.rich-text.plugin.image-gallery.ok'),
        autoHide: false,
        nativeUI: false,
        onHide: () => unmount(this.content),
      },
      () => this.batches.size || this.finish(this.gallery),
      event => this.onCancel(event),
    );
    // If a file is dropped outside the drop zone, the browser would open it instead of the app.
    for (const name of ['dragover', 'drop'])
      this.dialog.widget.addEventListener(name, event => event.preventDefault());
  }

  /**
   * An arrow function, because it is passed on as a bare callback and would otherwise lose its
   * this.
   */
  close = () => this.finish();

  private get hasInput() {
    return this.isChanged || !!this.batches.size;
  }

  private finish(result?: Gallery) {
    if (!this.isOpen) return;
    // Set before anything else, so that a callback from cancelling or hiding cannot finish a
    // second time or add entries through update.
    this.isOpen = false;
    this.unwatch();
    for (const batch of this.batches) batch.cancel();
    this.dialog.hide();
    this.options.onClose(result);
  }

  /** Escape and Back may be accidental, so they ask before discarding changes; the Cancel button does not. */
  private onCancel(event?: Event) {
    // An event stands for the Cancel button, which closes at once. Without an event, the question
    // appears only if there is input to lose.
    if (event || !this.hasInput) return this.close();
    // On OK, closing waits for a microtask, so the handler of this second dialog has returned
    // before the gallery dialog is finished.
    new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get('editor.field.rich-text.plugin.image-gallery.discard.title'),
        content: we.i18n.get('editor.field.rich-text.plugin.image-gallery.discard.warning'),
        okButtonText: we.i18n.get('editor.field.rich-text.plugin.image-gallery.discard.ok'),
        okButtonClass: 'negative',
        autoHide: true,
      },
      () => queueMicrotask(this.close),
    );
  }

  private update(change: Partial<Gallery>) {
    // An upload may still deliver a result after the dialog was closed.
    if (!this.isOpen) return;
    this.gallery = { ...this.gallery, ...change };
    this.isChanged = true;
    this.render();
    this.recalcPos();
  }

  /**
   * Waits for the next frame, so that the position is calculated after the content has been
   * updated.
   */
  private recalcPos = () => requestAnimationFrame(() => this.dialog.recalcPos());

  private render() {
    // These values are for display. The callbacks below read this.gallery when they are called, so
    // a title edited during an upload does not overwrite an image added in the meantime.
    const { entries, type } = this.gallery;
    mount(
      this.content,
      <AppProviders>
        {this.options.canChooseType && (
          <GalleryTypeSwitch
            type={type}
            startsOpen={!this.options.entries.length}
            onChange={chosen => this.update({ type: chosen })}
            onToggle={this.recalcPos}
          />
        )}
        <GalleryDropZone
          onPick={files => void this.upload(files, 'click')}
          onDropFiles={files => void this.upload(this.options.field.convertFileHandles(files), 'drop')}
        />
        <div className="gallery-uploads" />
        <GalleryTable
          entries={entries}
          onChange={change => this.update({ entries: change(this.gallery.entries) })}
        />
      </AppProviders>,
    );
  }

  private async upload(files: FileHandle[], source: UploadSource) {
    if (!this.isOpen) return;
    we.api.trackFileUpload(source, files.length, 'editor-content-gallery-image');
    // Other files are refused without stopping the rest: of five files with two PDFs, three are
    // uploaded and one error is shown.
    const images = files.filter(isImageFile);
    if (images.length < files.length) refuseType();
    // Stays undefined if no batch starts, in which case there is no progress to hide.
    let hideProgress: (() => void) | undefined;
    await this.options.field.uploadFiles(images, {
      forGallery: true,
      onStart: batch => {
        hideProgress = this.showProgress(batch);
      },
      onResult: result => this.afterGalleryUpload(result),
    });
    hideProgress?.();
  }

  private afterGalleryUpload(result: StoredMedia) {
    // The type reported for the stored file decides, even though the file passed the check before
    // the upload.
    if (result.resourceInfo.type !== 'image') refuseType();
    else this.update({ entries: [...this.gallery.entries, toGalleryEntry(result)] });
  }

  /** Disables OK until the returned function is called. */
  private showProgress(batch: UploadBatch): () => void {
    const okButton = this.dialog.widget.querySelector<HTMLElement>('.ok-button');
    const parent = this.content.querySelector('.gallery-uploads') ?? this.content;
    const progress = renderUploadProgress(batch, parent);
    this.batches.add(batch);
    setBtnLoading(okButton, true, we.i18n.get('editor.field.rich-text.plugin.image.uploading'));
    return () => {
      progress.remove();
      this.batches.delete(batch);
      // Batches can overlap. With two running, the first to end leaves one in the set and OK stays
      // busy; the second enables it.
      if (!this.batches.size) setBtnLoading(okButton, false);
    };
  }
}
