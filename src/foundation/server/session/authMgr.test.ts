// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { App } from '../../app/App';
import { Deferred } from '../../app/Deferred';
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import { growlStore } from '../../app/growlStore';
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import { LocalStore } from '../../state/storage/LocalStore';
import type { MenuItem, SessionInfo, User } from '../records';
import { getRequestBuilder } from '../rest/requestBuilderStore';
import { authMgr } from './authMgr';
import { setLocations } from './setLocations';
import { startUp } from './startUp';

/**
 * Intercepts requests at the runtime adapter, below the request builder, so the tests see the
 * final request and nothing reaches a network.
 */
const fetch = vi.spyOn(getRuntimeAdapter(), 'fetch');
/**
 * Makes a new `Response` for each call, because a body can be read only once.
 */
const answerWith = (body: unknown) => fetch.mockImplementation(async () => Response.json(body));

const config = { flags: ['campaigns'], availableLocales: ['en_US'], defaultLocale: 'en_US' };
const branch = { id: 'b', slug: 'k-vor', name: 'K-VOR', config };
const user = {
  id: 'u',
  branch,
  config: { flags: ['preview'], locale: 'en_US' },
  profile: {},
  rights: ['ACCESS_ADMIN'],
} as unknown as User;
const signedOut: SessionInfo = { app: {}, versions: { backend: '1' } };
/**
 * Differs from `signedOut` by the user, and by the id and token that come with one. The tests
 * switch between these two records.
 */
const signedIn: SessionInfo = { ...signedOut, sessionID: 's', csrfToken: 'c', user };

beforeEach(() => {
  vi.useFakeTimers();
  we.urlParameters = {};
  // `authMgr` is a single object with state shared by all tests, so the session of the previous
  // test has to be cleared first.
  authMgr._applySessionInfo(null);
  fetch.mockReset();
  // Has to follow `mockReset`, which would remove this answer again.
  answerWith(signedOut);
  history.replaceState(null, '', '/');
});
afterEach(() => void vi.useRealTimers());

test('a session restores its user and flags after a reload, and ends with a response without a user', async () => {
  authMgr._applySessionInfo(signedIn);
  expect([
    authMgr.getUserId(),
    authMgr.hasFlag(FeatureFlag.PREVIEW),
    authMgr.hasFlag(FeatureFlag.CAMPAIGNS),
  ]).toEqual(['u', true, true]);

  const stored = LocalStore.getItem('sessionInfo');
  authMgr._applySessionInfo(null);
  // Puts the stored record back after the state has been cleared, which is how things are after a
  // reload: storage is filled, memory is empty.
  LocalStore.setItem('sessionInfo', stored);
  await startUp();
  expect([authMgr.getSessionID(), authMgr.getCsrfToken(), authMgr.hasRight('ACCESS_ADMIN')]).toEqual([
    's',
    'c',
    true,
  ]);
  // A stored session is enough to start, without asking the backend.
  expect(fetch).not.toHaveBeenCalled();

  // The id alone does not keep anybody signed in: without a user, the token and the stored record
  // go as well.
  authMgr._applySessionInfo({ ...signedOut, sessionID: 'left over' });
  expect([authMgr.hasUser(), authMgr.getCsrfToken(), LocalStore.getItem('sessionInfo')]).toEqual([
    false,
    undefined,
    null,
  ]);
});

test('a session with a pending step is kept for the next start, and resetting it restores the previous one', () => {
  // Deployed flags hold without a user, so `custom_css` must still be on below, when only the id
  // `t` is known.
  FlagMgr.setDeployedFlags(['custom_css']);
  authMgr.applyTemporarySessionInfo({ sessionID: 't' });
  expect([authMgr.hasUser(), authMgr.getUser()]).toEqual([true, undefined]);
  // Applying the stored record stands for the next start of the app.
  authMgr._applySessionInfo(LocalStore.getItem('sessionInfo'));
  expect([authMgr.getSessionID(), authMgr.hasFlag(FeatureFlag.CUSTOM_CSS)]).toEqual(['t', true]);
  authMgr.resetTemporarySessionInfo();
  expect(authMgr.hasUser()).toBe(false);

  authMgr._applySessionInfo({ ...signedOut, app: { onboarding: { views: [] } } });
  // Changes the id of a signed-out session. The stored record must then hold both the new id and
  // the onboarding views applied before it.
  authMgr.patchSessionID('by cookie');
  const stored = LocalStore.getItem<SessionInfo>('sessionInfo');
  authMgr._applySessionInfo(signedOut);
  authMgr._applySessionInfo(stored);
  expect([authMgr.getSessionID(), authMgr.hasOnboardingConfig()]).toEqual(['by cookie', true]);

  authMgr._applySessionInfo(signedIn);
  authMgr.applyTemporarySessionInfo({ sessionID: 't' });
  authMgr.resetTemporarySessionInfo();
  // The second reset finds nothing to restore and must leave session `s` alone.
  authMgr.resetTemporarySessionInfo();
  expect(authMgr.getSessionID()).toBe('s');
});

test('requests have the current session, and the public token only while nobody is signed in', async () => {
  const token = vi.spyOn(App, 'publicAreaToken', 'get').mockReturnValue('public');
  await startUp();
  // Fetches the builder anew for each request, and the options must reflect the session at that
  // moment: the same function gives the public token first and the session id later.
  const build = () => getRequestBuilder().buildRequest({ endpoint: '/api/menu' }).url;
  expect(build().search).toBe('?token=public');
  authMgr._applySessionInfo(signedIn);
  expect(build().href).toBe('https://backend.example/api/menu;wesessid=s');
  token.mockRestore();
});

test('shows an error from the start URL without its message and markup, and removes it from the URL', async () => {
  const show = vi.fn();
  const error = {
    type: 'SSOCanceledException',
    message: '100% <img src=x onerror=alert(1)>no',
    input: ['<b>x</b>'],
  };
  for (const value of [JSON.stringify(error), encodeURIComponent(JSON.stringify(error))]) {
    history.replaceState(null, '', '/news?error=…');
    we.urlParameters = { error: value };
    await startUp();
    expect(location.href).toBe(`${location.origin}/news`);
    // `waitFor` repeats the callback until it passes and moves the fake timers on between tries.
    // The error may thus appear some time after `startUp` has resolved.
    await vi.waitFor(() => {
      growlStore.set({ show });
      expect(show).toHaveBeenLastCalledWith(
        { type: 'SSOCanceledException', message: undefined, input: ['x'] },
        { type: 'error' },
      );
    });
    // Without this, the second form of the value could pass thanks to the call made for the first.
    show.mockClear();
  }
});

test('the app stays in its embed mode after a failed single sign-on', async () => {
  history.replaceState(null, '', '/?embedMode=sharepoint&error=x');
  we.urlParameters = { embedMode: 'sharepoint', error: 'x' };
  await startUp();
  // Only `error` is taken out of the query; the other parameters stay.
  expect(location.search).toBe('?embedMode=sharepoint');
});

test('a tab does not overwrite a session that another tab has stored', () => {
  authMgr._applySessionInfo(signedIn);
  // Writing to the store directly plays the other tab: this tab's memory still has session `s`,
  // while storage now belongs to `other`.
  LocalStore.setItem('sessionInfo', { ...signedIn, sessionID: 'other' });
  authMgr.setCsrfToken('new');
  authMgr._applySessionInfo(signedOut);
  expect(LocalStore.getItem('sessionInfo')).toMatchObject({ sessionID: 'other' });
  // A new sign-in in this tab may replace the stored session, unlike the token change and the
  // sign-out before it.
  authMgr._applySessionInfo(signedIn);
  expect(LocalStore.getItem('sessionInfo')).toMatchObject({ sessionID: 's' });
});

test("a signed-out visitor gets the branch's sign-in, or the default one if the backend is slow", async () => {
  const views = [{ id: 'signin' }];
  // The answer contains a user on purpose: a signed-out start may take only the sign-in
  // configuration from it, so `hasUser` has to stay false.
  answerWith({ ...signedIn, app: { onboarding: { views } } });
  await startUp();
  expect([authMgr.getOnboardingView('signin'), authMgr.hasUser()]).toEqual([views[0], false]);
  expect(fetch.mock.lastCall?.[0].credentials).toBe('omit');

  authMgr._applySessionInfo(signedOut);
  // This request never settles, so `startUp` can only finish through its own time limit.
  fetch.mockReturnValue(new Promise(() => {}));
  const start = startUp();
  // The clock has to move before `start` is awaited: with fake timers, the limit would otherwise
  // never be reached and the test would hang.
  await vi.advanceTimersByTimeAsync(5000);
  await start;
  expect(authMgr.getOnboardingConfig()).toBeUndefined();
});

test('updating the user keeps values that only the session has, and notifies listeners', () => {
  authMgr._applySessionInfo(signedIn);
  const changed = vi.fn();
  authMgr.on('userSystemProfileFieldChanged', changed);
  // This record has neither `config` nor `branch`, so the locale and slug checked below can only
  // come from the earlier session.
  authMgr.updateUser({ id: 'u', profile: { firstName: 'Ada' } } as unknown as User);
  expect(changed).toHaveBeenCalledWith(authMgr.getUser());
  expect([authMgr.getUserConfig('locale'), authMgr.getBranch(false)?.slug]).toEqual(['en_US', 'k-vor']);
});

test('reloads the menu after a change, reports only differences, and keeps the old menu if the request fails', async () => {
  authMgr._applySessionInfo(signedIn);
  const item = { id: 'm', isHome: true, installation: { id: 'i' } };
  const calls: Deferred<unknown>[] = [];
  // `push` returns the new length, so the index is that of the deferred just added. Each request
  // thus stays open until the test settles it by its number.
  const call = vi.fn(() => calls[calls.push(new Deferred()) - 1].promise());
  we.api = { call } as unknown as typeof we.api;
  const changed = vi.fn();
  authMgr.on('menuChanged', changed);

  const first = authMgr.getMenuAsync();
  const second = authMgr.refreshMenu();
  authMgr.refreshMenu();
  // The first request is still running, so both refreshes wait for it. They then share `calls[1]`,
  // which is why the next refresh below is `calls[2]`.
  expect(calls).toHaveLength(1);
  const root = { etag: '1', children: { data: [item] } } as unknown as MenuItem;
  calls[0].resolve(root);
  expect(await first).toEqual([item]);
  calls[1].resolve(root);
  await second;
  // The second answer is the same root as the first, so it causes no further event.
  expect(changed).toHaveBeenCalledTimes(1);

  const third = authMgr.refreshMenu();
  calls[2].reject({ type: 'req-abort-bad-connection' });
  expect(await third).toEqual([item]);
  const fourth = authMgr.refreshMenu();
  // An answer without `children` is treated like a failed request: the list with `m` remains.
  calls[3].resolve({});
  expect(await fourth).toEqual([item]);
  expect([authMgr.getHomeMenuItem()?.id, authMgr.getInstallation('i')]).toEqual(['m', item.installation]);
});

test('visitors of the public area get their menu from the session, and changes are reported once', () => {
  const changed = vi.fn();
  authMgr.on('menuChanged', changed);
  const visit = (...ids: string[]) =>
    authMgr._applySessionInfo({
      ...signedOut,
      token: { branch, menuNodes: { data: ids.map(id => ({ id })) } },
    } as unknown as SessionInfo);
  // The first visit brings in `a`, the second changes nothing and the third adds `b`: three
  // sessions, two events.
  for (const ids of [['a'], ['a'], ['a', 'b']]) visit(...ids);
  expect([changed.mock.calls.length, authMgr.getMenuItem('b')?.id]).toEqual([2, 'b']);
});

test('offers an update only if its version is higher', () => {
  const apps = { sections: [], recommendedVersion: { ios: '' } };
  authMgr._applySessionInfo({
    ...signedIn,
    user: { ...user, branch: { ...branch, apps } } as unknown as User,
  });
  Object.assign(we, { native: 'ios', platform: 'ios' });
  // As text, 4.10.0 would sort before 4.7.000, so these cases need a numeric comparison. The
  // single 5 shows that missing parts do no harm.
  const offers = ['4.7.000', '4.10.0', '4.6.9', '5'].map(version => {
    // Changes the object inside the applied session, so the next check sees the new version
    // without another `_applySessionInfo`.
    apps.recommendedVersion.ios = version;
    return authMgr.isUpdateAvailable();
  });
  // Restored before the assertion, so that a failure here does not leave the following tests in a
  // native app.
  Object.assign(we, { native: false, platform: 'web' });
  expect(offers).toEqual([false, true, false, true]);
});

test('the document only has the classes of the current locations', () => {
  setLocations(['Berlin']);
  setLocations(['Berlin', 'New York']);
  setLocations(['New York']);
  // Compares the whole attribute, so a class left over from Berlin would fail. The name is in
  // lower case, with a hyphen for the space.
  expect(document.documentElement.className).toBe('location-new-york');
});
