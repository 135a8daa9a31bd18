// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';
import { Button } from '../../widgets/button/Button';

beforeEach(() => void setUpApp());

/**
 * The label mixes real markup with escaped text. Decoding `&lt;i&gt;` into a tag, or escaping
 * `&amp;` a second time, would change the string and fail the comparisons.
 */
const label = '<b>R&amp;D</b> &lt;i&gt;';

// The cases cover the block element itself, a widget with settings and its own style, and a widget
// with neither settings nor label.
test.each([
  `<button-block link="tel:1" background-color="red" widget-title="T">${label}</button-block>`,
  widgetMarkup(
    'Button',
    { 'conf-href': 'https://x.example', 'conf-text-color': '#fff', style: 'text-align: left;' },
    label,
  ),
  widgetMarkup('Button'),
])('stored markup survives the editor: %s', stored => expectRoundTrip(stored));

// The link still renders with its label, but the script URL leaves no `href` at all, and the
// colour value with an extra declaration does not set `position`.
test('settings cannot add scripts or other styles', async () => {
  const settings = { 'conf-href': 'javascript:alert(1)', 'conf-bg-color': 'red; position: fixed' };
  const link = (await renderContent(widgetMarkup('Button', settings, label))).querySelector('a')!;
  expect([link.innerHTML, link.hasAttribute('href'), link.style.position]).toEqual([label, false, '']);
  expect(new Button().getCode({ label: '<img src=x onerror=alert(1)>' })).not.toContain('onerror');
});
