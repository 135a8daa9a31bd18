/** A photo or video that the user picked in the phone shell. Its bytes are read only on request. */
import { App } from '../../app/App';
import { type FileHandle, isFileHandle, type UploadMethod } from '../FileHandle';
import { type Done, type Failed, type ShellFile, shellModule } from '../shell';

/**
 * Used with newer shells, which give a path to go by. The keys are lower case because `extension`
 * lowers the path's ending first.
 */
const typesByExtension: Record<string, string | undefined> = {
  mov: 'video/quicktime',
  mp2: 'video/mpeg',
  mpeg: 'video/mpeg',
  mp4: 'video/mp4',
  avi: 'video/avi',
  heic: 'image/heic',
  bmp: 'image/bmp',
  tif: 'image/tiff',
  tiff: 'image/tiff',
  gif: 'image/gif',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
};

const olderFileNames: Record<string, string | undefined> = {
  'image/jpeg': 'image.jpg',
  'video/quicktime': 'video.mov',
  'video/mp4': 'video.mp4',
};

/** The app does not accept files with this extension. */
export class UnsupportedFileError extends Error {}

/** Newer shells have a gallery picker of their own and return the file's path. */
export const isNewerShell = () => !!globalThis.nativeBridgeOne?.files?.readFromDirectory;

/**
 * Turns the shell's two callbacks into a promise. An exception from `shellModule` inside the
 * executor rejects it, too.
 */
export const readBase64 = (file: ShellFile) =>
  new Promise<string>((done, failed) => shellModule('files').readBase64(file, done, failed));

export class NativeFileHandle implements FileHandle {
  readonly type = 'FileHandle';
  uploadMethod: UploadMethod = 'raw';

  constructor(readonly nativeFile: ShellFile) {}

  static isNativeFileHandle(value: unknown): value is NativeFileHandle {
    return isFileHandle(value) && !!(value as NativeFileHandle).nativeFile;
  }

  fileSize() {
    return null;
  }

  /**
   * Throws in newer shells if the extension is not in the table, and so do `fileName` and
   * `toBlob`, which start by calling this.
   */
  mimeType(): string {
    if (isNewerShell()) {
      const type = typesByExtension[this.extension];
      if (!type) throw new UnsupportedFileError(`${this.nativeFile.resourcePath} extension not supported`);
      return type;
    }
    const { type = '', uri } = this.nativeFile;
    if (type === 'image') return 'image/jpeg';
    // Without a `uri`, or with any other ending, a video counts as MP4. The comparison is
    // case-sensitive.
    if (type === 'video') return uri?.endsWith('?ext=MOV') ? 'video/quicktime' : 'video/mp4';
    return type;
  }

  fileName(): string | null {
    const type = this.mimeType();
    if (!isNewerShell()) return olderFileNames[type] ?? null;
    // The name is made up from the type: `/a.b/c.mov` becomes `video.mov`.
    return `${type.split('/')[0]}.${this.extension}`;
  }

  previewUri(): Promise<string | null> {
    return this.getURL().catch(() => null);
  }

  setUploadMethod(method: UploadMethod) {
    this.uploadMethod = method;
  }

  async toBlob(): Promise<Blob> {
    // Comes before any reading, so an unsupported file fails without its bytes being loaded.
    const type = this.mimeType();
    if (App.isIOS) {
      const bytes = atob(await readBase64(this.nativeFile));
      // `atob` gives one character per byte. Passing that string to `Blob` directly would encode
      // it as UTF-8 and change every byte above 127.
      return new Blob([Uint8Array.from(bytes, character => character.charCodeAt(0))], { type });
    }
    const response = await fetch(await this.getURL());
    // Wrapped again so that the blob has the type found above instead of the one in the response.
    return new Blob([await response.blob()], { type });
  }

  /**
   * Takes what follows the last dot. A path without a dot is returned whole, and a missing path
   * gives an empty string.
   */
  private get extension() {
    return (this.nativeFile.resourcePath ?? '').split('.').pop()?.toLowerCase() ?? '';
  }

  private async getURL(): Promise<string> {
    if (!isNewerShell()) return this.nativeFile.uri ?? '';
    return new Promise((done: Done<string>, failed: Failed) =>
      shellModule('files').getScriptURL(this.nativeFile, done, failed),
    );
  }
}
