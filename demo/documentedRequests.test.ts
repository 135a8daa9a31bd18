import { Hono } from 'hono';
import { expect, it } from 'vitest';
import { documentedRequests, findUndocumented } from './documentedRequests';
import { Api } from './http/api';
import { ROUTES } from './routes';
import { seedState } from './seed';

const signatures = (requests: { method: string; path: string }[]) =>
  [
    ...new Set(requests.map(({ method, path }) => `${method} ${path.replace(/:\w+|\{\w+\}|\bme\b/g, '{}')}`)),
  ].sort();

it('docs/backend.md describes the requests of the demo, and no others', () => {
  const hono = new Hono();
  const api = new Api(hono, seedState({}));
  for (const register of ROUTES) register(api);
  const implemented = hono.routes.filter(
    ({ path }) => !path.startsWith('/demo/') && path !== '/src/app.json',
  );
  expect(signatures(documentedRequests)).toEqual(signatures(implemented));
});

it.each([
  ['GET', '/api/posts/5/likes;wesessid=s?limit=3', undefined],
  ['PUT', '/api/posts/5/likes', 'PUT /api/posts/5/likes'],
  ['GET', '/api/bookmarks?offset=2&colour=red', 'GET /api/bookmarks with colour'],
])('%s %s', (method, path, missing) => {
  expect(findUndocumented(method, new URL(path, 'https://backend.example'))).toBe(missing);
});
