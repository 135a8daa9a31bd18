// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import type { FirstBridge } from '~/foundation/runtime/shell';
import { detectPlatform } from './detectPlatform';

const agents = {
  linux:
    'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Safari/537.36',
  mac: 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Safari/605.1.15',
  iPhone:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Mobile/15E148 Safari/604.1',
  pixel:
    'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Mobile Safari/537.36',
};

// jsdom simulates a touch screen.
Reflect.deleteProperty(window, 'ontouchstart');

/**
 * An empty object stands for the defaults in `classesOf`: a Linux desktop, 1440 pixels wide,
 * without touch or bridge.
 */
interface Device {
  agent?: keyof typeof agents;
  width?: number;
  touch?: boolean;
  address?: string;
  bridge?: FirstBridge;
}

/**
 * Sets up the whole environment before each detection, because `detectPlatform` reads it anew on
 * every call. The root element is emptied first, since classes are only ever added to it and those
 * of the previous device would remain.
 */
function classesOf({ agent = 'linux', width = 1440, touch, address = '/', bridge }: Device): string {
  document.documentElement.className = '';
  history.replaceState(null, '', address);
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agents[agent]);
  vi.stubGlobal('screen', { width });
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  vi.stubGlobal('nativeBridgeOne', bridge);
  // Detection asks whether the property exists, not what it holds, so null is enough.
  if (touch) vi.stubGlobal('ontouchstart', null);
  detectPlatform();
  return document.documentElement.className;
}

// Removes `ontouchstart` again, otherwise every later device would count as a touch device.
afterEach(() => vi.unstubAllGlobals());

// The classes are compared as one string, so their order counts. A simulated phone is compact in
// spite of the 1440 pixels, but keeps the mouse and the browser of the real device. The iPad is
// wide because 820 is not below 600.
test.each<[string, Device, string]>([
  ['a desktop', {}, 'not-android web mouse desktop wide non-retina browser chrome'],
  [
    'a phone browser',
    { agent: 'iPhone', width: 390, touch: true },
    'not-android ios touch mobile compact non-retina browser safari',
  ],
  [
    'an iPad that identifies as a Mac',
    { agent: 'mac', width: 820, touch: true },
    'not-android ios touch mobile wide non-retina browser safari',
  ],
  ['a Mac', { agent: 'mac' }, 'not-android web mouse desktop wide non-retina browser safari'],
  [
    'the shell',
    { agent: 'pixel', width: 390, touch: true, bridge: {} },
    'android touch mobile compact non-retina native',
  ],
  [
    'a simulated phone with the public area',
    { address: '/#__simulate_android_phone_public' },
    'simulated android mouse mobile compact non-retina browser chrome',
  ],
  [
    'an unknown simulated device',
    { address: '/#__simulate_ios' },
    'simulated not-android web mouse desktop wide non-retina browser chrome',
  ],
])('%s', (_name, device, classes) => {
  expect(classesOf(device)).toBe(`${classes} design-v2`);
  expect(we.publicMode).toBe(!!device.address?.includes('_public'));
});

// Only the first segment of the path decides: `/content/admin/1` belongs to the client, and the
// slash at the end of `/access/` makes no difference.
test('derives the component from the URL', () => {
  const components = ['/', '/admin/pages', '/control', '/access/', '/content/admin/1'].map(address => {
    classesOf({ address });
    return we.component;
  });
  expect(components).toEqual(['client', 'admin', 'control', 'access', 'client']);
});
