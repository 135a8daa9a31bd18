/**
 * The uploads of a rich-text field. A single image is inserted as an image, several as a gallery, and other files as
 * attachments. In update posts all of them are added to the media box. The form is blocked while a batch is running.
 */
import type { Editor } from 'hugerte';
import { domUtil } from '~/foundation/app/domUtil';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import type { StoredMedia } from '~/foundation/server/records';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { preloadImg } from '~/ui/util/ui/images/load';
import { isSafePicture, isSafePictureFile } from '~/ui/written/pictures';
import { EditorContentType } from '../../EditorContentType';
import { keepScrollPosition } from '../../util/richText';
import { editContent } from '../editContent';
import { renderAttachment, toAttachment } from '../plugins/attachment/attachmentMarkup';
import {
  appendToGallery,
  GALLERY_SELECTOR,
  type GalleryEntry,
  renderGallery,
  toGalleryEntry,
} from '../plugins/gallery/galleryMarkup';
import { renderImage } from '../plugins/image/renderImage';
import type { RichTextField } from '../RichTextField';
import { hidePlaceholders } from './hidePlaceholders';
import { Placeholder } from './Placeholder';
import placeholderStyles from './placeholder.css?inline';
import { prerenderImage } from './prerenderImage';
import { renderUploadProgress } from './renderUploadProgress';
import { UploadBatch } from './UploadBatch';
import progressStyles from './uploadProgress.css?inline';
import { watchFiles } from './watchFiles';

/**
 * Passed on to the usage tracking only; it does not change how the files are handled.
 */
export type UploadSource = 'click' | 'drop';

export interface UploadOptions {
  /**
   * If omitted, the batch applies its own default. Pictures stay below the server's general limit
   * even if this value is higher.
   */
  sizeLimit?: number;
  /** Generates the image sizes needed for a gallery. */
  forGallery?: boolean;
  /** Called if at least one file was accepted. The batch reports its progress and can be cancelled. */
  onStart?: (batch: UploadBatch) => void;
  /**
   * Called once per successful upload, in the order of the files, and no longer after disposal.
   */
  onResult: (result: StoredMedia) => void;
}

/** Where the results of a batch are inserted. */
interface Destination {
  /**
   * Called as soon as the result's turn comes, so attachments are in place before the pictures of
   * the same batch.
   */
  addAttachment(attachment: HTMLElement): void;
  /**
   * Called at most once per batch, after the last attachment, and never with an empty list.
   */
  addImages(images: GalleryEntry[]): void;
  /**
   * Called once when the batch ends, also if it was cancelled, failed or had no result.
   */
  end(): void;
}

const MAX_PRELOAD_TIME = 3000;

/** Waits for the picture, so that it can replace its preview without flickering. */
const preload = (url: string) =>
  new Promise(resolve => {
    preloadImg(url, resolve);
    // Whichever comes first settles the promise; the later call has no effect. A slow picture
    // therefore delays its insertion by three seconds at most.
    setTimeout(resolve, MAX_PRELOAD_TIME);
  });

function inParagraph(element: HTMLElement) {
  const paragraph = domUtil.createEl('p');
  paragraph.append(element);
  return paragraph;
}

export class Uploads {
  /**
   * The batches that are still running, so that disposal can cancel them.
   */
  private readonly batches = new Set<UploadBatch>();
  private isDisposed = false;

  constructor(private readonly field: RichTextField) {}

  attach(editor: Editor) {
    editor.on('image-upload', () =>
      getRuntimeAdapter().requestFiles({ type: 'image' }, files => {
        const pictures = this.isUpdate ? files.filter(isSafePictureFile) : files;
        // Shown once, however many files were dropped from the selection. The remaining ones are
        // still uploaded.
        if (pictures.length < files.length) defaultOnError(we.i18n.get('error.FileUpload.wrong-type'));
        return this.uploadFilesWithPlaceholder(pictures, 'click');
      }),
    );
    // Comments keep the image button, but get no placeholder styles and no file watching.
    if (this.field.options.contentMode === EditorContentType.Comment) return;
    editor.contentStyles.push(progressStyles, placeholderStyles);
    hidePlaceholders(editor);
    watchFiles(editor, this.field.container, files => void this.uploadFilesWithPlaceholder(files, 'drop'));
  }

  async uploadFilesWithPlaceholder(files: FileHandle[], source: UploadSource, sizeLimit?: number) {
    const editor = this.field._editor;
    if (!editor || !files.length) return;
    we.api.trackFileUpload(source, files.length, 'editor-content-attachment');
    const batch = new UploadBatch(files, sizeLimit);
    // If every file was too large, stop before a placeholder is created or the form is blocked.
    if (!batch.firstFile) return;

    // The order matters, and a later destination is not even created if an earlier one applies,
    // because creating one already changes the display: it shows progress or puts a placeholder
    // into the text.
    const destination = this.inMediaBox(batch) ?? this.inGallery(batch, editor) ?? this.inText(batch, editor);
    const { contentMode } = this.field.options;
    await this.whileBlocked(batch, async () => {
      try {
        const images: GalleryEntry[] = [];
        // Attachments are inserted at once, but pictures are collected, because their number
        // decides between an image and a gallery. With two pictures and a PDF, the PDF is inserted
        // during the loop and one gallery with both pictures after it.
        for await (const result of this.getResults(batch)) {
          const { type, url } = result.resourceInfo;
          // In update posts, a picture whose address fails the check is added as an attachment
          // instead.
          const isPicture = type === 'image' && (!this.isUpdate || isSafePicture(url));
          if (isPicture) images.push(toGalleryEntry(result));
          else destination.addAttachment(renderAttachment(toAttachment(result)));
        }
        if (images.length === 1) await preload(images[0].src);
        // Checked again here because the field may have been disposed of during the preload.
        if (!images.length || this.isDisposed) return;
        destination.addImages(images);
        for (const { src } of images) prerenderImage(src, contentMode);
      } finally {
        destination.end();
      }
    });
  }

  async uploadFiles(files: FileHandle[], { sizeLimit, forGallery, onStart, onResult }: UploadOptions) {
    const batch = new UploadBatch(files, sizeLimit);
    if (!batch.firstFile) return;
    // Runs before the first request starts, so the caller can set the progress callback in time.
    onStart?.(batch);
    const { contentMode } = this.field.options;
    await this.whileBlocked(batch, async () => {
      for await (const result of this.getResults(batch)) {
        onResult(result);
        if (result.resourceInfo.type === 'image')
          prerenderImage(result.resourceInfo.url, contentMode, forGallery);
      }
    });
  }

  dispose() {
    // Set before cancelling, so that results still arriving are discarded and ending batches no
    // longer notify the field.
    this.isDisposed = true;
    for (const batch of this.batches) batch.cancel();
  }

  private get isUpdate() {
    return this.field.options.contentMode === EditorContentType.UpdatePost;
  }

  private async *getResults(batch: UploadBatch) {
    // Skips results after disposal instead of leaving the loop, so the batch still runs to its
    // end.
    for await (const result of batch.run()) if (!this.isDisposed) yield result;
  }

  /** Each batch blocks the form separately, so that the end of one does not release it while another is running. */
  private async whileBlocked(batch: UploadBatch, work: () => Promise<void>) {
    const { field } = this;
    this.batches.add(batch);
    field.block();
    field.onBlockStateChange();
    try {
      await work();
    } finally {
      // Reached on errors too, which then pass on to the caller. The block is released even after
      // disposal; just the notification is left out.
      this.batches.delete(batch);
      field.unblock();
      if (!this.isDisposed) field.onBlockStateChange();
    }
  }

  private inMediaBox(batch: UploadBatch): Destination | undefined {
    const { mediaBox } = this.field;
    if (!mediaBox) return undefined;
    return {
      addAttachment: attachment => mediaBox.add(attachment),
      addImages: images => mediaBox.add(...images.map(renderImage)),
      end: mediaBox.showProgress(batch),
    };
  }

  private inGallery(batch: UploadBatch, editor: Editor): Destination | undefined {
    const { field } = this;
    const gallery = editor.selection.getNode().closest<HTMLElement>(GALLERY_SELECTOR);
    // The editor's off-screen copy of a selected element is not the gallery in the text, so the
    // upload is treated as one into the text.
    if (!gallery || gallery.closest('.mce-offscreen-selection')) return undefined;
    const progress = renderUploadProgress(batch, gallery);
    // The gallery may have been deleted or recreated by undo before the upload ends.
    const place = (inPlace: () => void, render: () => HTMLElement) => {
      keepScrollPosition(editor);
      // Decided at each insertion, not at the start: if the gallery disappears halfway, later
      // results go in at the selection, and pictures form a new gallery.
      editContent(field, () => (gallery.isConnected ? inPlace() : field.insertHTML(render(), true)));
    };
    return {
      addAttachment(attachment) {
        const paragraph = inParagraph(attachment);
        place(
          () => gallery.after(paragraph),
          () => paragraph,
        );
      },
      addImages: images =>
        place(
          () => appendToGallery(gallery, images),
          () => renderGallery(images),
        ),
      end: () => progress.remove(),
    };
  }

  private inText(batch: UploadBatch, editor: Editor): Destination {
    const placeholder = new Placeholder(this.field, editor);
    // Needs the placeholder's element, so the placeholder has to be created first.
    renderUploadProgress(batch, placeholder.element);
    // Not awaited, so the upload does not wait for the preview. Only the first accepted file is
    // previewed, and only if it is an image.
    if (batch.firstFile) void placeholder.showPreview(batch.firstFile);
    return {
      addAttachment: attachment => placeholder.insert(inParagraph(attachment)),
      addImages: images =>
        placeholder.insert(images.length > 1 ? renderGallery(images) : inParagraph(renderImage(images[0]))),
      end: () => placeholder.remove(),
    };
  }
}
