/** Simulates slow responses and failures according to the settings. */
import { json } from '../http/api';
import { withoutSession } from '../rules/session';
import type { DemoState } from '../state';

export async function applyTrouble({ settings }: DemoState, request: Request): Promise<Response | undefined> {
  const { pathname, origin } = withoutSession(request.url);
  if (pathname.startsWith('/demo')) return undefined;
  const named = Object.entries(settings.delays).find(([path]) => pathname.includes(path))?.[1];
  const delay = named ?? settings.delay;
  if (delay > 0) await new Promise(resolve => setTimeout(resolve, delay));

  const failure = settings.failures.find(
    ({ path, method, times }) =>
      pathname.includes(path) && (!method || method === request.method) && times !== 0,
  );
  if (!failure) return undefined;
  if (failure.times) failure.times--;
  const { status, type, identifier } = failure;
  if (!type) return new Response('The demo was told to fail here.', { status });
  return json({ type, identifier, message: 'The demo was told to fail here.' }, origin, status);
}
