/** Creates sessions, finds the session of a request, and checks the CSRF token. */
import { nanoid } from 'nanoid';
import { Refusal } from '../http/errors';
import type { DemoState, Person, Session } from '../state';

export const SESSION_COOKIE = 'kvor_session';
const SUFFIX = /;wesessid=([\w-]*)$/;
const READS = ['GET', 'HEAD', 'OPTIONS'];

/** Removes the session from the end of the path. */
export function withoutSession(address: string): URL {
  const url = new URL(address);
  url.pathname = url.pathname.replace(SUFFIX, '');
  return url;
}

export function cookieSession(request: Request): string | undefined {
  return new RegExp(`(?:^|;\\s*)${SESSION_COOKIE}=([\\w-]+)`).exec(request.headers.get('Cookie') ?? '')?.[1];
}

/** Finds the session from the header, the path or the cookie, in this order. */
export function findSession(state: DemoState, request: Request) {
  const named = request.headers.get('Trovane-Session') ?? SUFFIX.exec(new URL(request.url).pathname)?.[1];
  const id = named || cookieSession(request);
  return { session: id ? state.sessions.get(id) : undefined, byCookie: !named && id !== undefined };
}

/** Requires the CSRF token, because other sites can send requests with the cookie. */
export function guardCookieWrite(request: Request, session: Session) {
  if (READS.includes(request.method) || request.headers.get('X-Csrf-Token') === session.csrfToken) return;
  throw new Refusal(403, {
    type: 'AccessDeniedException',
    message: 'The request lacks its security token.',
    csrfToken: session.csrfToken,
  });
}

export function startSession(state: DemoState, person: Person, steps: Partial<Session> = {}): Session {
  const session: Session = {
    id: nanoid(32),
    csrfToken: nanoid(24),
    userID: person.id,
    ...steps,
  };
  state.sessions.set(session.id, session);
  return session;
}

export const sessionCookie = (session: Session) =>
  `${SESSION_COOKIE}=${session.id}; Path=/; HttpOnly; SameSite=Lax`;
export const endedSessionCookie = `${SESSION_COOKIE}=; Path=/; HttpOnly; SameSite=Lax; Max-Age=0`;
