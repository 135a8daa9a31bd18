// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Installation, MenuItem, Plugin } from '~/foundation/server/records';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/i18n';
import { container, getTitle, resetRoute, showRoute } from '~/navigation/routed/testRoute';

/**
 * Tests the plugin route by opening its path with mocked server calls. The menu item and its
 * installation resolve in the same way in each test, and the value returned by `authMgr.getPlugin`
 * decides whether the custom element or the not-found page appears. Errors are observed through a
 * replaced global `reportError`, whose calls are cleared after each test.
 */
const id = 'a'.repeat(24);
const client = { bundleScript: '/plugin.js', tags: { client: 'shift-plan' }, apiURL: '/shifts' };
/**
 * Returns the message, so that the tests can compare plain strings from `mock.results` instead of
 * error objects.
 */
const reportError = vi.fn((error: Error) => error.message);

beforeEach(() => {
  Object.assign(we, { mobile: false, platform: 'web' });
  Object.assign(globalThis, { reportError });
  // The `installationID` has to match the id of the installation below. The item has no title of
  // its own, so the expected title `Shifts` comes from the installation.
  const item = { id, installationID: 'i', config: { localization: {} } };
  vi.spyOn(MenuApi.prototype, 'getMenuItem').mockResolvedValue(item as unknown as MenuItem);
  const installation = {
    id: 'i',
    pluginID: 'shifts',
    config: { localization: { en_US: { title: 'Shifts' } } },
  };
  vi.spyOn(InstallationsApi.prototype, 'getById').mockResolvedValue(installation as unknown as Installation);
});
afterEach(() => {
  resetRoute();
  reportError.mockClear();
});

const open = (plugin?: Partial<Plugin>) => {
  // Without an argument the mock returns undefined, as for an unknown plugin.
  vi.spyOn(authMgr, 'getPlugin').mockReturnValue(plugin as Plugin);
  return showRoute(`/content/shifts/${id}`);
};

test('renders a plugin as custom element, and reports a script that cannot be loaded', async () => {
  await open({ id: 'shifts', webcomponentPlugin: true, webcomponentConfigs: { Client: client } });
  // The element appears only after the mocked requests have resolved and the route has rendered
  // again.
  const element = await vi.waitUntil(() => container.querySelector('shift-plan'));
  expect(element.outerHTML).toBe('<shift-plan installation-id="i" api-url="/shifts"></shift-plan>');
  expect(getTitle()).toBe('Shifts');
  // The failure is simulated by an `error` event on the script element that the page has added.
  document.querySelector('script[src="/plugin.js"]')?.dispatchEvent(new Event('error'));
  await vi.waitFor(() =>
    expect(reportError.mock.results[0]?.value).toMatch(
      /^Loading .+ pluginID shifts failed. Bundle: "\/plugin.js"/,
    ),
  );
});

// Both cases end on the same page, so the exact list of messages tells them apart: an unknown
// plugin reports nothing, a missing configuration exactly one error.
test.each<[what: string, plugin: Partial<Plugin> | undefined, errors: string[]]>([
  ['is unknown', undefined, []],
  [
    'has no configuration for the app',
    { id: 'shifts', webcomponentPlugin: true },
    ['Configuration error, client webcomponentConfig is undefined.'],
  ],
])('shows "not found" for a plugin that %s', async (_what, plugin, errors) => {
  await open(plugin);
  await vi.waitFor(() => expect(getTitle()).toBe('notfound.title'));
  expect(reportError.mock.results.map(({ value }) => value)).toEqual(errors);
});
