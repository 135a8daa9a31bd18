// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { widgetMarkup } from '~/content/testContent';
import { setUpApp } from '~/testing';
import '~/ui/util/ui';
import { fill, findControls, getErrors, openWidgetDialog, press } from '../testDialogs';

test('a new button needs a label and a target, whose scheme is added', async () => {
  setUpApp();
  const dialog = await openWidgetDialog('Button');
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['"Label" is a required field', '"Target" is a required field']);
  await fill('Label', 'Write');
  await fill('Target', '  ');
  expect(await dialog.save()).toBeNull();
  expect(getErrors()).toEqual(['"Target" is a required field']);
  await fill('Target type', 'email');
  await fill('Target', 'a@b.example');
  expect((await dialog.save())?.getAttribute('data-widget-conf-href')).toBe('mailto:a@b.example');
});

test('going back to the branding colour removes the stored one and keeps the alignment', async () => {
  setUpApp();
  const stored = { 'conf-href': 'tel:1', 'conf-bg-color': '#112233', style: 'text-align: left;' };
  const dialog = await openWidgetDialog('Button', widgetMarkup('Button', stored, 'R&amp;D'));
  expect(['Label', 'Target type', 'Target'].map(name => findControls(name)[0].value)).toEqual([
    'R&D',
    'phone',
    '1',
  ]);
  await press('Background #112233');
  await press('Set branding color');
  const widget = await dialog.save();
  expect(widget?.hasAttribute('data-widget-conf-bg-color')).toBe(false);
  expect(widget?.getAttribute('style')).toBe(stored.style);
});
