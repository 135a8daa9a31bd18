/** Serves the built app's files, with compression and cache headers. All other paths return the start page. */
import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { adminPage, isAdminPath } from './adminPage';
import { chooseEncoding, compressors, type Encoding } from './http/compress';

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
/**
 * Matches names such as "main.1a2b3c4d.chunk.js", with at least eight hexadecimal digits in lower
 * case. Such files are cached for a year without asking again, so their names must change with
 * their content.
 */
const HASHED_NAME = /\.[0-9a-f]{8,}\.(chunk\.)?\w+$/;

const PACKED_ENDINGS: Record<Encoding, string> = { br: '.br', gzip: '.gz' };

/** The compressed content by path, version and encoding. */
const packed = new Map<string, Promise<Buffer>>();

/**
 * The root has to be normalized and without a slash at the end, such as "dist", because the joined
 * path is compared with it. The policy is only sent with HTML.
 */
export async function appFile(root: string, request: Request, policy = ''): Promise<Response> {
  const { pathname } = new URL(request.url);
  if (isAdminPath(pathname)) return adminPage();
  // Decoding comes before normalizing, so encoded dots and slashes are resolved too. The next line
  // then only looks for files below the root. For "/", the path is the root folder, which is no
  // file, so the start page is used.
  const path = normalize(join(root, safeDecode(pathname)));
  const wanted = path.startsWith(root + sep) ? await findFile(path) : undefined;
  // A missing "/old.js" gets a 404, since a browser cannot use the start page as a script. A path
  // without a known ending, such as "/posts/12", is a route of the app and gets the start page.
  if (!wanted && TYPES[extname(pathname)]) return new Response('There is no such file.', { status: 404 });
  const file = wanted ?? (await findFile(join(root, 'index.html')));
  if (!file) return new Response('The app is not built yet: npm run build', { status: 503 });

  const type = TYPES[extname(file.path)] ?? 'application/octet-stream';
  const encoding = chooseEncoding(request, type);
  const headers = {
    'Content-Type': type,
    'Cache-Control': HASHED_NAME.test(file.path) ? 'public, max-age=31536000, immutable' : 'no-cache',
    ETag: `"${file.version}${encoding ? `-${encoding}` : ''}"`,
    Vary: 'Accept-Encoding',
    ...(policy && type.startsWith('text/html') && { 'Content-Security-Policy': policy }),
    ...(encoding && { 'Content-Encoding': encoding }),
  };
  // Answers before the file is read or compressed. The encoding is part of the tag, so a copy with
  // another encoding does not count as current.
  if (request.headers.get('If-None-Match') === headers.ETag)
    return new Response(null, { status: 304, headers });
  const body = encoding ? await pack(file, encoding) : await readFile(file.path);
  return new Response(new Uint8Array(body), { headers });
}

interface FoundFile {
  path: string;
  version: string;
}

async function findFile(path: string): Promise<FoundFile | undefined> {
  const found = await stat(path).catch(() => undefined);
  // The version changes with the size or the time of the last change: 1,234 bytes and 5000.4 ms
  // give "1234-5000". Folders count as not found.
  return found?.isFile() ? { path, version: `${found.size}-${Math.round(found.mtimeMs)}` } : undefined;
}

/** Reads the compressed copy from the build, or compresses the file if there is none, as in builds for tests. */
function pack({ path, version }: FoundFile, encoding: Encoding): Promise<Buffer> {
  // With the version in the key, a new build is not served from old content. The map holds
  // promises, so requests that arrive during the compression share its result.
  const key = `${path} ${version} ${encoding}`;
  const known =
    packed.get(key) ??
    readFile(path + PACKED_ENDINGS[encoding]).catch(() => readFile(path).then(compressors[encoding]));
  packed.set(key, known);
  return known;
}

function safeDecode(path: string): string {
  try {
    // Node's file functions refuse paths with a null character, so these are removed. An
    // incomplete sequence such as "%E0" makes the decoding throw, and the path is then treated as
    // "/".
    return decodeURIComponent(path).replaceAll('\0', '');
  } catch {
    return '/';
  }
}
