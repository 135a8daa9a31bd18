/**
 * Serves the built app together with the demo backend on one address: `tsx demo/server.ts`, port from `PORT`.
 * Browser tests start it with `startDemo`.
 */
import { readFile, stat } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import { serve } from '@hono/node-server';
import accountFile from './accounts.json';
import { createDemo, type Demo } from './app';
import type { DemoSettings } from './settings';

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

export interface StartOptions {
  port?: number; // a free one when absent
  distDir?: string;
  settings?: Partial<DemoSettings>;
}
export interface RunningDemo {
  url: string;
  demo: Demo;
  close(): Promise<void>;
}

export async function startDemo({
  port = 0,
  distDir = 'dist',
  settings,
}: StartOptions = {}): Promise<RunningDemo> {
  const demo = createDemo(settings);
  const root = resolve(distDir);
  const fetch = async (request: Request) => {
    const { pathname, origin } = new URL(request.url);
    if (pathname === '/src/app.json') return appConfiguration(demo, root, request, origin);
    return demo.handles(pathname) ? demo.fetch(request) : appFile(root, pathname);
  };
  const server = serve({ fetch, port });
  await new Promise<void>((done, fail) => {
    if (server.listening) done();
    server.once('listening', done);
    server.once('error', fail);
  });
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    demo,
    close: () =>
      new Promise(done => {
        server.close(() => done());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

/** The built configuration with the members that this backend knows better. */
async function appConfiguration(
  demo: Demo,
  root: string,
  request: Request,
  origin: string,
): Promise<Response> {
  const answer = await demo.fetch(request);
  const built = await readFile(join(root, 'src/app.json'), 'utf8').then(JSON.parse, () => ({}));
  const own = (await answer.json()) as { options?: object; system: object };
  const merged = {
    ...built,
    ...own,
    options: { ...built.options, ...own.options },
    system: { ...built.system, ...own.system, baseURL: origin },
  };
  return new Response(JSON.stringify(merged), { headers: answer.headers });
}

/** A file of the built app; every path that names none opens the start page. */
async function appFile(root: string, pathname: string): Promise<Response> {
  const path = normalize(join(root, safeDecode(pathname)));
  const isInside = path === root || path.startsWith(root + sep);
  const isFile =
    isInside &&
    (await stat(path).then(
      found => found.isFile(),
      () => false,
    ));
  if (!isFile && TYPES[extname(pathname)]) return new Response('There is no such file.', { status: 404 });
  const file = isFile ? path : join(root, 'index.html');
  const body = await readFile(file).catch(() => undefined);
  if (!body) return new Response('The app is not built yet: npm run build', { status: 503 });
  return new Response(new Uint8Array(body), {
    headers: {
      'Content-Type': TYPES[extname(file)] ?? 'application/octet-stream',
      'Cache-Control': HASHED_NAME.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
    },
  });
}

function safeDecode(path: string): string {
  try {
    return decodeURIComponent(path).replaceAll('\0', '');
  } catch {
    return '/';
  }
}

if (process.argv[1] && resolve(process.argv[1]) === fileURLToPath(import.meta.url)) {
  const { url } = await startDemo({ port: Number(process.env.PORT ?? 4000) });
  console.log(`K-VOR is open at ${url}\n`);
  for (const { userName, password, role } of accountFile.accounts) {
    console.log(`  ${userName.padEnd(14)} ${password.padEnd(18)} ${role}`);
  }
  console.log(
    `  everybody else ${accountFile.everybodyElse}\n\nSwitch flags, roles and failures at ${url}/demo`,
  );
}
