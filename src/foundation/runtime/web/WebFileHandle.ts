/** The browser's file handle: a blob with a name, also used for files dropped into the page. */
import type { BuiltRequest } from '../../server/rest/RequestBuilder';
import { type FileHandle, isFileHandle, type UploadMethod } from '../FileHandle';
import { RuntimeFormData } from '../RuntimeFormData';

/**
 * Wraps a blob as the app's file handle and turns a built request into options for `fetch`. Form
 * data is copied into the browser's own kind, a handle is sent as the body itself or as a single
 * form field, depending on its upload method, and other bodies pass through unchanged. This type
 * stands in wherever a blob does not know its own.
 */
const unknownType = 'application/octet-stream';

export class WebFileHandle implements FileHandle {
  readonly type = 'FileHandle';
  uploadMethod: UploadMethod = 'raw';

  constructor(
    readonly blob: Blob,
    readonly name?: string | null,
  ) {}

  /**
   * The check for a blob tells this class from other file handles, whose content may not be a
   * Blob.
   */
  static isWebFileHandle(value: unknown): value is WebFileHandle {
    return isFileHandle(value) && (value as WebFileHandle).blob instanceof Blob;
  }

  /** Converts the request to the options of the browser's `fetch`. */
  static addToRequest(request: BuiltRequest): RequestInit {
    const { body, ...rest } = request;
    if (RuntimeFormData.isRuntimeFormData(body)) return { ...rest, body: toBrowserFormData(body) };
    if (!WebFileHandle.isWebFileHandle(body)) return { ...rest, body: body as BodyInit | undefined };

    // No Content-Type is set here: `fetch` writes it itself, with the boundary that separates the
    // parts.
    if (body.uploadMethod !== 'raw') {
      const form = new FormData();
      form.append(body.uploadMethod.fieldName, body.blob);
      return { ...rest, body: form };
    }
    // A copy, so that the headers of the request itself stay as they were.
    const headers = new Headers(request.headers);
    headers.append('Content-Type', body.blob.type || unknownType);
    return { ...rest, headers, body: body.blob };
  }

  fileSize() {
    return this.blob.size;
  }
  mimeType() {
    return this.blob.type;
  }
  fileName() {
    // An empty name counts as none and gives null.
    return this.name || null;
  }
  async previewUri() {
    // Each call makes a new URL, which keeps the blob in memory until it is revoked or the
    // document goes away.
    return URL.createObjectURL(this.blob);
  }
  setUploadMethod(method: UploadMethod) {
    this.uploadMethod = method;
  }
  async toBlob() {
    // If the blob is a File, the copy has the same bytes and type but no file name.
    return new Blob([this.blob], { type: this.blob.type });
  }
}

function toBrowserFormData(formData: RuntimeFormData): FormData {
  const form = new FormData();
  formData.forEach((value, name) => {
    if (WebFileHandle.isWebFileHandle(value)) appendFile(form, name, value);
    else form.append(name, value as string | Blob);
  });
  return form;
}

function appendFile(form: FormData, name: string, file: WebFileHandle) {
  // Wrapping the blob gives it a type but loses the name that a File carries, so the name is
  // passed separately below.
  const blob = file.blob.type ? file.blob : new Blob([file.blob], { type: unknownType });
  const fileName = file.fileName();
  if (fileName) form.append(name, blob, fileName);
  else form.append(name, blob);
}
