/** Finds the files of the media server: pictures, videos and documents of the initial data, and uploaded files. */
import { readFile } from 'node:fs/promises';
import { DOCUMENTS } from '../data/documents';
import type { DemoState } from '../state';
import { makePdf, makeSound } from './documents';
import type { PhotoName } from './pictures';
import { renderFace, renderPhoto } from './render';
import { isVideo, VIDEOS } from './videos';

export interface StoredFile {
  kind: 'image' | 'video' | 'raw';
  type: string; // media type
  body: Buffer;
  /** The preview picture of a video. */
  still?: PhotoName;
}

const MADE = new Map<string, Promise<StoredFile>>();

/** Expects the public id without the extension, which may be that of another format. */
export function findFile(state: DemoState, publicId: string): Promise<StoredFile> | undefined {
  const uploaded = state.files.get(publicId);
  if (uploaded) return Promise.resolve(uploaded);
  const known = MADE.get(publicId) ?? make(publicId);
  if (known) MADE.set(publicId, known);
  return known;
}

function make(publicId: string): Promise<StoredFile> | undefined {
  const [folder, name = ''] = publicId.split('/');
  if (folder === 'photos') return picture(renderPhoto(name), 'image/jpeg');
  if (folder === 'faces' && /^(long|short)-[a-z.-]+$/.test(name))
    return picture(renderFace(name), 'image/png');
  if (folder === 'videos' && isVideo(name)) {
    return readFile(new URL(`./assets/${name}.webm`, import.meta.url)).then(body => ({
      kind: 'video',
      type: 'video/webm',
      body,
      still: VIDEOS[name],
    }));
  }
  const document = folder === 'files' && Object.hasOwn(DOCUMENTS, name) ? DOCUMENTS[name] : undefined;
  if (!document) return undefined;
  return Promise.resolve(
    'notes' in document
      ? { kind: 'video', type: 'audio/wav', body: makeSound(document.notes) }
      : { kind: 'raw', type: 'application/pdf', body: makePdf(document.lines) },
  );
}

const picture = (drawing: Promise<Buffer> | undefined, type: string) =>
  drawing?.then((body): StoredFile => ({ kind: 'image', type, body }));
