// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type FakeShellOptions, installNativeBridge } from '../../../../e2e/fakes/nativeBridge';
import type { StackEntry } from '../../app/navigationGlobals';
import { readWantedURL } from '../../state/storage/wantedPage';

/**
 * Vitest moves `vi.mock` to the top, but its factory runs only when the module is first imported.
 * The dynamic imports below come after this constant, so it can be read by then; a static import
 * of `NativeShell` would be too early.
 */
const runSignInAction = vi.fn();
vi.mock('./runSignInAction', () => ({ runSignInAction }));
// Loaded beforehand, so that no test has to wait for them.
await Promise.all([import('./NativeShell'), import('./NativeRuntime')]);

/**
 * The page on show unless a test replaces it. History, `page` and `getPage` share this one object.
 */
const feed: StackEntry = { id: 'feed' };
const storage = new Map<string, unknown>();
const goTo = vi.fn();
let user: { id: string; pushChannel?: string } | undefined;

/** Starts the shell's connection as when the first page is shown. */
async function start(options: FakeShellOptions = {}) {
  // Android is the default because the tests of the back button and of pausing need it.
  const { platform = 'android' } = options;
  installNativeBridge(options);
  Object.assign(we, { native: platform, platform });
  // Imported again for each test, because `resetModules` has dropped the earlier copies. The
  // adapter has to be set in the same fresh set of modules, or `NativeShell` would not see it.
  const { NativeShell } = await import('./NativeShell');
  const { NativeRuntime } = await import('./NativeRuntime');
  const { setRuntimeAdapter } = await import('../RuntimeAdapter');
  setRuntimeAdapter(NativeRuntime);
  const native = new NativeShell();
  native.init();
  return native;
}

beforeEach(() => {
  // A fixed start makes stored times predictable: something that happens 102 ms later is saved as
  // 1000102.
  vi.useFakeTimers({ now: 1_000_000 });
  // The modules keep state between calls, such as which messages were seen, and without this it
  // would leak into the next test.
  vi.resetModules();
  storage.clear();
  goTo.mockClear();
  runSignInAction.mockClear();
  user = { id: '2' };
  Object.assign(we, {
    _dialogs: {},
    urlParameters: {},
    ui: { nav: {} },
    i18n: { get: (key: string) => key },
    authMgr: { getUser: () => user, hasUser: () => !!user },
    storageMgr: {
      getItem: (key: string) => storage.get(key) ?? null,
      setItem: (key: string, value: unknown) => storage.set(key, value),
    },
    util: {
      common: { parseURLParams: (query: string) => Object.fromEntries(new URLSearchParams(query)) },
      ui: { parseInternalLink: (_element: null, link: string) => link.split('trovane:/')[1] ?? null },
    },
  });
  const nothing = () => undefined;
  // A copy, so that methods replaced on it during a test are gone once the stubs are removed.
  vi.stubGlobal('console', { ...console });
  vi.stubGlobal('NavigationMgr', {
    goTo,
    history: [feed],
    page: feed,
    getPage: () => feed,
    getAllOverlays: () => [],
    canOpenSidebar: () => false,
    hideAllOverlays: nothing,
    hideAllDialogs: nothing,
    hideAllTabs: nothing,
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  globalThis.nativeBridgeOne = undefined;
  Object.assign(we, { native: false, platform: 'web' });
});

/**
 * Lists the calls to one module with their first value: `tn_parse.subscribe` with `user_2` becomes
 * `subscribe user_2`.
 */
const namesOf = (module: string) =>
  fakeShell.calls
    .filter(({ name }) => name.startsWith(module))
    .map(({ name, values }) => `${name.slice(module.length)} ${values[0]}`);

describe('push messages', () => {
  // Returns the targets of all navigations in the test so far, not only of this message. Even a
  // wait of 0 lets pending promises and due timers run.
  const push = async (notificationID: string, wait = 0) => {
    fakeShell.pushMessage({ notificationID, link: `trovane://content/${notificationID}` });
    await vi.advanceTimersByTimeAsync(wait);
    return goTo.mock.calls.flat();
  };

  it('open after a tap that resumed the app, once per resume', async () => {
    await start();
    // Starting the app counts as a resume, so the first message opens without one.
    expect(await push('1')).toEqual(['/content/1']);
    expect(await push('2'), 'the app was in use').toEqual(['/content/1']);
    fakeShell.resume();
    // Message 2 was not opened the first time but was remembered, so it is skipped even after a
    // resume. It does not use up that resume either, which is why 3 still opens.
    expect(await push('2'), 'seen before').toEqual(['/content/1']);
    expect(await push('3')).toEqual(['/content/1', '/content/3']);
  });

  it('open after the sign-in if the session has ended', async () => {
    // Stands for an ended session: the target is stored for later instead of being opened.
    Object.assign(we, { isPublic: true });
    await start();
    await push('1');
    Object.assign(we, { isPublic: false });
    // Read through a copy of the module from before the reset, so the target must be kept outside
    // the module's memory.
    expect(readWantedURL()).toBe('/content/1');
  });

  it('wait for the resume event of their tap, but not longer than a few seconds', async () => {
    const native = await start();
    // By now the start is too long ago to count as the resume of a tap.
    await vi.advanceTimersByTimeAsync(60_000);
    expect(await push('1', 4000)).toEqual([]);
    // A message that expired without a resume must not count as the first one opened.
    expect(native.isInitialPush).toBe(true);
    expect(await push('2', 1000)).toEqual([]);
    // Here the event comes a second after the message, which is still in time.
    fakeShell.resume();
    await vi.advanceTimersByTimeAsync(200);
    expect(goTo).toHaveBeenCalledWith('/content/2');
  });

  it('ask before they discard unsaved changes', async () => {
    const close = vi.fn();
    const ask = vi.fn();
    const editor: StackEntry = { id: 'editor', hasChanged: () => true, _onClose: close };
    Object.assign(NavigationMgr, { getAllOverlays: () => [editor], confirmChangeDiscard: ask });
    await start();
    expect(await push('1')).toEqual([]);
    // The first argument is what runs once the user agrees; calling it by hand stands for that
    // answer.
    const [discard] = ask.mock.lastCall as [() => void];
    discard();
    expect(close).toHaveBeenCalledWith(undefined, { skipTransition: true }, true);
    expect(goTo).toHaveBeenCalledWith('/content/1');
  });

  it('are ignored right after the app has reloaded', async () => {
    // 1.5 seconds before the test's clock, which is recent enough for the message to be dropped.
    storage.set('time_of_last_reload', Date.now() - 1500);
    await start();
    expect(await push('1')).toEqual([]);
  });
});

describe('links that open the app', () => {
  // Sends the links 200 ms apart and checks that navigation comes 500 ms after the last one: 200 +
  // 299 ms are too early, and one more is enough. It expects no navigation before that, so it
  // cannot be used again in a test that has already navigated.
  const open = async (...urls: string[]) => {
    for (const url of urls) {
      fakeShell.openLink(url);
      await vi.advanceTimersByTimeAsync(200);
    }
    await vi.advanceTimersByTimeAsync(299);
    expect(goTo).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
  };

  it('only open the first of several in a row', async () => {
    await start();
    // The first link has a foreign scheme and does not count, so `content/1` wins. Unlike push
    // messages, these links reach `goTo` without a leading slash.
    await open('https://other', 'trovane://content/1', 'ixaemployeeapp://content/2', 'trovane-trovane://x');
    expect(goTo.mock.calls).toEqual([['content/1']]);
  });

  it('run a sign-in action only while nobody is signed in, and only once', async () => {
    user = undefined;
    // Claims a user although `getUser` returns none, so the decision has to rest on `getUser`.
    we.authMgr.hasUser = () => true; // a sign-in step is open
    await start();
    await open('trovane://signin?action=signin&identifier=ada');
    expect(runSignInAction).toHaveBeenCalledWith({ action: 'signin', identifier: 'ada' });
    expect(goTo).not.toHaveBeenCalled();
    // There is still no user, yet the action does not run again, and the link opens normally.
    await open('trovane://content/1');
    expect(runSignInAction).toHaveBeenCalledOnce();
    expect(goTo).toHaveBeenCalledWith('content/1');
  });
});

describe('push channels', () => {
  it('unsubscribe the previous users before subscribing the current one', async () => {
    // The empty channel must be left alone. Both old users have to be gone before the new one is
    // added, or the phone would get their messages, too.
    await start({ channels: ['', 'user_1', 'user_0'] });
    await vi.advanceTimersByTimeAsync(110);
    expect(namesOf('tn_parse.')).toEqual(['unsubscribe user_1', 'unsubscribe user_0', 'subscribe user_2']);
  });

  it("subscribe after a delay on an iPhone's first registration", async () => {
    await start({ platform: 'ios' });
    // Just short of the delay: nothing may be subscribed yet, and 10 ms later it must be.
    await vi.advanceTimersByTimeAsync(2599);
    expect(fakeShell.channels).toEqual([]);
    await vi.advanceTimersByTimeAsync(10);
    expect(fakeShell.channels).toEqual(['user_2']);
    // The time of the registration, 102 ms after the start and so well before the subscription.
    expect(fakeShell.preferences.parse_registered).toBe('1000102');
  });
});

describe("Android's back button", () => {
  // Everything is open at once, and each press may close just one thing. The list of names at the
  // end is the order of precedence.
  it('closes the topmost element first', async () => {
    await start();
    const closed: string[] = [];
    const close = (name: string) => () => void closed.push(name);
    vi.stubGlobal('pswp', { close: close('photo') });
    // Imported here to get the same fresh module that `NativeShell` uses; an import at the top
    // would fill a different list.
    (await import('../openModals')).addOpenModal(close('modal'));
    // The last dialog is the topmost, so `below` must not appear in the result. `preventHide` does
    // not protect a dialog from the back button.
    we._dialogs = {
      a: { options: {}, cancel: close('below') },
      b: { options: { preventHide: true }, cancel: close('dialog') },
    } as never;
    const overlay = {
      id: 'profile',
      _onClose: close('overlay'),
      _isSearchOpen: () => true,
      _closeSearch: close('search'),
    };
    NavigationMgr.getPage = () => overlay;
    document.body.innerHTML = '<input role="combobox" aria-expanded="true">';
    const list = document.querySelector('input')!;
    list.focus();
    // An open list gets Escape and closes itself. Setting `aria-expanded` to false lets the next
    // press move on to the dialog.
    list.addEventListener('keydown', event => {
      closed.push(event.key);
      event.preventDefault();
      list.setAttribute('aria-expanded', 'false');
    });
    fakeShell.pressBack();
    // The fake viewer does not remove itself, so without this every press would close the photo
    // again. The dialogs and the search are cleared by hand below for the same reason.
    vi.stubGlobal('pswp', undefined);
    fakeShell.pressBack();
    fakeShell.pressBack();
    we._dialogs = {};
    fakeShell.pressBack();
    fakeShell.pressBack();
    overlay._isSearchOpen = () => false;
    fakeShell.pressBack();
    expect(closed).toEqual(['photo', 'Escape', 'dialog', 'modal', 'search', 'overlay']);
  });

  it('opens the menu once before leaving the app', async () => {
    await start();
    let isOpen = false;
    const sidebar = { id: 'sidebar', _onClose: () => (isOpen = false) };
    NavigationMgr.getPage = () => (isOpen ? sidebar : feed);
    NavigationMgr.canOpenSidebar = () => !isOpen;
    NavigationMgr.openSidebar = async () => void (isOpen = true);
    const seen: boolean[] = [];
    // The first press opens the menu and the second closes it. The third must not open it again
    // but only warns, and the fourth leaves the app.
    for (let press = 0; press < 4; press += 1) {
      fakeShell.pressBack();
      seen.push(isOpen);
    }
    expect([seen, fakeShell.hasLeft]).toEqual([[true, false, false, false], true]);
  });

  it('does not open the menu behind the screen lock', async () => {
    await start();
    // The sidebar claims that it can open, so only the page's id can keep it shut.
    NavigationMgr.getPage = () => ({ id: 'lock' });
    NavigationMgr.canOpenSidebar = () => true;
    NavigationMgr.openSidebar = vi.fn();
    fakeShell.pressBack();
    fakeShell.pressBack();
    expect(fakeShell.hasLeft).toBe(true);
    expect(NavigationMgr.openSidebar).not.toHaveBeenCalled();
  });

  it('leaves the app on the second press, unless there was a tap in between', async () => {
    await start();
    fakeShell.pressBack();
    // Cards stop their clicks.
    const card = document.body.appendChild(document.createElement('article'));
    // A listener that waits for clicks to bubble up would miss this tap, so it has to be noticed
    // in the capture phase.
    card.addEventListener('click', event => event.stopPropagation());
    card.click();
    fakeShell.pressBack();
    // The tap cancelled the first press, so the second one warns again instead of leaving.
    expect([fakeShell.hasLeft, namesOf('notifications.')]).toEqual([
      false,
      ['toast native.quit', 'toast native.quit'],
    ]);
    // No tap since the last warning, so this press leaves.
    fakeShell.pressBack();
    expect(fakeShell.hasLeft).toBe(true);
  });
});

it('stops videos when Android pauses the app', async () => {
  await start();
  document.body.innerHTML = `<div class="video replaced">
    <iframe id="tube" src="https://www.youtube.com/embed/x"></iframe><iframe id="other" src="about:blank"></iframe></div>`;
  // Taking a frame out of the page ends its playback. Only the video's frame is removed, at once,
  // and it is back within 10 ms. It is added at the end, hence the changed order below.
  fakeShell.pause();
  expect(document.getElementById('tube')).toBeNull();
  await vi.advanceTimersByTimeAsync(10);
  expect([...document.querySelectorAll('iframe')].map(({ id }) => id)).toEqual(['other', 'tube']);
  expect(we.appState).toBe('paused');
});
