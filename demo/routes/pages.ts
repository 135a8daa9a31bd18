/** URLs that the browser opens itself: single sign-on, forms that set the session cookie, and redirects. */
import accountFile from '../accounts.json';
import type { Api } from '../http/api';
import { invalidParameter, notFound } from '../http/errors';
import { findPerson } from '../rules/accounts';
import { formSignIn, readReturnURL, redirect, withParameter } from '../rules/redirects';
import { sessionCookie, startSession } from '../rules/session';
import { signIn } from '../rules/signIn';
import { fullName } from '../views/people';

export function pageRoutes(api: Api) {
  api.open('GET', '/auth/:type/:id', call => {
    // Both protocols lead to the same demo provider, and `kvor` is the only ID that is accepted.
    if (!['openid', 'saml'].includes(call.param('type')) || call.param('id') !== 'kvor')
      throw notFound('provider');
    // The result is not used here. The query is passed on unchanged, and the provider page reads
    // the return address from it again.
    readReturnURL(call);
    return redirect(`/demo/provider${call.url.search}`);
  });

  api.open('GET', '/demo/provider', call => {
    const returnURL = readReturnURL(call);
    // An account from the file gets a button only if `findPerson` returns a person for it. The
    // empty array makes `flatMap` drop the others.
    const buttons = accountFile.accounts
      .flatMap(({ userName }) => findPerson(call.state, userName) ?? [])
      .map(person => `<button name="account" value="${person.userName}">${fullName(person)}</button>`);
    const html = providerPage(returnURL.href, buttons.join(''));
    return new Response(html, { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
  });

  api.open('POST', '/demo/provider', call => {
    const returnURL = readReturnURL(call);
    const person = findPerson(call.state, call.text('account') ?? '');
    // The Cancel button submits no `account` field, so it ends here, like an unknown account. The
    // application learns of it through the parameter `error`, which holds the record as JSON.
    if (!person) {
      const record = { type: 'SSOCanceledException', message: 'The sign-on was cancelled.' };
      return redirect(withParameter(returnURL, 'error', JSON.stringify(record)));
    }
    // The session ID travels back in the return address in any case. The cookie is set in
    // addition, if the flag `session_cookie` is on.
    const session = startSession(call.state, person);
    const hasCookie = call.state.settings.flags.includes('session_cookie');
    return redirect(
      withParameter(returnURL, 'sessionID', session.id),
      hasCookie ? sessionCookie(session) : undefined,
    );
  });

  // `signIn` runs first, as the argument, so `formSignIn` is reached only if it does not throw.
  api.open('POST', '/api/sessions/form', call => formSignIn(call, signIn(call)));
  api.open('GET', '/api/sessions/form', call => redirect(readReturnURL(call)));

  api.open('GET', '/redirect', call => {
    // Redirects only to addresses that are links in the app sections of the branch, compared as
    // whole strings. An address that differs by a final slash is refused, and without any `apps`
    // all are.
    const url = call.query('url') ?? '';
    const known =
      call.state.branch.apps?.sections.flatMap(({ links }) => links.map(({ link }) => link)) ?? [];
    if (!known.includes(url)) throw invalidParameter('url');
    return redirect(url);
  });
}

/**
 * The ampersand has to be replaced first. Otherwise the ampersands that the other two replacements
 * insert would be escaped a second time.
 */
const encode = (text: string) => text.replace(/&/g, '&amp;').replace(/"/g, '&quot;').replace(/</g, '&lt;');

/**
 * The return address is carried in a hidden field, because the form's POST handler needs it again.
 * It is encoded here, whereas `buttons` is inserted as it is and must be finished HTML.
 */
const providerPage = (returnURL: string, buttons: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>K-VOR single sign-on</title>
<style>body{font:16px/24px system-ui,sans-serif;max-width:320px;margin:20vh auto;padding:0 16px;color:#16202c}
button{display:block;width:100%;margin:8px 0;padding:12px;border:1px solid #cbd3dd;border-radius:8px;background:#fff;font:inherit}</style>
<h1>Who are you?</h1>
<form method="post" action="/demo/provider"><input type="hidden" name="returnURL" value="${encode(returnURL)}">
${buttons}<button name="cancel" value="true">Cancel</button></form></html>`;
