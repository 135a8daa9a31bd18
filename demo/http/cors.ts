/** The CORS headers, which allow requests from the origins of the company's app. */
import type { DemoState } from '../state';
import { originsOf } from './links';

const METHODS = 'GET, POST, PUT, DELETE';
const HEADERS =
  'Accept, Content-Type, Trovane-Session, Trovane-App, X-Trovane-App-Version, X-Trovane-Features, ' +
  'X-Csrf-Token, X-Request-Id, Trovane-Media-Meta';

export const isAppOrigin = (state: DemoState, origin: string, own: string) =>
  origin === own || origin === originsOf(own).app || state.settings.appOrigins.includes(origin);

/** The external video platform accepts uploads from all origins. */
const UPLOAD_HEADERS = 'Content-Type, Mi24-Upload-Total-Chunks, Mi24-Upload-Current-Chunk';
const isVideoPlatform = (path: string) => path.startsWith('/demo/hosted-video/');

export function preflight(path: string): Response {
  return new Response(null, {
    status: 204,
    headers: {
      'Access-Control-Allow-Methods': METHODS,
      'Access-Control-Allow-Headers': isVideoPlatform(path) ? UPLOAD_HEADERS : HEADERS,
      // Without it, each request needs a preflight. Browsers have their own upper limits.
      'Access-Control-Max-Age': '86400',
    },
  });
}

export function withCors(response: Response, request: Request, state: DemoState, own: string): Response {
  const headers = new Headers(response.headers);
  headers.append('Vary', 'Origin');
  const origin = request.headers.get('Origin');
  if (origin && isAppOrigin(state, origin, own)) {
    headers.set('Access-Control-Allow-Origin', origin);
    headers.set('Access-Control-Allow-Credentials', 'true');
  } else if (isVideoPlatform(new URL(request.url).pathname)) headers.set('Access-Control-Allow-Origin', '*');
  return new Response(response.body, { status: response.status, headers });
}
