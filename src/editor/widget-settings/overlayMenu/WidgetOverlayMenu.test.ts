// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { renderWidgetOverlayMenu } from './WidgetOverlayMenu';

/**
 * Becomes the string "0,1,…,11": twelve ids, more than the single digit a badge can show.
 */
const twelve = Array.from({ length: 12 }, (_, index) => index).join();

// The third case shows two rules at once: the blank entry in 'a, ,b' is not counted, and `unless`
// is ignored when `onlyif` has ids, so the badge says 2.
test.each([
  ['', {}, []],
  ['desktop', {}, ['mobile']],
  ['none', { onlyif: 'a, ,b', unless: 'c' }, ['mobile', 'desktop', '2']],
  ['', { onlyif: twelve }, ['9+']],
  ['', { unless: twelve }, ['-9']],
])('shows for devices "%s" and groups %j the indicators %j', (devices, groups, expected) => {
  setUpApp();
  const menu = renderWidgetOverlayMenu('id', {
    'device-visibility': devices,
    visibility: { environment: {}, groups },
  });
  const indicators = [...menu.querySelectorAll<HTMLElement>('.ui-commons__widget-overlay-menu__indicator')];
  // Device indicators are identified by their data attribute; the group indicator has none and is
  // compared by its badge text.
  expect(indicators.map(({ dataset, textContent }) => dataset.hiddenOn ?? textContent)).toEqual(expected);
});
