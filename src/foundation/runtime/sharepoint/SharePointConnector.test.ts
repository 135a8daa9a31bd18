// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LocalStore } from '../../state/storage/LocalStore';

/**
 * Runs the connector against a fake parent window and checks the messages that it posts there.
 * Importing the module is what installs the navigation hook and the message listener and sends the
 * registration, so each test starts from a fresh import, made after the globals are stubbed. The
 * first entry of `sent()` is therefore the "register" message, and what a test triggers comes
 * after it. Messages in the other direction are faked as window events.
 */
const host = { postMessage: vi.fn() };
const sent = () => host.postMessage.mock.calls.map(([text]) => JSON.parse(text));
/**
 * A string goes out as it is, so that a test can send text that is not JSON. `source` is read-only
 * on a MessageEvent, and its constructor does not take a plain object like `host`, so an own
 * property covers it.
 */
const receive = (data: unknown, source: unknown = host) => {
  const event = new MessageEvent('message', { data: typeof data === 'string' ? data : JSON.stringify(data) });
  Object.defineProperty(event, 'source', { value: source });
  window.dispatchEvent(event);
};

beforeEach(async () => {
  vi.resetModules();
  localStorage.clear();
  host.postMessage.mockClear();
  vi.stubGlobal('parent', host);
  // Must exist before the import below, which assigns `beforeNavigation` to it.
  vi.stubGlobal('NavigationMgr', {});
  Object.assign(we, {
    authMgr: { hasUser: () => true },
    api: { logout: () => ({ done: (callback: () => void) => callback() }) },
    util: { ui: { getEmbedModeLink: (address: string, mode: string) => `${address}?embedMode=${mode}` } },
  });
  await import('./SharePointConnector');
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('registers with the host page, and lets it open all link targets', () => {
  // The event refers to itself, so `JSON.stringify` would throw if the connector left it in the
  // data.
  const event: { self?: object } = {};
  event.self = event;
  const answer = NavigationMgr.beforeNavigation?.('https://app.example/a', {
    options: { title: 'A' },
    event,
  });
  expect(answer).toBe(false);
  expect(sent()).toEqual([
    { command: 'register', url: location.href, data: { loggedIn: true } },
    {
      command: 'openDialog',
      url: 'https://app.example/a?embedMode=sharepoint-dialog',
      data: { options: { title: 'A' } },
    },
  ]);
});

it('opens no dialog for the navigation after a single sign-on', () => {
  const key = 'SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN';
  FlagMgr.setDeployedFlags([key.toLowerCase()]);
  LocalStore.setItem(key, true);
  const navigate = () => NavigationMgr.beforeNavigation?.('https://app.example/a');
  // The entries are evaluated in order. The first call finds the stored mark, clears it and posts
  // nothing, so the count stays at 1, the registration. The second call finds no mark and posts
  // "openDialog", which makes 2.
  expect([navigate(), sent().length, navigate(), sent().length]).toEqual([false, 1, false, 2]);
});

it('a setting limits the messages to named hosts', async () => {
  // The hosts are read when the connector is created. The option must therefore be set after the
  // reset and before the import, on the `testConfig` that this new import shares.
  vi.resetModules();
  host.postMessage.mockClear();
  const { testConfig } = await import('../../app/testConfig');
  Object.assign(testConfig, { options: { sharePointHosts: ['https://kvor.example'] } });
  await import('./SharePointConnector');
  Object.assign(testConfig, { options: undefined });
  expect(host.postMessage.mock.calls.map(([, origin]) => origin)).toEqual(['https://kvor.example']);
});

it('only follows commands of the host page', () => {
  const { classList } = document.documentElement;
  // The first text fails to parse, and the second message has no `data` to read `visible` from.
  // Both errors end in the connector's catch. The third message is well formed but comes from
  // another window.
  receive('hello');
  receive({ command: 'setScrollbar' });
  receive({ command: 'setScrollbar', data: { visible: false } }, window);
  expect(classList.contains('embed-hide-scroll')).toBe(false);
  receive({ command: 'setScrollbar', data: { visible: false } });
  expect(classList.contains('embed-hide-scroll')).toBe(true);
  receive({ command: 'setScrollbar', data: { visible: true } });
  expect(classList.contains('embed-hide-scroll')).toBe(false);

  // The stubbed logout runs its callback at once, so the address is already stored on the next
  // line.
  receive({ command: 'tn_logout', url: 'https://app.example/news' });
  expect(LocalStore.getItem('after-signin-url')).toBe('https://app.example/news');
});
