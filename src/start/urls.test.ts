// @vitest-environment jsdom
/** URLs that the start opens: the page that was asked for, and the home page. */
import { expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { testConfig } from '~/foundation/app/testConfig';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { getWantedPage } from '~/navigation/routes/wantedPage';

vi.mock('~/ui/util/ui', () => ({ default: {} }));

test.each([
  ['/content/news/1?a=b#c', '/content/news/1?a=b#c'],
  [`${location.origin}/profile/1`, '/profile/1'],
  ['//elsewhere.example/admin/', undefined],
  ['/.//elsewhere.example/admin/', undefined],
  ['javascript:alert(1)//admin/', undefined],
  ['http://[', undefined],
])('validates the requested page %s', (stored, path) => {
  LocalStore.setItem('after-signin-url', stored);
  expect(getWantedPage()).toBe(path);
  // Reading keeps a valid entry as it was stored, even an absolute URL, and removes a rejected
  // one.
  expect(LocalStore.getItem('after-signin-url')).toBe(path ? stored : null);
});

// The link to a page takes the id of the menu item, 7, and not that of its installation, 9.
test.each([
  ['a folder', { home: { id: '7', nodeType: 'folder' } }, '/content/menu/7'],
  ['a page', { home: { id: '7', installation: { id: '9', pluginID: 'news' } } }, '/content/news/7'],
  ['none', {}, '/profile/1'],
  ['none, without profiles', { options: { disableProfile: true } }, '/about'],
  ['none in the public area', { visitor: 'public' }, '/about'],
  ['none while signed out', { visitor: 'stranger' }, '/'],
])(
  'the home page if the menu has %s',
  async (_name, {
    home,
    options,
    visitor,
  }: {
    home?: object;
    options?: object;
    visitor?: string;
  }, path) => {
    await import('./appFunctions');
    // Also overwrites the options of the previous case with undefined.
    Object.assign(testConfig, { options });
    // Both kinds of visitor have no user; only 'public' sets `isPublic`, which separates '/about'
    // from '/'.
    Object.assign(we, {
      isPublic: visitor === 'public',
      authMgr: { hasUser: () => !visitor, getUserId: () => '1', getHomeMenuItem: () => home },
    });
    expect([App.isPublic, we.getHomeLink()]).toEqual([visitor === 'public', path]);
  },
);
