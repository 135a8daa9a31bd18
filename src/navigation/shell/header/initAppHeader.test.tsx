// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import '~/foundation/server/api';
import type { User } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';

vi.mock('../../desktop/DesktopHeader', () => ({
  mountDesktopHeader: (element: Element, loggedIn: boolean) => element.append(`signed in: ${loggedIn}`),
}));
document.body.innerHTML = '<div id="wrapper"></div>';
const wrapper = document.getElementById('wrapper') as HTMLElement;
const { initAppHeader } = await import('./initAppHeader');

beforeEach(() => {
  document.getElementById('header')?.remove();
  wrapper.innerHTML = '<div class="page-header-wrapper">Title</div>';
  Object.assign(globalThis, { NavigationMgr: { pageHeaderContainer: wrapper } });
});

test.each([
  ['a signed-out visitor', undefined, false, undefined],
  ['a visitor of the public area', undefined, true, 'signed in: falseTitle'],
  ['a user', { id: 'u' } as User, false, 'signed in: trueTitle'],
])('initialises the desktop header for %s', async (_who, user, isPublic, text) => {
  Object.assign(we, { platform: 'web', mobile: false, isPublic });
  vi.spyOn(authMgr, 'getUser').mockReturnValue(user);
  await initAppHeader();
  const header = document.getElementById('header');
  expect(header?.textContent).toBe(text);
  expect(NavigationMgr.pageHeaderContainer).toBe(header ?? wrapper);
});
