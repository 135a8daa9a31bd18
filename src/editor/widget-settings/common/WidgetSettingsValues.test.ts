// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { fromDeviceVisibility, parseGroupVisibility } from '~/content/widgets/visibilityValues';
import { setUpApp } from '~/testing';
import { getInitialWidgetSettings, toStoredSettings } from './WidgetSettingsValues';

// Runs stored device and group strings through parsing, form defaults and storing again, with a
// stubbed group lookup. Blank ids are dropped, and the device 'Mobile' with a capital letter ends
// up as an empty string.
test.each([
  ['desktop', ' slow , ,gone,b', 'desktop', 'slow,gone,b', ['SLOW', 'gone', 'B']],
  ['mobile', 'gone', 'mobile', 'gone', ['gone']],
  ['none', ' , ', 'none', '', []],
  ['Mobile', undefined, '', '', []],
])('stores devices %j and groups %j as %j and %j', async (devices, ids, ...expected) => {
  setUpApp();
  const getGroup = vi.fn(async (id: string) => {
    // Resolves later than "b", so labels collected in order of completion would fail the expected
    // order.
    if (id === 'slow') await new Promise(resolve => setTimeout(resolve));
    // The failed lookup must keep the group, with its id "gone" as the label instead of "GONE".
    if (id === 'gone') throw new Error('offline');
    return { id, lastName: id.toUpperCase() };
  });
  Object.assign(we, { api: { getGroup } });
  const values = getInitialWidgetSettings({
    ...fromDeviceVisibility(devices),
    ...(await parseGroupVisibility(ids)),
  });
  const { deviceVisibility, groupVisibility } = toStoredSettings(values);
  expect([deviceVisibility, groupVisibility, values.groupVisibility.map(({ label }) => label)]).toEqual(
    expected,
  );
});
