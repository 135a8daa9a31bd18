/** Where tests and people switch the demo: POST /demo/control with JSON, or GET /demo from the address bar. */
import type { Hono } from 'hono';
import type { DemoState } from '../state';
import { applyControl, type ControlRequest, readAddress } from './settings';

export function controlRoutes(hono: Hono, state: DemoState, reset: () => void) {
  hono.post('/demo/control', async context => {
    try {
      applyControl(state, (await context.req.json()) as ControlRequest, reset);
    } catch (error) {
      return context.json({ type: 'ApiException', message: String(error) }, 400);
    }
    return context.json(overview(state));
  });

  hono.get('/demo/control', context => context.json(overview(state)));

  hono.get('/demo', context => {
    const { search } = new URL(context.req.url);
    let message = search ? 'Done.' : '';
    try {
      if (search) applyControl(state, readAddress(context.req.url), reset);
    } catch (error) {
      message = String(error);
    }
    return context.html(page(state, message));
  });
}

const overview = ({ settings, people, sessions }: DemoState) => ({
  settings,
  sessions: sessions.size,
  users: [...people.values()]
    .filter(({ role, flags }) => role !== 'user' || flags.length)
    .map(({ userName, role, flags }) => ({ userName, role, flags })),
});

const encode = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/"/g, '&quot;');

const EXAMPLES = [
  '?flags=+quellish_comments_jeopardy,-session_header',
  '?delay=800',
  '?fail=/api/posts:500',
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

const page = (state: DemoState, message: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Demo backend</title>
<style>body{font:15px/22px system-ui,sans-serif;max-width:720px;margin:32px auto;padding:0 16px;color:#16202c}
pre{background:#f3f5f8;border-radius:8px;padding:12px;overflow:auto}a{color:#0b6b61}</style>
<h1>Demo backend</h1>
<p role="status">${encode(message)}</p>
<pre>${encode(JSON.stringify(overview(state), null, 2))}</pre>
<p>Switch from the address bar:</p>
<ul>${EXAMPLES.map(example => `<li><a href="/demo${encode(example)}">${encode(example)}</a></li>`).join('')}</ul>
<p><a href="/">Back to the app</a></p></html>`;
