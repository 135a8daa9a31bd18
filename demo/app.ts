/**
 * The demo backend. It has the same API as a real one, for a company whose data is kept in memory. The server and the
 * tests pass their requests to `fetch`.
 */
import { Hono } from 'hono';
import { controlRoutes } from './control/routes';
import { applyControl, type ControlRequest } from './control/settings';
import { withTrouble } from './control/trouble';
import { Api, json } from './http/api';
import { preflight, withCors } from './http/cors';
import { Refusal } from './http/errors';
import { isMediaPath, serveMedia } from './media/mediaServer';
import { ROUTES } from './routes';
import { withoutSession } from './rules/session';
import { seedState } from './seed';
import type { DemoSettings } from './settings';
import type { DemoState } from './state';

export interface DemoBackend {
  state: DemoState;
  /** Returns false for paths of the app's own files. */
  handles(path: string): boolean;
  /**
   * The benchmark's stage takes this function off the object, puts a delaying one in its place,
   * and calls the first without its object. An implementation must therefore not use "this".
   */
  fetch(request: Request): Promise<Response>;
  /** Changes flags, users, the sign-in and failures; see README.md. */
  control(request: ControlRequest): void;
}

/**
 * A name has to be followed by a slash, a semicolon or the end. The semicolon starts a session in
 * the path, as in "/api;wesessid=1", while "/apis" is left to the app.
 */
const OWN_PATHS = /^\/(api|auth|tracking|redirect|demo)(\/|;|$)|^\/src\/app\.json$/;

export function createDemo(settings: Partial<DemoSettings> = {}): DemoBackend {
  const state = seedState(settings);
  // Routes are matched without the session in the path, so they do not have to mention it.
  const hono = new Hono({ getPath: request => withoutSession(request.url).pathname });
  const api = new Api(hono, state);
  for (const register of ROUTES) register(api);
  // The new data is copied into the existing object, because the routes and the caller hold
  // references to it. A new object would leave them with the old data.
  const reset = () => Object.assign(state, seedState(settings));
  controlRoutes(hono, state, reset);

  hono.notFound(context => {
    const { pathname, origin } = new URL(context.req.url);
    console.warn(`The demo backend has no ${context.req.method} ${pathname}`);
    return json({ type: 'NotFoundException', message: `There is no ${pathname}.` }, origin, 404);
  });
  // A route refuses a request by throwing a Refusal, which carries its own status and record.
  // Everything else is unexpected, so it is logged and answered with 500.
  hono.onError((error, context) => {
    const { origin } = new URL(context.req.url);
    if (error instanceof Refusal) return json(error.record, origin, error.status);
    console.error(error);
    return json({ type: 'InternalServerException', message: 'The demo backend failed.' }, origin, 500);
  });

  // Media requests bypass Hono and its error handler, so they need their own. Each failure becomes
  // a 404, but only unexpected ones are logged.
  async function answer(request: Request, path: string): Promise<Response> {
    if (!isMediaPath(path)) return hono.fetch(request);
    return serveMedia(state, request).catch(error => {
      if (!(error instanceof Refusal)) console.error(error);
      return json(
        { type: 'NotFoundException', message: 'There is no such file.' },
        new URL(request.url).origin,
        404,
      );
    });
  }

  return {
    state,
    control: request => applyControl(state, request, reset),
    handles: path => OWN_PATHS.test(path) || isMediaPath(path),
    async fetch(request) {
      const { pathname, origin } = new URL(request.url);
      // Preflight requests are answered first, so the failures that can be switched on do not
      // apply to them. The CORS step comes last and also covers error answers, which a page on
      // another origin could not read otherwise.
      const response =
        request.method === 'OPTIONS'
          ? preflight(pathname)
          : await withTrouble(state, request, () => answer(request, pathname));
      return withCors(response, request, state, origin);
    },
  };
}
