/**
 * Serves the built app and the demo backend on one origin: `tsx demo/server.ts`, with the port in `PORT`. Browser tests
 * call `startDemo`, and use three origins.
 */
import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { serve } from '@hono/node-server';
import accountFile from './accounts.json';
import { createDemo, type DemoBackend } from './app';
import { appFile } from './appFiles';
import type { ControlRequest } from './control/settings';
import { compressJson } from './http/compress';
import { registerOrigins } from './http/links';
import { isMediaPath } from './media/mediaServer';
import { readPolicy } from './securityPolicy';
import type { DemoSettings } from './settings';

export interface StartOptions {
  port?: number; // default: any free port
  host?: string; // default: localhost, which only this machine can reach
  distDir?: string;
  publicURL?: string; // the app's URL, if this server is behind a proxy
  announce?: boolean; // print the URL and the accounts
  splitOrigins?: boolean; // use separate ports for app, API and media, as in production
  policy?: string; // default: the content security policy in README.md
  settings?: Partial<DemoSettings>;
}
export interface Demo {
  /** The app's URL. Without `splitOrigins`, all three URLs are the same. */
  url: string;
  apiURL: string;
  mediaURL: string;
  backend: DemoBackend;
  /** Changes flags, users, the sign-in and failures, like POST /demo/control. */
  control(request: ControlRequest): void;
  close(): Promise<void>;
}

export async function startDemo(options: StartOptions = {}): Promise<Demo> {
  const { port = 0, host, distDir = 'dist', publicURL, announce, settings, splitOrigins } = options;
  let { policy } = options;
  const backend = createDemo(settings);
  const root = resolve(distDir);
  const serveApi = async (request: Request) => compressJson(request, await backend.fetch(request));
  const serveApp = (request: Request) =>
    new URL(request.url).pathname === '/src/app.json'
      ? appConfiguration(backend, root, request)
      : appFile(root, request, policy);

  const serveAll = (incoming: Request) => {
    const { pathname, search } = new URL(incoming.url);
    const request = publicURL ? new Request(new URL(pathname + search, publicURL), incoming) : incoming;
    return pathname !== '/src/app.json' && backend.handles(pathname) ? serveApi(request) : serveApp(request);
  };
  const serveBackend = (forMedia: boolean) => (request: Request) =>
    isMediaPath(new URL(request.url).pathname) === forMedia
      ? serveApi(request)
      : new Response('This belongs to another origin.', { status: 404 });

  const app = await listen(splitOrigins ? serveApp : serveAll, port, host);
  const api = splitOrigins ? await listen(serveBackend(false)) : app;
  const media = splitOrigins ? await listen(serveBackend(true)) : app;
  const outside = `${api.url} ${media.url}`;
  // The browser tests also sign in with Teams.
  const backendHosts = `${outside} https://res.cdn.office.net`;
  policy ??= await readPolicy({ backend: backendHosts, scripts: outside, frames: outside });
  const unregister = splitOrigins && registerOrigins({ app: app.url, api: api.url, media: media.url });
  if (announce) introduce(publicURL ?? app.url);
  return {
    url: app.url,
    apiURL: api.url,
    mediaURL: media.url,
    backend,
    control: backend.control,
    async close() {
      await Promise.all([...new Set([app, api, media])].map(server => server.close()));
      if (unregister) unregister();
    },
  };
}

async function listen(
  fetch: (request: Request) => Response | Promise<Response>,
  port = 0,
  host = 'localhost',
) {
  const server = serve({ fetch, port, hostname: host });
  await new Promise<void>((done, fail) => {
    if (server.listening) done();
    server.once('listening', done);
    server.once('error', fail);
  });
  return {
    url: `http://${host}:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise<void>(done => {
        server.close(() => done());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

function introduce(url: string) {
  console.log(`K-VOR is open at ${url}\n`);
  for (const { userName, password, role } of accountFile.accounts) {
    console.log(`  ${userName.padEnd(14)} ${password.padEnd(18)} ${role}`);
  }
  console.log(`  ${'everybody else'} ${accountFile.everybodyElse}\n`);
  console.log(`Switch flags, roles and failures at ${url}/demo`);
}

/** Merges the backend's configuration into that of the build. */
async function appConfiguration(backend: DemoBackend, root: string, request: Request): Promise<Response> {
  const answer = await backend.fetch(request);
  if (!answer.ok || answer.headers.get('Content-Type') !== 'application/json') return answer;
  const built = await readFile(join(root, 'src/app.json'), 'utf8').then(JSON.parse, () => ({}));
  const own = (await answer.json()) as { options?: object; system: object };
  const merged = {
    ...built,
    ...own,
    options: { ...built.options, ...own.options },
    system: { ...own.system, type: built.system?.type ?? 'test' },
  };
  const body = JSON.stringify(merged);
  const etag = `W/"${createHash('sha1').update(body).digest('hex')}"`;
  const headers = new Headers(answer.headers);
  headers.set('Cache-Control', 'no-cache');
  headers.set('ETag', etag);
  if (request.headers.get('If-None-Match') === etag) return new Response(null, { status: 304, headers });
  return compressJson(request, new Response(body, { headers }));
}

if (process.argv[1] && resolve(process.argv[1]) === fileURLToPath(import.meta.url)) {
  await startDemo({ port: Number(process.env.PORT ?? 4000), host: process.env.HOST, announce: true });
}
