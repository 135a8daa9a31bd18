/**
 * Serves pictures, videos and files. Their URLs have the form
 * <account>/<kind>/upload/[transformations/]v<digits>/[sec_<text>/]<public id>.<ending>.
 */
import { notFound } from '../http/errors';
import { present } from '../present';
import type { DemoState } from '../state';
import { findFile, type StoredFile } from './files';
import { transform } from './transform';

/**
 * For `/media/image/upload/c_fill,w_200,h_200/v1/photos/alps.jpg` the groups are `image`,
 * `c_fill,w_200,h_200/`, `photos/alps` and `jpg`. The steps keep their final slash.
 */
const ADDRESS = /^\/[^/]+\/(image|video|raw)\/upload\/((?:[^/]+\/)*?)v\d+\/(?:sec_[^/]+\/)?(.+)\.(\w+)$/;
const PICTURE_ENDINGS = ['jpg', 'jpeg', 'png', 'webp', 'gif'];
const SHOWN_IN_PLACE = /^(image\/(?!svg)|video\/|audio\/|application\/pdf$)/;
const KEPT = 800;

/** The cache of transformed pictures. If it is full, the oldest is removed. */
const rendered = new Map<string, Promise<Buffer>>();

export const isMediaPath = (path: string) => ADDRESS.test(path);

export async function serveMedia(state: DemoState, request: Request): Promise<Response> {
  const { pathname } = new URL(request.url);
  const [, , steps = '', publicId = '', ending = ''] = ADDRESS.exec(pathname) ?? [];
  const id = decodeURIComponent(publicId);
  const stored = await findFile(state, id);
  if (!stored) throw notFound('file');
  const wantsPicture = PICTURE_ENDINGS.includes(ending.toLowerCase());
  // Raw files ignore the ending. A video or an SVG is delivered unchanged unless the ending asks
  // for a picture, so the same id gives the video with `.webm` and its still with `.jpg`.
  if (
    stored.kind === 'raw' ||
    ((stored.kind === 'video' || stored.type === 'image/svg+xml') && !wantsPicture)
  ) {
    return deliver(stored, request);
  }
  // Sounds are stored as videos without a still, so they get the picture `plane`.
  const source =
    stored.kind === 'video' ? await findFile(state, `photos/${stored.still ?? 'plane'}`) : stored;
  const segments = steps.split('/').filter(Boolean);
  const body = await renderOnce(pathname, () =>
    transform(present(source).body, segments, ending.toLowerCase()),
  );
  const type = ending.toLowerCase() === 'jpg' ? 'jpeg' : ending.toLowerCase();
  return deliver({ kind: 'image', type: `image/${type}`, body }, request);
}

function renderOnce(path: string, render: () => Promise<Buffer>): Promise<Buffer> {
  const known = rendered.get(path);
  if (known) return known;
  const picture = render();
  // The promise is stored before the picture is ready, so simultaneous requests for one path share
  // a single rendering.
  rendered.set(path, picture);
  // A failed rendering is forgotten, so the next request tries again. The caller still receives
  // the error through the returned promise.
  picture.catch(() => rendered.delete(path));
  // A Map keeps the order of insertion, so the first key is the oldest. Reading an entry does not
  // renew it.
  if (rendered.size > KEPT) rendered.delete(present(rendered.keys().next().value));
  return picture;
}

/** Supports range requests for players. Files that could run scripts in the app's origin can only be downloaded. */
function deliver({ type, body }: StoredFile, request: Request): Response {
  const headers: { [name: string]: string } = {
    'Content-Type': type,
    'Cache-Control': 'public, max-age=86400',
    'Accept-Ranges': 'bytes',
    'X-Content-Type-Options': 'nosniff',
    ...(!SHOWN_IN_PLACE.test(type) && {
      'Content-Disposition': 'attachment',
      'Content-Security-Policy': 'sandbox',
    }),
  };
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('Range') ?? '') ?? [];
  // A missing header, several ranges or another unit also lead here and get the whole file.
  if (!from && !to) {
    headers['Content-Length'] = String(body.length);
    return new Response(new Uint8Array(body), { headers });
  }
  // Without a start, the number counts from the end: `bytes=-500` of 2000 bytes gives 1500 to
  // 1999.
  const start = from ? Number(from) : Math.max(0, body.length - Number(to));
  const end = from && to ? Math.min(Number(to), body.length - 1) : body.length - 1;
  if (start > end) {
    return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${body.length}` } });
  }
  headers['Content-Range'] = `bytes ${start}-${end}/${body.length}`;
  // `end` is inclusive in the header, but `subarray` excludes its end, hence the + 1.
  return new Response(new Uint8Array(body.subarray(start, end + 1)), { status: 206, headers });
}
