/** For unit tests: a new navigation manager with its own history, and a simple page for each path. */
import { afterEach, beforeEach, expect, vi } from 'vitest';
import type { NavigationData, Page } from '../page';

// Each test imports the manager again, which takes time.
vi.setConfig({ testTimeout: 30_000 });

const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));
export const settled = () => wait(60);
/** Polls, because the browser changes the history asynchronously. */
export const becomes = <T>(read: () => T, value: T) => expect.poll(read, { interval: 10 }).toEqual(value);

type Listener = (data?: unknown) => void;

function createSession(changes: object) {
  const listeners = new Map<string, Listener>();
  return {
    on: (event: string, listener: Listener) => void listeners.set(event, listener),
    emit: (event: string, data?: unknown) => listeners.get(event)?.(data),
    getUser: (): object | undefined => ({ id: 'u' }),
    hasUser: () => true,
    hasFlag: () => false,
    getBranch: (): object | undefined => undefined,
    getMenuAsync: async () => [],
    getMenuItem: (): object | undefined => undefined,
    getHomeMenuItem: (): object | undefined => undefined,
    isClient: () => true,
    isPrivilegedArea: () => false,
    isAdminPanel: () => false,
    isControlPanel: () => false,
    isAccessPage: () => false,
    ...changes,
  };
}

interface StartOptions {
  mobile?: boolean;
  /** Overrides members of the session manager. */
  session?: object;
}

/**
 * Test paths: "missing" redirects to the home page like an unknown path, "empty" shows a page that redirects itself,
 * "lost" shows nothing, "slow" loads when `deliverSlow` is called, and "openlink/…" is another address of a page.
 */
export async function startNavigation(address: string, { mobile = false, session = {} }: StartOptions = {}) {
  vi.resetModules();
  Reflect.deleteProperty(globalThis, 'NavigationMgr');
  document.body.innerHTML = '<div id="wrapper"></div>';
  history.replaceState(null, '', address);
  const authMgr = createSession(session);
  Object.assign(we, {
    mobile,
    authMgr,
    i18n: { get: (key: string) => key, getContent: (texts: Record<string, unknown>) => texts.en },
    getHomeLink: () => '/home',
    currentURL: undefined,
    _dialogs: undefined,
  });
  const { navigationMgr } = await import('./NavigationMgr');
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  const routed: [path: string, data: NavigationData | null | undefined][] = [];
  const pages: Record<string, Page> = {};
  const pageOf = (path: string): Page =>
    (pages[path] ??= {
      id: path,
      title: path,
      getWidget() {
        this.widget ??= Object.assign(document.createElement('div'), { className: 'page' });
        return this.widget;
      },
      show(): unknown {
        if (path === 'empty') return void setTimeout(() => navigationMgr.goTo('/home'), 10);
        return navigationMgr.show(this);
      },
      _onClose(_event, options) {
        navigationMgr.hideOverlay(this, options);
      },
      dispose() {
        this.widget?.remove();
        this.widget = null;
      },
    });
  // The start can open dialogs, which add history entries, before there are route rules.
  navigationMgr.browserHistory.replace(null, address);
  const onFirst = vi.fn();
  let deliverSlow = () => {};
  const slowCode = new Promise<void>(resolve => {
    deliverSlow = resolve;
  });
  await navigationMgr.init(
    undefined,
    async (path, load, data) => {
      routed.push([path, data]);
      if (path === 'slow') await slowCode;
      if (path === 'missing') navigationMgr.goTo('/home');
      else if (path !== 'lost') await load(pageOf(path), data, `/${path.replace('openlink/', '')}`);
    },
    onFirst,
  );
  await becomes(() => onFirst.mock.calls.length, 1);
  await settled();
  return { navigationMgr, Dialog, authMgr, routed, pageOf, slowCode, deliverSlow };
}

const addListener = vi.spyOn(window, 'addEventListener');

beforeEach(() => {
  window.scrollTo = vi.fn() as typeof window.scrollTo;
});

afterEach(async () => {
  for (const dialog of Object.values(we._dialogs ?? {})) dialog.hide();
  await settled();
  // Removes the previous test's manager from the history events.
  for (const [event, listener] of addListener.mock.calls)
    if (event === 'popstate') window.removeEventListener(event, listener as EventListener);
  addListener.mockClear();
});
