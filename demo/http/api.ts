/**
 * Registers the endpoints, and implements what they have in common: checking the session, the steps after a sign-in and
 * the CSRF token, reading the body, and writing the response.
 */
import type { Hono } from 'hono';
import { findSession, guardCookieWrite, withoutSession } from '../rules/session';
import { type OpenStep, openStep, stepRefusal } from '../rules/steps';
import type { DemoState } from '../state';
import { PUBLIC_TOKEN } from '../views/branch';
import { type Body, Call, UserCall } from './call';
import { invalidParameter, sessionInvalid } from './errors';
import { fromVisitor, toVisitor } from './links';

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';
type Handler<C> = (call: C) => unknown;
interface Options {
  during?: OpenStep[]; // steps after the sign-in during which the call is already allowed
}

export class Api {
  constructor(
    private readonly hono: Hono,
    private readonly state: DemoState,
  ) {}

  /** Registers an endpoint that works with or without a session. */
  open(method: Method, path: string, handler: Handler<Call>) {
    this.register(method, path, async (request, params) => {
      const { session, byCookie } = findSession(this.state, request);
      if (session && byCookie && method === 'DELETE') guardCookieWrite(request, session);
      const person = session && this.state.people.get(session.userID);
      return handler(await this.call(Call, request, params, session, { person }));
    });
  }

  /** Registers an endpoint for signed-in users and visitors of the public area. */
  visitor(method: Method, path: string, handler: Handler<Call>) {
    this.register(method, path, async (request, params) => {
      const { session } = findSession(this.state, request);
      if (session) return handler(await this.signedIn(request, params));
      if (!isPublicVisitor(this.state, request)) throw sessionInvalid();
      return handler(await this.call(Call, request, params, undefined, {}));
    });
  }

  /** Registers an endpoint for signed-in users only. */
  user(method: Method, path: string, handler: Handler<UserCall>, options: Options = {}) {
    this.register(method, path, async (request, params) =>
      handler(await this.signedIn(request, params, options)),
    );
  }

  private async signedIn(request: Request, params: Body, { during = [] }: Options = {}): Promise<UserCall> {
    const { session, byCookie } = findSession(this.state, request);
    const person = session && this.state.people.get(session.userID);
    if (!session || !person) throw sessionInvalid();
    if (byCookie) guardCookieWrite(request, session);
    const step = openStep(this.state, person, session);
    if (step && !during.includes(step)) throw stepRefusal(this.state, person, session, step);
    return (await this.call(UserCall, request, params, session, { person })) as UserCall;
  }

  private async call(
    Kind: typeof Call,
    request: Request,
    params: Body,
    session: Call['session'],
    reader: Call['reader'],
  ): Promise<Call> {
    const url = withoutSession(request.url);
    const body = await readBody(request, url.origin);
    return new Kind(this.state, request, url, params as Call['params'], reader, session, body);
  }

  private register(method: Method, path: string, run: (request: Request, params: Body) => unknown) {
    this.hono.on(method, path, async context => {
      const answer = await run(context.req.raw, context.req.param());
      if (answer instanceof Response) return answer;
      if (answer === undefined) return new Response(null, { status: 204 });
      return json(answer, new URL(context.req.url).origin);
    });
  }
}

export const isPublicVisitor = (state: DemoState, request: Request) =>
  state.settings.publicArea && new URL(request.url).searchParams.get('token') === PUBLIC_TOKEN;

export const json = (value: unknown, origin: string, status = 200) =>
  new Response(toVisitor(JSON.stringify(value), origin), {
    status,
    headers: { 'Content-Type': 'application/json', 'Cache-Control': 'no-store' },
  });

/** Reads a JSON or form body. Uploads are read by their endpoints. */
async function readBody(request: Request, origin: string): Promise<Body> {
  const type = request.headers.get('Content-Type') ?? '';
  if (['GET', 'HEAD', 'DELETE'].includes(request.method)) return {};
  if (type.startsWith('application/x-www-form-urlencoded')) {
    return Object.fromEntries(new URLSearchParams(await request.text()));
  }
  if (!type.startsWith('application/json')) return {};
  const text = await request.text();
  if (!text.trim()) return {};
  const body = parseJson(fromVisitor(text, origin));
  if (typeof body !== 'object' || body === null || Array.isArray(body)) throw invalidParameter('body');
  return body as Body;
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw invalidParameter('body');
  }
}
