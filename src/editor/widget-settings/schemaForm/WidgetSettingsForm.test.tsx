// @vitest-environment jsdom
import type { RJSFSchema } from '@rjsf/utils';
import { expect, test, vi } from 'vitest';
import { render, setUpApp } from '~/testing';
import { fill, findControls, getErrors, press } from '../testDialogs';
import { WidgetSettingsForm } from './WidgetSettingsForm';

async function open(schema: RJSFSchema, widgetAttributes = {}) {
  setUpApp();
  const onSubmit = vi.fn();
  render(
    <div role="dialog">
      <WidgetSettingsForm {...{ schema, widgetAttributes, onSubmit }} onClose={vi.fn()} />
    </div>,
  );
  await vi.waitFor(() => expect(findControls('Cancel')).toHaveLength(1));
  return onSubmit;
}

test.each([
  [undefined, { home: { zip: 24103 } }, false],
  ['7', { home: { zip: 7 } }, true],
])(
  'converts nested values, and leaves out empty optional objects (typed: %s)',
  async (zip, own, isChanged) => {
    const place: RJSFSchema = { type: 'object', required: ['zip'], properties: { zip: { type: 'integer' } } };
    const onSubmit = await open({ properties: { home: place, work: place } }, { home: { zip: '24103' } });
    if (zip) await fill('zip', zip);
    await press('OK');
    const common = { 'widget-title': '', 'device-visibility': '', 'group-visibility-onlyif': '' };
    expect(onSubmit.mock.calls).toEqual([[{ ...common, ...own }, isChanged]]);
  },
);

test('shows an error that belongs to no field', async () => {
  const onSubmit = await open({ required: ['stop'] });
  await press('OK');
  expect([getErrors(), onSubmit.mock.calls]).toEqual([["must have required property 'stop'"], []]);
});

test('shows an error for an invalid schema', async () => {
  vi.stubGlobal('reportError', vi.fn());
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  await open({ properties: { stop: { $ref: '#/missing' } } });
  expect(document.querySelector('[role="alert"]')?.textContent).toMatch(/cannot be shown/);
});
