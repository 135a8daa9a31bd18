// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { widgetMarkup } from '~/content/testContent';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { buildInstallation, setUpApp } from '~/testing';
import { fill, findControls, getErrors, openWidgetDialog, press } from '../testDialogs';
import { loadInstallationOptions, loadPluginTypeOptions } from './pluginOptions';

/**
 * Tests the option loaders directly and the dialog through a stored widget, with the server
 * replaced by fixed answers. The helpers build plugin types and installations that meet all
 * conditions unless told otherwise. Before each test the app and the answers are set up again, so
 * a test can change them freely.
 */
const type = (id: string, more = {}) => ({
  id,
  trustedOrigins: ['https://a.example'],
  installations: { total: 1 },
  ...more,
});
const installation = (id: string, published = true) =>
  buildInstallation({ id, pluginID: 'faults', published });
/**
 * Replaced on the prototype, so that it also affects instances created in other modules.
 */
const getById = vi.spyOn(InstallationsApi.prototype, 'getById');
/**
 * Deliberately has no mobile height, which is then expected to follow the stored 250.
 */
const stored = widgetMarkup('Plugin', { 'conf-installation-id': 'i1', 'conf-height': '250' });

beforeEach(() => {
  setUpApp();
  // The reset removes the rejection that a test may have set.
  getById.mockReset().mockResolvedValue(installation('i1'));
  // Only the first type can be offered. The others each fail one condition: an excluded id, no
  // trusted origins, no installations.
  const types = [
    type('faults'),
    type('surveys'),
    type('news', { trustedOrigins: [] }),
    type('new', { installations: { total: 0 } }),
  ];
  // One of the two installations is unpublished, and the total of 3 leaves one for another page.
  const api = {
    getPluginLink: () => '',
    getManagablePluginTypes: async () => ({ data: types }),
    getManagedInstallations: async () => ({
      data: [installation('i1'), installation('i2', false)],
      total: 3,
    }),
  };
  Object.assign(we, { api });
});

test('offers only plugins that can be framed, and their published installations', async () => {
  expect(await loadPluginTypeOptions()).toEqual([{ value: 'faults', label: 'faults' }]);
  // `received` counts the unpublished installation too: the next offset has to be 2, although only
  // one option is shown.
  expect(await loadInstallationOptions('faults', '')).toMatchObject({
    options: [{ value: 'i1' }],
    hasMore: true,
    received: 2,
  });
});

test('disabling interaction also disables scrolling, and a hidden height is kept', async () => {
  const dialog = await openWidgetDialog('Plugin', stored);
  await press('Enable Interaction');
  expect(findControls('Enable Scrolling')[0].disabled).toBe(true);
  // Interaction is on again, but scrolling stays off until it is enabled separately, hence the
  // different flags in the saved widget.
  await press('Enable Interaction');
  await press('Desktop');
  expect(findControls('Height on Desktop')).toEqual([]);
  expect({ ...((await dialog.save()) as HTMLElement).dataset }).toMatchObject({
    widgetConfInstallationId: 'i1',
    widgetConfHeight: '250',
    widgetConfHeightMobile: '250',
    widgetConfDisableInteraction: 'false',
    widgetConfDisableScrolling: 'true',
  });
});

test('a height must be at least one pixel, or empty for the default', async () => {
  const dialog = await openWidgetDialog('Plugin', stored);
  await fill('Height on Mobile', '0');
  // Saving resolves to null when validation fails.
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['"Height on Mobile" must be greater than or equal to 1']);
  await fill('Height on Mobile', '');
  // Empty is valid, unlike 0, and leaves the attribute out instead of writing an empty one.
  expect((await dialog.save())?.hasAttribute('data-widget-conf-height-mobile')).toBe(false);
});

test('an installation that cannot be loaded must be selected again', async () => {
  // Without the installation its plugin type is unknown too, so both selects are empty and only
  // the type is reported.
  getById.mockRejectedValue(new Error('Offline'));
  const dialog = await openWidgetDialog('Plugin', stored);
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual([expect.stringContaining('Plugin')]);
});
