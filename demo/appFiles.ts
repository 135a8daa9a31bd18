/** Serves the files of the built app: packed, with types and cache rules; all other paths open the start page. */
import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

const TYPES: { [ending: string]: string } = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
  '.eot': 'application/vnd.ms-fontobject',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.txt': 'text/plain; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.wasm': 'application/wasm',
};
const HASHED_NAME = /\.[0-9a-f]{8,}\.(chunk\.)?\w+$/;

const PACKED_TYPE = /^text|json|svg|javascript|ttf|fontobject/;

type Packing = 'br' | 'gzip';
const packers: { [packing in Packing]: (body: Buffer) => Promise<Buffer> } = {
  br: body =>
    promisify(brotliCompress)(body, {
      params: { [constants.BROTLI_PARAM_QUALITY]: 9, [constants.BROTLI_PARAM_SIZE_HINT]: body.length },
    }),
  gzip: body => promisify(gzip)(body),
};

/** Packed files by their version. */
const packed = new Map<string, Promise<Buffer>>();

function getPacking(type: string, accepted: string): Packing | undefined {
  if (!PACKED_TYPE.test(type)) return undefined;
  return (['br', 'gzip'] as const).find(packing => new RegExp(`\\b${packing}\\b`).test(accepted));
}

export async function appFile(root: string, request: Request): Promise<Response> {
  const { pathname } = new URL(request.url);
  const path = normalize(join(root, safeDecode(pathname)));
  const wanted = path.startsWith(root + sep) ? await findFile(path) : undefined;
  if (!wanted && TYPES[extname(pathname)]) return new Response('There is no such file.', { status: 404 });
  const file = wanted ?? (await findFile(join(root, 'index.html')));
  if (!file) return new Response('The app is not built yet: npm run build', { status: 503 });

  const type = TYPES[extname(file.path)] ?? 'application/octet-stream';
  const packing = getPacking(type, request.headers.get('Accept-Encoding') ?? '');
  const headers = {
    'Content-Type': type,
    'Cache-Control': HASHED_NAME.test(file.path) ? 'public, max-age=31536000, immutable' : 'no-cache',
    ETag: `"${file.version}${packing ? `-${packing}` : ''}"`,
    Vary: 'Accept-Encoding',
    ...(packing && { 'Content-Encoding': packing }),
  };
  if (request.headers.get('If-None-Match') === headers.ETag)
    return new Response(null, { status: 304, headers });
  const body = packing ? await pack(file, packing) : await readFile(file.path);
  return new Response(new Uint8Array(body), { headers });
}

interface FoundFile {
  path: string;
  version: string;
}

async function findFile(path: string): Promise<FoundFile | undefined> {
  const found = await stat(path).catch(() => undefined);
  return found?.isFile() ? { path, version: `${found.size}-${Math.round(found.mtimeMs)}` } : undefined;
}

function pack({ path, version }: FoundFile, packing: Packing): Promise<Buffer> {
  const key = `${path} ${version} ${packing}`;
  const known = packed.get(key) ?? readFile(path).then(packers[packing]);
  packed.set(key, known);
  return known;
}

function safeDecode(path: string): string {
  try {
    return decodeURIComponent(path).replaceAll('\0', '');
  } catch {
    return '/';
  }
}
