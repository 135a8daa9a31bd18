/** A file that the user picked or that the app wrapped for upload, the same on the web and in the native shell. */

/** How the file travels: alone as the request's body, or as one field of a multipart form. */
export type UploadMethod = 'raw' | MultiPartUpload;
export interface MultiPartUpload {
  fieldName: string;
}

export const UploadMethod = {
  raw: (): UploadMethod => 'raw',
  multiPart: (fieldName: string): MultiPartUpload => ({ fieldName }),
};

export interface FileHandle {
  /** Handles are recognised by this string, not by their class, so that separate bundles can share them. */
  readonly type: 'FileHandle';
  uploadMethod: UploadMethod;
  /** In bytes; null when the runtime cannot tell. */
  fileSize(): number | null;
  mimeType(): string;
  fileName(): string | null;
  /** A URL that an image element can show. */
  previewUri(): Promise<string | null>;
  setUploadMethod(method: UploadMethod): void;
  toBlob(): Promise<Blob>;
}

export function isFileHandle(value: unknown): value is FileHandle {
  return typeof value === 'object' && value !== null && (value as FileHandle).type === 'FileHandle';
}
