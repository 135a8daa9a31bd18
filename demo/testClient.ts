/** Sends requests to the demo backend in tests, without a network. */
import type { ErrorRecord, SessionInfo } from '../src/foundation/server/records';
import accountFile from './accounts.json';
import { createDemo } from './app';
import type { DemoSettings } from './settings';

export const ORIGIN = 'http://localhost:4000';

/**
 * The type of the body is only a promise by the caller and is not checked. Answers that are not
 * JSON have a string here, whatever T says.
 */
export interface Answer<T> {
  status: number;
  headers: Headers;
  body: T;
}
export interface Sending {
  body?: unknown;
  session?: string;
  headers?: { [name: string]: string };
}

export function startBackend(settings?: Partial<DemoSettings>) {
  const backend = createDemo(settings);

  // The signature is split at spaces, as in "GET /api/menu", so a space within the path would cut
  // off the rest.
  async function call<T = ErrorRecord>(signature: string, sending: Sending = {}): Promise<Answer<T>> {
    const [method = 'GET', path = '/'] = signature.split(' ');
    const { body, session, headers } = sending;
    // Forms are passed on as they are and get no content type here, because Request derives it
    // from the body, including the boundary of a FormData.
    const isForm = body instanceof FormData || body instanceof URLSearchParams;
    const answer = await backend.fetch(
      new Request(path.startsWith('http') ? path : ORIGIN + path, {
        method,
        redirect: 'manual',
        headers: {
          ...(session && { 'Trovane-Session': session }),
          ...(body !== undefined && !isForm && { 'Content-Type': 'application/json' }),
          ...headers,
        },
        ...(body !== undefined && { body: isForm ? body : JSON.stringify(body) }),
      }),
    );
    // Read as text first, since a 204 has an empty body, on which JSON parsing would throw.
    const text = await answer.text();
    const isJson = answer.headers.get('Content-Type') === 'application/json';
    return { status: answer.status, headers: answer.headers, body: isJson ? JSON.parse(text) : text };
  }

  // Does not check the status: a refused sign-in gives undefined despite the return type, and a
  // test relies on that.
  async function signIn(identifier = 'ada.brandt'): Promise<string> {
    const account = accountFile.accounts.find(({ userName }) => userName === identifier);
    const body = { identifier, secret: account?.password ?? accountFile.everybodyElse };
    const answer = await call<SessionInfo>('POST /api/sessions', { body });
    return answer.body.sessionID!;
  }

  return { backend, call, signIn };
}
