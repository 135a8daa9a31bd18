/** Routes to change the demo's settings: POST /demo/control with JSON, or GET /demo in the browser. */
import type { Hono } from 'hono';
import { isAppOrigin } from '../http/cors';
import type { DemoState } from '../state';
import { applyControl, type ControlRequest, readAddress } from './settings';
import { isActive, VARIANTS } from './variants';

/**
 * Both routes end in the same applyControl: the POST route hands it parsed JSON, the browser route
 * a query translated by readAddress. The reset callback is only passed through, so how the state
 * is rebuilt is the caller's business.
 */
export function controlRoutes(hono: Hono, state: DemoState, reset: () => void) {
  hono.post('/demo/control', async context => {
    const origin = context.req.header('Origin');
    // A request without an Origin header passes, which is what command line clients usually send.
    // A foreign Origin is refused before the body is read, so nothing has changed by then.
    if (origin && !isAppOrigin(state, origin, new URL(context.req.url).origin))
      return context.json({ type: 'AccessDeniedException', message: 'Another site sent this.' }, 403);
    try {
      // The cast checks nothing at run time. Unknown settings and users are found by applyControl,
      // which throws, and the caller gets the text with status 400.
      applyControl(state, (await context.req.json()) as ControlRequest, reset);
    } catch (error) {
      return context.json({ type: 'ApiException', message: String(error) }, 400);
    }
    return context.json(overview(state));
  });

  hono.get('/demo/control', context => context.json(overview(state)));

  hono.get('/demo', context => {
    const { search } = new URL(context.req.url);
    // The search is empty for a bare /demo, which then only shows the page. With a query the
    // change comes first, so the page already shows the new state.
    let message = search ? 'Done.' : '';
    try {
      // Following a link sends no Origin header in a GET request, so this route looks at
      // Sec-Fetch-Site, which browsers set themselves. The error is caught below and shown as the
      // page's message.
      if (search && context.req.header('Sec-Fetch-Site') === 'cross-site')
        throw new Error('Links on other sites change nothing here.');
      if (search) applyControl(state, readAddress(context.req.url), reset);
    } catch (error) {
      message = String(error);
    }
    return context.html(page(state, message));
  });
}

/**
 * Lists only people who differ from a plain user without flags, which keeps the output short even
 * with thousands of colleagues. Sessions appear as a number only.
 */
const overview = ({ settings, people, sessions }: DemoState) => ({
  settings,
  sessions: sessions.size,
  users: [...people.values()]
    .filter(({ role, flags }) => role !== 'user' || flags.length)
    .map(({ userName, role, flags }) => ({ userName, role, flags })),
});

/**
 * The ampersand has to be replaced first. Otherwise "<" would become "&lt;" and then "&amp;lt;".
 * Single quotes stay as they are, so attributes filled with this need double quotes.
 */
const encode = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/"/g, '&quot;');

/**
 * Each entry is both the link's target and its text, so it has to start with "?". Following one
 * applies it at once.
 */
const EXAMPLES = [
  '?flags=+quellish_comments_jeopardy,-session_header',
  '?delay=800',
  '?fail=/api/posts:500',
  '?fail=/api/:html&every=5',
  '?fail=&delay=0',
  '?onboarding=signin,sso',
  '?onboarding=off',
  '?legalConfirmation',
  '?publicArea',
  '?user=ada.brandt&role=editor',
  '?user=ada.brandt&mustSetPassword',
  '?endSessions',
  '?reset',
];

const STYLE = `
body{font:15px/22px system-ui,sans-serif;max-width:720px;margin:32px auto;padding:0 16px;color:#16202c}
h2{font-size:17px;margin-top:32px}a{color:#0b6b61;overflow-wrap:anywhere}summary{cursor:pointer}
dl>div,dd{display:flex;flex-wrap:wrap;align-items:center;gap:8px}dl>div{margin:12px 0}dt{width:144px}dd{margin:0;flex:1 320px}
dd a{padding:8px 16px;border:1px solid #cbd3dd;border-radius:20px;color:inherit;text-decoration:none}
dd a:hover{background:#eceff4}dd a[aria-current=true]{background:#0b6b61;border-color:#0b6b61;color:#fff}
pre{background:#f3f5f8;border-radius:8px;padding:12px;white-space:pre-wrap}[role=status]{margin-left:16px}`;

/**
 * The aria-current value is written as "true" or "false". The style highlights the true one, and
 * the test of the variants finds the chosen option by the same attribute, directly followed by the
 * name.
 */
const variantRows = (state: DemoState) =>
  Object.entries(VARIANTS).map(([subject, choices]) => {
    const links = Object.entries(choices).map(
      ([name, query]) =>
        `<a href="/demo?${encode(query)}" aria-current="${isActive(state, query)}">${name}</a>`,
    );
    return `<div><dt>${subject}</dt><dd>${links.join('')}</dd></div>`;
  });

/**
 * The message can repeat text from the address, such as an unknown user name in an error, so it is
 * encoded like the settings below.
 */
const page = (state: DemoState, message: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Demo backend</title>
<style>${STYLE}</style>
<main>
<h1>Demo backend</h1>
<p><a href="/">Back to the app</a><span role="status">${encode(message)}</span></p>
<h2>Generations and menus</h2>
<dl>${variantRows(state).join('')}</dl>
<h2>More to switch from the address bar</h2>
<ul>${EXAMPLES.map(example => `<li><a href="/demo${encode(example)}">${encode(example)}</a></li>`).join('')}</ul>
<details><summary>All settings</summary><pre>${encode(JSON.stringify(overview(state), null, 2))}</pre></details>
</main></html>`;
