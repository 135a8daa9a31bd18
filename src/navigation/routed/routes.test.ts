// @vitest-environment jsdom
import { expect, test } from 'vitest';
import '~/foundation/server/session/authMgr';
import { findRoute } from './routes';

/**
 * Looks up each sample path with `findRoute` and checks the chosen route and its parameters. The
 * expected route is itself found through a simple path from `routes`, so the test needs no access
 * to the list of routes. The ID has the 24 letters and digits that `OBJECT_ID` requires.
 */
const id = 'a1B2c3D4e5F6a7B8c9D0e1F2';
const routes = {
  about: '/about/app',
  page: `/content/page/${id}`,
  archive: `/content/news/archive/${id}`,
  post: `/content/news/post/${id}`,
  news: `/content/news/${id}`,
  plugin: `/content/canteen/${id}`,
  notFound: '/nowhere',
};

// Where a longer pattern fails, a shorter one of the same route takes over: `others` is no channel
// type and `create` no object ID, so these parameters are absent.
test.each<[path: string, route: keyof typeof routes, parameters: object]>([
  ['/ABOUT/App/more/', 'about', {}],
  [`/content/page/${id}/i`, 'page', { id }],
  ['/content/page/short', 'notFound', {}],
  [
    `/content/news/Channel/${id}/updates/007/page`,
    'archive',
    { mode: 'Channel', id, type: 'updates', offset: '007' },
  ],
  [`/content/news/archive/${id}/others/3`, 'archive', { mode: 'archive', id }],
  [`/content/news/article/${id}/comments/${id}`, 'post', { type: 'article', id, commentId: id }],
  [`/content/news/article/${id}/comments/create`, 'post', { type: 'article', id }],
  [`/content/news/picture/${id}/likes?a=/b`, 'post', { type: 'picture', id }],
  [`/content/news/${id}`, 'news', { id }],
  [`/content/news/collection/${id}`, 'post', { type: 'collection', id }],
  [`/content/canteen/${id}/menu`, 'plugin', { pluginId: 'canteen', menuItemId: id }],
  ['/', 'notFound', {}],
])('%s opens %s', (path, route, parameters) => {
  const found = findRoute(path);
  // Compares identity, as `findRoute` returns the shared route object.
  expect(found.route).toBe(findRoute(routes[route]).route);
  expect(found.parameters).toEqual(parameters);
});
