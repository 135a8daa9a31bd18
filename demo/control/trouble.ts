/** Simulates slow responses, failures, and a proxy between app and backend, according to the settings. */
import { json } from '../http/api';
import { withoutSession } from '../rules/session';
import type { Failure } from '../settings';
import type { DemoState } from '../state';

export async function withTrouble(
  { settings }: DemoState,
  request: Request,
  respond: () => Response | Promise<Response>,
): Promise<Response> {
  const { pathname, origin } = withoutSession(request.url);
  // The control page is exempt from delays and failures, so they can still be switched off there.
  if (pathname.startsWith('/demo')) return respond();
  // The first path that fits wins. A named delay of 0 also beats the general delay, because ??
  // only skips undefined and null.
  const named = Object.entries(settings.delays).find(([path]) => pathname.includes(path))?.[1];
  await wait(named ?? settings.delay);

  // isDue counts the request, so it has to come last, after path and method fit. The search stops
  // at the first failure that is due, and later ones do not count this request.
  const failure = settings.failures.find(
    failure =>
      pathname.includes(failure.path) &&
      (!failure.method || failure.method === request.method) &&
      isDue(failure),
  );
  if (!failure) return respond();
  if (failure.times) failure.times--;
  const { status, type, identifier, proxy, delay } = failure;
  await wait(delay);
  if (proxy === 'html') return signInPage(status);
  // The backend carries out the request before the connection breaks, unlike with the HTML page,
  // where respond is never called.
  if (proxy === 'closed') return cutOff(await respond());
  // Without a status, the failure was only a delay.
  if (!status) return respond();
  if (!type) return new Response('The demo was told to fail here.', { status });
  return json({ type, identifier, message: 'The demo was told to fail here.' }, origin, status);
}

const wait = async (time = 0) => {
  if (time > 0) await new Promise(resolve => setTimeout(resolve, time));
};

/**
 * With every = 3, the third, sixth and ninth matching requests fail. Once times has been counted
 * down to 0, the failure is over and stops counting.
 */
function isDue(failure: Failure): boolean {
  if (failure.times === 0) return false;
  failure.seen = (failure.seen ?? 0) + 1;
  return failure.seen % (failure.every ?? 1) === 0;
}

const signInPage = (status = 200) =>
  new Response('<!doctype html><title>Sign in</title><h1>Sign in to the company network</h1>', {
    status,
    headers: { 'Content-Type': 'text/html; charset=utf-8' },
  });

/** Some of the response has to arrive: browsers silently repeat a request whose connection ends before that. */
function cutOff({ status }: Response): Response {
  const body = new ReadableStream({
    // The error waits for pull, which runs once this chunk has been taken. An error raised here
    // would discard the chunk.
    start: stream => stream.enqueue(new TextEncoder().encode('{')),
    pull: stream => stream.error('The demo closed this connection.'),
  });
  return new Response(body, { status, headers: { 'Transfer-Encoding': 'chunked' } });
}
