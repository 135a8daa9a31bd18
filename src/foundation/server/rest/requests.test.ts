/*
 * Checks how call options turn into a finished request, without sending anything: the tests read
 * the address, headers and body from what `buildUrl` and `buildRequest` return. `plain` stands for
 * the rules that need no session, and `withSession` makes a new builder for each set of session
 * options. The last test routes calls through the adapter to an old-style builder that itself uses
 * `plain`.
 */
import { expect, test } from 'vitest';
import { RuntimeFormData } from '../../runtime/RuntimeFormData';
import { WebFileHandle } from '../../runtime/web/WebFileHandle';
import { LegacyRequestBuilderAdapter } from './LegacyRequestBuilderAdapter';
import { path } from './path';
import { RequestBuilder } from './RequestBuilder';
import { SessionRequestBuilder, type SessionRequestOptions } from './SessionRequestBuilder';

const baseUrl = 'https://backend.example';
const plain = new RequestBuilder({ baseUrl });
const withSession = (options: Partial<SessionRequestOptions>) =>
  new SessionRequestBuilder({ baseUrl, ...options });

test("sorts the query and removes empty values, also from the caller's object", () => {
  // Only null and the empty string count as empty: `false` and 0 stay. The order is by character
  // code, so `B` comes before `a`, while `x=1` from the endpoint stays in front. An array repeats
  // its name for each item.
  const queryParams = { b: '', a: 2, c: null, d: [1, 2], e: false, B: 0 };
  const { search } = plain.buildUrl({ endpoint: '/posts?x=1', queryParams });
  expect(search).toBe('?x=1&B=0&a=2&d=1&d=2&e=false');
  expect(queryParams).toEqual({ a: 2, d: [1, 2], e: false, B: 0 });
});

test.each([
  [undefined, 'https://backend.example/menu'],
  ['/api', 'https://backend.example/api/menu'],
  ['https://other.example/x', 'https://other.example/x/menu'],
])('the base URL %s leads to %s', (base, address) => {
  expect(plain.buildUrl({ baseUrl: base, endpoint: '/menu' }).href).toBe(address);
});

test('only POST and PUT have a body, which is JSON unless it is a file or a form', () => {
  const file = new WebFileHandle(new Blob(['x']), 'x.txt');
  const form = new RuntimeFormData();
  const build = (method: string, body: unknown) => {
    const request = plain.buildRequest({ method, body });
    return [request.body, request.headers.get('Accept'), request.headers.get('Content-Type')];
  };
  const json = 'application/json';
  expect(build('GET', { a: 1 })).toEqual([undefined, null, null]);
  expect(build('DELETE', { a: 1 })).toEqual([undefined, null, null]);
  expect(build('put', { a: 1 })).toEqual(['{"a":1}', json, json]);
  expect(build('POST', null)).toEqual([undefined, json, json]);
  // A file or form goes out without a `Content-Type` from the builder. A form needs one with the
  // multipart boundary, which only the transport knows.
  expect(build('POST', file)).toEqual([file, null, null]);
  expect(build('POST', form)).toEqual([form, null, null]);
});

test('sends the session in the path or in a header, and the public token at the end of the query', () => {
  const call = { endpoint: '/posts', queryParams: { limit: 10, zone: 1 } };
  // `token` would sort before `zone`, so its place shows that it is appended after the sorting.
  expect(withSession({ sessionId: 's1', publicAreaToken: 't' }).buildRequest(call).url.href).toBe(
    'https://backend.example/posts;wesessid=s1?limit=10&zone=1&token=t',
  );
  const { url, headers } = withSession({ sessionId: 's1', sessionHeader: true }).buildRequest(call);
  expect(url.href).toBe('https://backend.example/posts?limit=10&zone=1');
  expect(headers.get('Trovane-Session')).toBe('s1');
});

test('writes have the CSRF token, and every request has its own id', () => {
  let id = 0;
  const builder = new SessionRequestBuilder({
    baseUrl,
    csrfToken: 'secret',
    // A getter, so that each read gives a new id. `withSession` would not do here: its spread
    // reads the getter once and would give all six requests the same id.
    get requestId() {
      return `r${++id}`;
    },
  });
  const methods = ['GET', 'HEAD', 'OPTIONS', 'POST', 'put', 'delete'];
  const requests = methods.map(method => builder.buildRequest({ method }).headers);
  expect(requests.map(headers => headers.get('X-Csrf-Token'))).toEqual([
    null,
    null,
    null,
    'secret',
    'secret',
    'secret',
  ]);
  expect(requests.map(headers => headers.get('X-Request-Id'))).toEqual(['r1', 'r2', 'r3', 'r4', 'r5', 'r6']);
});

test('an id cannot change the endpoint', () => {
  expect(path`/posts/${'a/../b?c#d;e'}/likes`).toBe('/posts/a%2F..%2Fb%3Fc%23d%3Be/likes');
  // `encodeURIComponent` leaves dots as they are, and a URL would resolve `..` to the parent path,
  // so such an id has to throw.
  expect(() => path`/posts/${'..'}/likes`).toThrow();
});

test('a request builder of an older version receives the body as `content`, and can send files', () => {
  const seen: unknown[] = [];
  const old = new LegacyRequestBuilderAdapter({
    buildRequest: ({ content, ...call }) => {
      seen.push(content);
      const { url, ...request } = plain.buildRequest(call);
      return { url, request };
    },
  });
  const file = new WebFileHandle(new Blob(['x']), 'x.txt');
  expect(old.buildRequest({ method: 'POST', endpoint: '/a', body: { a: 1 } }).url.pathname).toBe('/a');
  // The old builder sees the file wrapped in a `FormData`, but the caller gets the very same file
  // object back as the body.
  expect(old.buildRequest({ method: 'POST', body: file }).body).toBe(file);
  expect(seen).toEqual([{ a: 1 }, expect.any(FormData)]);
});
