/** Uploads to the media store, and access to secured media. */
import { type FileHandle, isFileHandle } from '../../runtime/FileHandle';
import type { RuntimeFormData } from '../../runtime/RuntimeFormData';
import type { MediaToken, StoredMedia } from '../records';
import { post } from './request';
import { sendUsageEvent } from './usage';

type Form = FormData | RuntimeFormData;

/** Takes a form with the file in its field "file", or a picked file as either argument. */
export function uploadMedia(
  form: Form | FileHandle | null | undefined,
  file?: FileHandle | null,
  options: { type?: 'image' | 'video' | 'raw' } = {},
) {
  const body = file ?? form;
  const content = isFileHandle(body) ? body : body?.get('file');
  const [name, mimeType] = describe(content);
  const type = options.type ?? ['image', 'video'].find(kind => mimeType.startsWith(kind)) ?? 'raw';
  const meta = JSON.stringify({ type, fileName: encodeURIComponent(name || type) });
  return post<StoredMedia>('media', body, { headers: { 'Trovane-Media-Meta': meta } });
}

function describe(content: unknown): [name: string | null, mimeType: string] {
  if (isFileHandle(content)) return [content.fileName(), content.mimeType()];
  if (content instanceof Blob) return [content instanceof File ? content.name : null, content.type];
  return [null, ''];
}

/** The token is added as "?token=" to the URLs of secured media. */
export const getSecureMediaToken = () => post<MediaToken>('media/tokens');

/** `context` says what the files are for. */
export const trackFileUpload = (source: 'click' | 'drop', count: number, context: string) =>
  sendUsageEvent('upload file', { source, count, context });
