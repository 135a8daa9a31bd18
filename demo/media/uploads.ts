/** Reads and stores uploaded files, which are sent as the body or in a form. */
import { nanoid } from 'nanoid';
import sharp from 'sharp';
import type { StoredMedia } from '../../src/foundation/server/records';
import { invalidParameter, missingParameter, named, numbered } from '../http/errors';
import { HERE } from '../http/links';
import type { DemoState } from '../state';

const MB = 1024 * 1024;
/**
 * The largest body in bytes for each kind. The keys also define the type Kind and the values that
 * readMeta accepts from the header, so a new kind starts here.
 */
const LIMITS = { image: 25 * MB, raw: 2048 * MB, video: 4096 * MB };
/** A harmless text that virus scanners detect, for tests. */
const TEST_VIRUS = 'EICAR-STANDARD-ANTIVIRUS-TEST-FILE';

type Kind = keyof typeof LIMITS;
interface Upload {
  name: string;
  type: string;
  body: Buffer;
  kind?: Kind;
}

export async function readUpload(request: Request, field: string): Promise<Upload> {
  const contentType = request.headers.get('Content-Type') ?? '';
  if (contentType.startsWith('multipart/form-data')) {
    const file = (await request.formData()).get(field);
    // A plain text field arrives as a string and not as a Blob, so it counts as missing, just like
    // an absent field.
    if (!(file instanceof Blob)) throw missingParameter(field);
    const body = Buffer.from(await file.arrayBuffer());
    return { ...readMeta(request, file.name), type: file.type || 'application/octet-stream', body };
  }
  const body = Buffer.from(await request.arrayBuffer());
  if (!body.length) throw missingParameter(field);
  // Parameters after the semicolon are dropped, so "text/plain; charset=utf-8" is stored as
  // text/plain. A body sent without a content type is treated as plain bytes.
  return {
    ...readMeta(request, 'file'),
    type: contentType.split(';')[0] || 'application/octet-stream',
    body,
  };
}

function readMeta(request: Request, fallback: string): { name: string; kind?: Kind } {
  const text = request.headers.get('Trovane-Media-Meta');
  if (!text) return { name: fallback };
  try {
    const { type, fileName } = JSON.parse(text) as { type?: string; fileName?: string };
    // Checks own keys only, so that inherited names such as toString do not pass as a kind. With
    // an unknown type the kind stays undefined and storeUpload derives it from the content type.
    const kind = type && Object.hasOwn(LIMITS, type) ? (type as Kind) : undefined;
    // The name arrives percent-encoded. Broken JSON and broken encoding both end in the catch
    // below and are reported as an invalid header.
    return { name: decodeURIComponent(fileName ?? fallback), kind };
  } catch {
    throw invalidParameter('Trovane-Media-Meta');
  }
}

const kindOf = (type: string): Kind =>
  type.startsWith('image/') ? 'image' : type.startsWith('video/') ? 'video' : 'raw';

export async function storeUpload(state: DemoState, upload: Upload): Promise<StoredMedia> {
  const { name, type, body } = upload;
  // The kind from the header wins over the content type. A picture declared as raw is therefore
  // neither measured nor held to the limit for images.
  const kind = upload.kind ?? kindOf(type);
  const limit = LIMITS[kind];
  if (body.length > limit) {
    throw numbered(413, 4130071, 'The file is too large.', { limit, supplied: body.length });
  }
  if (body.includes(TEST_VIRUS)) throw named(422, 'MalwareFoundException', 'The file holds malware.');
  // The checks for size, malware and readability run before anything is written to the state, so a
  // refused upload leaves no file behind.
  const size = kind === 'image' ? await measure(body) : undefined;
  // The demo cannot read videos, so it returns the size of the preview picture.
  const videoSize = kind === 'video' ? { width: 640, height: 360 } : undefined;
  const isDrawing = size?.format === 'svg' || type === 'image/svg+xml';
  const ownEnding = /\.(\w+)$/.exec(name)?.[1]?.toLowerCase();
  // An ending in the file's own name wins over the detected format, except for SVG: Plan.PDF gives
  // pdf, and a file called notes of type text/plain gives plain.
  const ending = isDrawing ? 'svg' : (ownEnding ?? size?.format ?? type.split('/')[1] ?? 'bin');
  // Replaces characters that have a meaning in URLs or paths: a/b?.png becomes a-b-. A name that
  // consists only of an ending becomes empty, and the ID then uses the word file.
  const safeName = name.replace(/\.\w+$/, '').replace(/[/\\?#%;]/g, '-');
  const publicID = `uploads/${nanoid(10)}/${safeName || 'file'}`;
  state.files.set(publicID, { kind, type, body });
  // Encodes each part on its own so that the slashes remain separators. The key in the state keeps
  // the unencoded ID.
  const path = publicID.split('/').map(encodeURIComponent).join('/');
  const url = `${HERE}/media/${kind}/upload/v1/${path}.${ending}`;
  const still = `${HERE}/media/${kind}/upload/v1/${path}.jpg`;
  // The order of the spreads matters: format comes after the measured size, so the ending used in
  // the URL replaces the format that sharp found. Nothing is converted, so t_mp4 points to the
  // uploaded video itself.
  return {
    publicID,
    label: name,
    resourceInfo: { type: kind, url, publicID, ...videoSize, ...size, size: body.length, format: ending },
    ...(kind === 'video' && {
      transformations: {
        t_mp4: { resourceInfo: { type: kind, url, publicID, ...videoSize, format: ending } },
        t_preview: {
          status: 'FINISHED',
          resourceInfo: { type: 'image', url: still, width: 640, height: 360 },
        },
      },
    }),
  };
}

/** Throws an error if the picture cannot be read, so that the upload fails instead of the display. */
export async function measure(body: Buffer): Promise<{ width: number; height: number; format: string }> {
  const { autoOrient, format } = await sharp(body)
    .metadata()
    .catch(() => {
      throw numbered(400, 40003, 'The picture cannot be read.');
    });
  // The width and height are those of the upright picture, so a photo stored sideways as 4000 by
  // 3000 counts as 3000 by 4000.
  return { ...autoOrient, format: format === 'jpeg' ? 'jpg' : (format ?? 'jpg') };
}
