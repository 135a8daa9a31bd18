/** Files that are uploaded in parallel. Checks their sizes, adds up their progress and reports each error. */
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import type { StoredMedia } from '~/foundation/server/records';
import { MediaApi } from '~/foundation/server/rest/MediaApi';
import { toUploadError } from '~/ui/media/upload/upload';
import text from '~/ui/util/text';
import { defaultOnError, defaultOnUploadError } from '~/ui/util/ui/feedback';

export const isImageFile = (file: FileHandle) => file.mimeType().startsWith('image/');

export class UploadBatch {
  /** Called with the uploaded fraction of all bytes, from 0 to 1. */
  onProgress?: (share: number) => void;
  private readonly controller = new AbortController();
  private readonly accepted: FileHandle[];
  private readonly sent = new Map<FileHandle, number>();

  /** Files above the limit are rejected immediately. */
  constructor(
    files: FileHandle[],
    private readonly sizeLimit = text.getMaxFileUploadSize(),
  ) {
    this.accepted = files.filter(file => {
      const limit = this.getLimit(file);
      if ((file.fileSize() ?? 0) <= limit) return true;
      defaultOnError(we.i18n.getMarkup('error.FileUpload.too-big', [text.formatBytes(limit)]));
      return false;
    });
  }

  get firstFile(): FileHandle | undefined {
    return this.accepted[0];
  }

  /** Yields the successful uploads in the order of the files. Ends early if the batch is cancelled. */
  async *run(): AsyncGenerator<StoredMedia> {
    // An aborted request never settles.
    const cancelled = new Promise<undefined>(resolve =>
      this.controller.signal.addEventListener('abort', () => resolve(undefined)),
    );
    const uploads = this.accepted.map(file => Promise.race([this.upload(file), cancelled]));
    for (const upload of uploads) {
      const result = await upload;
      if (result) yield result;
    }
  }

  /** Aborts all running uploads. */
  cancel() {
    this.controller.abort();
  }

  /** The server's limit for pictures applies, whichever button was used. */
  private getLimit(file: FileHandle) {
    return isImageFile(file) ? Math.min(this.sizeLimit, text.getMaxFileUploadSize()) : this.sizeLimit;
  }

  private async upload(file: FileHandle): Promise<StoredMedia | undefined> {
    try {
      const result = await MediaApi.getInstance().upload(file, this.controller.signal, ({ loaded, total }) =>
        this.reportProgress(file, total ? loaded / total : 0),
      );
      const { type, url, width, height } = result?.resourceInfo ?? {};
      if (url && (type !== 'image' || (width && height))) return result;
      defaultOnUploadError({ type: 'unknown-error' }, this.getLimit(file));
    } catch (failure) {
      defaultOnUploadError(toUploadError(failure), this.getLimit(file));
    } finally {
      this.reportProgress(file, 1);
    }
    return undefined;
  }

  private reportProgress(file: FileHandle, share: number) {
    this.sent.set(file, share);
    let total = 0;
    let loaded = 0;
    for (const each of this.accepted) {
      const size = each.fileSize() || 1;
      total += size;
      loaded += size * (this.sent.get(each) ?? 0);
    }
    this.onProgress?.(loaded / total);
  }
}
