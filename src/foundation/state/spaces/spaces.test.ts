// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred, type DeferredPromise } from '../../app/Deferred';
import { LocalStore } from '../storage/LocalStore';
// Loaded beforehand, so that no test has to wait for them.
import './spaceChanges';

/**
 * Runs the space manager against a small backend made of `answers`, which maps request signatures
 * to responses. `request` records each signature in `requests`, so tests can count what was really
 * sent, and keeps unanswered calls in `open` to be settled by hand. `load` gives a test a fresh
 * manager that has already opened its first space; changes to `answers` that concern the start
 * must come before it.
 */
const get = (href: string) => ({ href: `https://backend.example/${href}`, method: 'GET' });
/**
 * The markup in the name shows whether it was sanitised. There is no link for deleting or for
 * installations, so a test that needs one adds it.
 */
const makeSpace = (id: string) => ({
  id,
  name: `<b>${id}</b>`,
  accessorIDs: ['branch'],
  links: {
    plugins: get(`${id}/plugins`),
    menu: get(`${id}/menu`),
    patch_menu: get(id),
    update_space: get(id),
  },
});
const news = { id: 'news', installations: { total: 1 } };

/** Responses by request signature; a request without one stays pending until the test settles it. */
let answers: Record<string, unknown>;
let requests: string[];
let open: Record<string, Deferred<unknown>>;

function request(signature: string): DeferredPromise<unknown> {
  requests.push(signature);
  const call = new Deferred<unknown>();
  // Answers a turn later, so that simultaneous calls meet a request that is still running. The
  // copy matters because space names are sanitised in place, which would otherwise change the
  // fixtures.
  if (signature in answers) setTimeout(() => call.resolve(structuredClone(answers[signature])));
  else open[signature] = call;
  return call.promise();
}

async function load() {
  // The state and the cached tasks live in modules, so they have to be imported anew to start
  // empty. `localStorage` is kept, which lets a test load twice and find the stored space.
  vi.resetModules();
  for (const name of ['spaceMgr', 'util'] as const) Reflect.deleteProperty(trovane, name);
  const { spaceMgr } = await import('.');
  await vi.waitFor(() => expect(spaceMgr.getCurrentSpace()).toBeDefined());
  // Listeners hear of it a turn later.
  await new Promise(resolve => setTimeout(resolve));
  return spaceMgr;
}

beforeEach(() => {
  localStorage.clear();
  requests = [];
  open = {};
  const data = ['branch', 's1', 's2'].map(makeSpace);
  answers = {
    'spaces 10 0': { data, total: 3, offset: 0, hasOnlyOneSpace: false },
    'spaces 10 10': { data: [], total: 3, offset: 10, hasOnlyOneSpace: false },
  };
  for (const space of data) answers[`space ${space.id}`] = space;
  for (const id of ['all', 'branch', 's1', 's2']) answers[`${id}/plugins`] = { data: [news, { id: 'chat' }] };
  Object.assign(we, {
    i18n: { get: () => 'All spaces' },
    util: { ui: { sanitize: (text: string) => text.replace(/<[^>]*>/g, '') } },
    authMgr: {
      hasUser: () => true,
      isTemporaryUser: () => false,
      // The entry for the whole branch takes its links from here, so its plugins are requested as
      // `all/plugins`.
      getBranch: () => ({ id: 'branch', links: makeSpace('all').links }),
      resetInstallations: vi.fn(),
      overwritePlugins: vi.fn(),
    },
    api: {
      getSpaces: ({ limit, offset }: { limit: number; offset: number }) =>
        request(`spaces ${limit} ${offset}`),
      getSpace: (id: string) => request(`space ${id}`),
      call: (path: string) => request(path),
      // Rejects the open call whose promise this is; calls that are already answered are not
      // affected.
      abortCall: (call: object) => {
        for (const pending of Object.values(open)) if (pending.promise() === call) pending.reject('aborted');
      },
    },
  });
});

test('the list starts with the whole branch, and simultaneous calls share one request', async () => {
  const spaceMgr = await load();
  const [first, again] = await Promise.all([spaceMgr.getSpaces(), spaceMgr.getSpaces()]);
  expect(first).toEqual(again);
  expect(first.data?.map(({ name }) => name)).toEqual(['All spaces', 'branch', 's1', 's2']);
  expect(first.total).toBe(4);
  expect((await spaceMgr.getSpaces({ suppressAllSpace: true })).total).toBe(3);
  expect(await spaceMgr.getSpaces({ offset: 10 })).toMatchObject({ data: [], total: 4 });
  // Includes the request sent during `load`: all calls with the default limit and offset share it,
  // even when their options for the branch entry differ.
  expect(requests.filter(signature => signature === 'spaces 10 0')).toHaveLength(1);
  await spaceMgr.refreshSpaces();
  expect(requests.filter(signature => signature === 'spaces 10 0')).toHaveLength(2);
});

test('a listener can veto a switch; otherwise the plugins are loaded and the space is stored', async () => {
  const spaceMgr = await load();
  const changed = vi.fn();
  const veto = (attempt: { veto: () => void }) => attempt.veto();
  spaceMgr.on('currentSpaceChanged', changed);
  spaceMgr.on('currentSpaceChangeAttempt', veto);
  // The vetoed switch resolves with the space that stays, here the whole branch.
  expect((await spaceMgr.switchSpace('s1'))?.id).toBe('all');
  spaceMgr.off('currentSpaceChangeAttempt', veto);

  await spaceMgr.switchSpace('s1');
  expect(spaceMgr.getCurrentSpace()).toMatchObject({ id: 's1', name: 's1' });
  // `chat` has no installations, so the filter for installed plugins leaves only `news`.
  expect(we.authMgr.overwritePlugins).toHaveBeenLastCalledWith([news]);
  expect(LocalStore.getItem('selectedSpaceID')).toBe('s1');
  await vi.waitFor(() => expect(changed).toHaveBeenCalledOnce());
  expect(changed.mock.lastCall?.[0]).toMatchObject({ oldValue: { id: 'all' }, newValue: { id: 's1' } });

  const next = await load();
  // The manager opens the default space first and the stored one afterwards, so the test has to
  // wait for the second switch.
  await vi.waitFor(() => expect(next.getCurrentSpace()?.id).toBe('s1'));
});

test('the later of two switches wins, even while the first still loads its plugins', async () => {
  const spaceMgr = await load();
  // Without an answer, the request for `s1` stays open until the switch to `s2` cancels it.
  delete answers['space s1'];
  const cancelled = spaceMgr.switchSpace('s1').then(null, reason => reason);
  await spaceMgr.switchSpace('s2');
  expect(await cancelled).toBe('aborted');
  expect(spaceMgr.getCurrentSpace()?.id).toBe('s2');

  // The cancelled request was rejected and is not reused, so `s1` is requested again. This time
  // the space arrives and only its plugins are left waiting.
  answers['space s1'] = makeSpace('s1');
  delete answers['s1/plugins'];
  const slow = spaceMgr.switchSpace('s1');
  await vi.waitFor(() => expect(open['s1/plugins']).toBeDefined());
  await spaceMgr.switchSpace('branch');
  const overwritePlugins = vi.spyOn(we.authMgr, 'overwritePlugins').mockClear();
  open['s1/plugins'].resolve({ data: [] });
  // The overtaken switch resolves with the space that is current by now, and its late plugins are
  // not used.
  expect((await slow)?.id).toBe('branch');
  expect(overwritePlugins).not.toHaveBeenCalled();
});

test('the only space is always the current one', async () => {
  answers['spaces 10 0'] = { data: [makeSpace('branch')], total: 1, offset: 0, hasOnlyOneSpace: true };
  const spaceMgr = await load();
  // The switch loads `s1`, but the single entry of the list is made current instead.
  await spaceMgr.switchSpace('s1');
  expect(spaceMgr.getCurrentSpace()).toMatchObject({ id: 'branch', name: 'branch' });
});

test("permissions follow from the links in the backend's records", async () => {
  const spaceMgr = await load();
  // The whole branch is current here. Its links include `patch_menu`, yet its menu cannot be
  // updated; the editor opens because there are known spaces.
  expect([spaceMgr.canUpdateMenu(), spaceMgr.canAccessNavEditor()]).toEqual([false, true]);
  expect(spaceMgr.canInstallPluginTo('chat', 's1')).toBe(false);
  expect(spaceMgr.canInstallPluginTo('chat', 'branch')).toBe(true);
  expect(spaceMgr.canInstallPluginTo('news', 's1')).toBe(true);
  expect(spaceMgr.canCreateSpace()).toBe(false);
  await expect(spaceMgr.createSpace({})).rejects.toThrow('Unable to create space.');
  await expect(spaceMgr.getSpace('')).rejects.toThrow('Invalid spaceId: ');
  // Thrown directly, unlike the two rejections above, so the call has to be wrapped in a function.
  expect(() => spaceMgr.getInstallations('news')).toThrow('Action "installations_administrated" not found.');
});

test('menu and installations of a space are cached until they are changed', async () => {
  const plugins = [{ ...news, availableInPublicArea: true }];
  const installations = [{ id: 'open', visibleInPublicArea: true }, { id: 'closed' }];
  const space = makeSpace('s1');
  Object.assign(answers, {
    'space s1': { ...space, links: { ...space.links, installations_administrated: get('s1/installations') } },
    's1/plugins': { data: plugins },
    's1/installations': { data: installations },
    's1/menu': { id: 'root' },
    s1: {},
    created: { id: 'new' },
  });
  Object.assign(we.api, { createSpaceInstallation: () => request('created') });
  Object.assign(we.authMgr, { getPlugins: () => plugins });
  const spaceMgr = await load();
  await spaceMgr.switchSpace('s1');
  const read = async () => {
    expect(await spaceMgr.getMenu()).toEqual({ id: 'root' });
    // `closed` is dropped because it lacks `visibleInPublicArea`.
    expect(await spaceMgr.getPublicInstallations()).toEqual([installations[0]]);
    return ['s1/menu', 's1/installations'].map(path => requests.filter(sent => sent === path).length);
  };
  await read();
  expect(await read()).toEqual([1, 1]);
  expect(await spaceMgr.createInstallation(news, {})).toEqual({ id: 'new' });
  // A new installation makes the list of installations load again, but not the menu.
  expect(await read()).toEqual([1, 2]);
  await spaceMgr.updateMenu({});
  // The menu update drops the menu, and the plugin reload that follows drops the installations of
  // `news` too, so both counts rise by one.
  expect(await read()).toEqual([2, 3]);
});
