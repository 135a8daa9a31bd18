/** Where the browser may be sent after a sign-in, and with what. */
import { signInSettings } from '../../src/signin/settings';
import type { Call } from '../http/call';
import { isAppOrigin } from '../http/cors';
import { invalidParameter, missingParameter } from '../http/errors';
import type { Session } from '../state';
import { sessionCookie } from './session';

/** Only addresses of the app itself, and the page on which the phone shell's sign-on ends. */
export function readReturnURL(call: Call): URL {
  const text = call.text('returnURL') ?? call.query('returnURL');
  if (!text) throw missingParameter('returnURL');
  const url = URL.canParse(text) ? new URL(text) : undefined;
  const isKnown =
    url &&
    (isAppOrigin(call.state, url.origin, call.url.origin) || url.href === signInSettings.signOnLandingPage);
  if (!isKnown) throw invalidParameter('returnURL');
  return url;
}

export const redirect = (url: URL | string, cookie?: string) =>
  new Response(null, {
    status: 303,
    headers: { Location: String(url), ...(cookie && { 'Set-Cookie': cookie }) },
  });

/** The address may have a query already; its other parts stay as they are. */
export function withParameter(url: URL, name: string, value: string): URL {
  const changed = new URL(url);
  changed.search += `${changed.search ? '&' : '?'}${name}=${encodeURIComponent(value)}`;
  return changed;
}

/** Forms that the browser posts itself; the app's own calls are JSON. */
export const isFormPost = ({ request }: Call) =>
  request.headers.get('Content-Type')?.startsWith('application/x-www-form-urlencoded') ?? false;

/** The session comes back as a cookie, also when a step is still open in it. */
export function formSignIn(call: Call, session: Session | undefined): Response {
  return redirect(withParameter(readReturnURL(call), 'sso', 'true'), session && sessionCookie(session));
}
