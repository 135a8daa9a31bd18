// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { widgetMarkup } from '~/content/testContent';
import { setUpApp } from '~/testing';
import '~/ui/util/ui';
import { fill, findControls, getErrors, openWidgetDialog, press } from '../testDialogs';

// Operates the button widget's dialog through its controls and checks the element that results
// from saving. While validation fails, saving gives null and the errors can be read from the form.
// The later tests start from stored markup, to show what survives a round trip through the fields.
test('a new button needs a label and a target, and gets the scheme of its type', async () => {
  setUpApp();
  const dialog = await openWidgetDialog('Button');
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['"Label" is a required field', '"Target" is a required field']);
  // Spaces alone do not count as a value, so both errors remain.
  await fill('Label', ' ');
  await fill('Target', '  ');
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toHaveLength(2);
  await fill('Label', 'Write');
  await fill('Target type', 'email');
  await fill('Target', 'a@b.example');
  expect((await dialog.save())?.getAttribute('data-widget-conf-href')).toBe('mailto:a@b.example');
});

test('choosing the branding colour removes the stored colour, and keeps the alignment', async () => {
  setUpApp();
  const stored = { 'conf-href': 'tel:1', 'conf-bg-color': '#112233', style: 'text-align: left;' };
  const dialog = await openWidgetDialog('Button', widgetMarkup('Button', stored, 'R&amp;D'));
  // The stored "tel:1" is split into the type "phone" and the target "1", and the label's entity
  // is decoded.
  expect(['Label', 'Target type', 'Target'].map(name => findControls(name)[0].value)).toEqual([
    'R&D',
    'phone',
    '1',
  ]);
  await press('Background #112233');
  await press('Set branding color');
  const widget = await dialog.save();
  // The attribute must be gone, since an undefined colour stands for the branding.
  expect(widget?.hasAttribute('data-widget-conf-bg-color')).toBe(false);
  expect(widget?.getAttribute('style')).toBe(stored.style);
});

// The second label stays encoded in the field, because a decoded <b> would read as formatting.
// <Ctrl> is no formatting, so it can be shown decoded.
test.each([
  ['<b>R&amp;D</b> &lt; 3', '<b>R&D</b> < 3'],
  ['The &lt;b&gt; tag', 'The &lt;b&gt; tag'],
  ['Press &lt;Ctrl&gt; if a&lt;b', 'Press <Ctrl> if a<b'],
])('the label %s and a link to an anchor are kept when other settings change', async (stored, shown) => {
  setUpApp();
  const dialog = await openWidgetDialog('Button', widgetMarkup('Button', { 'conf-href': '#top' }, stored));
  expect(findControls('Label')[0].value).toBe(shown);
  // Changes a different field, so that the label and the link are saved without having been
  // edited.
  await fill('Title', 'New');
  const widget = await dialog.save();
  expect([widget?.innerHTML, widget?.getAttribute('data-widget-conf-href')]).toEqual([stored, '#top']);
});

test('special characters in a label are encoded', async () => {
  setUpApp();
  const dialog = await openWidgetDialog('Button', widgetMarkup('Button', { 'conf-href': '#top' }, 'Go'));
  // The <b> pair is kept as formatting, while the ampersand and the other angle brackets become
  // entities.
  await fill('Label', '<b>Parts</b>&notes <Terminal 2> if a<b holds');
  expect((await dialog.save())?.innerHTML).toBe('<b>Parts</b>&amp;notes &lt;Terminal 2&gt; if a&lt;b holds');
});
