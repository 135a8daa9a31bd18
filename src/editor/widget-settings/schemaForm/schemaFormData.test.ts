// @vitest-environment jsdom
import type { RJSFSchema } from '@rjsf/utils';
import { expect, test } from 'vitest';
import { withCommonUiSchema } from './commonSchema';
import { toFormData, toSubmitResult } from './schemaFormData';

/**
 * There is no type at the top, so the object itself is not converted, but its properties still
 * are.
 */
const schema: RJSFSchema = {
  properties: {
    isOn: { type: 'boolean' },
    zip: { type: 'string' },
    tags: { type: 'array', items: { type: 'string' } },
    count: { type: 'number' },
  },
};

test('converts stored values to the types of the schema if possible', async () => {
  // Number('many') is NaN, so that text survives, while the single tag is wrapped in a list. The
  // schema lacks the common settings, which therefore pass through unconverted.
  const widgetAttributes = { count: 'many', isOn: 'true', zip: 24103, tags: 'news' };
  const data = await toFormData({ deviceVisibility: 'none', widgetAttributes }, schema);
  expect(toSubmitResult(data)).toEqual({
    'widget-title': '',
    'device-visibility': 'none',
    'group-visibility-onlyif': '',
    ...{ count: 'many', isOn: true, zip: '24103', tags: ['news'] },
  });
});

test.each([
  ['selected', 'b,a'],
  ['all', ''],
])('submits groups with the type "%s" as "%s"', (type, ids) => {
  // The groups are still in the data when the type is "all", and must be dropped on submit.
  // Otherwise their order is kept.
  const data = { 'group-visibility-type': type, 'group-visibility': [{ value: 'b' }, { value: 'a' }] };
  expect(toSubmitResult(data)['group-visibility-onlyif']).toBe(ids);
});

test("common settings come first, regardless of the block's order", () => {
  // The block repeats a common setting and already has a '*'. Both must appear only once in the
  // result.
  const order = withCommonUiSchema({ 'ui:order': ['zip', 'widget-title', '*', 'isOn'] })['ui:order'];
  expect(order?.join(' ')).toBe(
    'widget-title device-visibility group-visibility-type group-visibility zip * isOn',
  );
});
