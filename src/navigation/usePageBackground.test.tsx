// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { resolvePageSetting, usePageBackground } from './usePageBackground';

/**
 * Derived from the signatures, because the module does not export these types.
 */
type Sources = Parameters<typeof resolvePageSetting>[1];
type Installation = Parameters<typeof usePageBackground>[0];
const config = (showPageBackground?: boolean) => ({ config: { localization: {}, showPageBackground } });

// The last case passes null as the overwrite: it is skipped like undefined, so the installation's
// false wins over the fallback of true. The first case has no source and gets the fallback.
test.each<[Sources, boolean]>([
  [{}, true],
  [{ menuItem: config(false) }, false],
  [{ installation: config(true), menuItem: config(false) }, true],
  [{ installation: config(true), overwrites: { showPageBackground: false } }, false],
  [{ installation: config(false), overwrites: { showPageBackground: null as unknown as boolean } }, false],
])('overwrites take precedence over the installation, and that over the menu item: %o', (sources, shows) => {
  expect(resolvePageSetting('showPageBackground', sources, true)).toBe(shows);
});

/**
 * Both settings differ from the hook's fallbacks, so each of them yields a class.
 */
const installation = { config: { ...config(false).config, wideMode: true } } as Installation;
/**
 * Renders the returned classes as text, which makes them readable from outside.
 */
const Page = () => usePageBackground(installation).join(' ');

test('sets the classes on the page on phones, and on the document on desktops', () => {
  const marks = [true, false].map(mobile => {
    // Set before mounting, because the hook reads the device type while rendering.
    Object.assign(we, { mobile });
    const page = document.createElement('div');
    mount(page, <Page />);
    return [page.textContent, document.documentElement.className];
  });
  const both = 'without-page-background wide-mode';
  expect(marks).toEqual([
    [both, ''],
    ['', both],
  ]);
});
