/** Redirects after a sign-in. */
import { signInSettings } from '../../src/signin/settings';
import type { Call } from '../http/call';
import { isAppOrigin } from '../http/cors';
import { invalidParameter, missingParameter } from '../http/errors';
import type { Session } from '../state';
import { sessionCookie } from './session';

/** Only accepts URLs of the app, and the page on which the single sign-on of the phone shell ends. */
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

/** Adds a query parameter, without changing the encoding of the existing query. */
export function withParameter(url: URL, name: string, value: string): URL {
  const changed = new URL(url);
  changed.search += `${changed.search ? '&' : '?'}${name}=${encodeURIComponent(value)}`;
  return changed;
}

/** Whether the browser has submitted a form. The app's own requests have JSON bodies. */
export const isFormPost = ({ request }: Call) =>
  request.headers.get('Content-Type')?.startsWith('application/x-www-form-urlencoded') ?? false;

/** Redirects to the app, with the session in a cookie. */
export function formSignIn(call: Call, session: Session | undefined): Response {
  return redirect(withParameter(readReturnURL(call), 'sso', 'true'), session && sessionCookie(session));
}
