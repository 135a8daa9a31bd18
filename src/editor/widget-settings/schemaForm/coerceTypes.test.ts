import type { RJSFSchema } from '@rjsf/utils';
import { customizeValidator } from '@rjsf/validator-ajv8';
import { expect, test } from 'vitest';
import { coerceTypes } from './coerceTypes';

const values = ['', 'news', '3', '2.5', 'true', 3, 2.5, 0, 1, true, false, null, ['3'], ['a', 'b'], [], {}];

test.each<RJSFSchema>([
  { type: 'string' },
  { type: 'number' },
  { type: 'integer' },
  { type: 'boolean' },
  { type: 'array', items: { type: 'string' } },
  { type: 'object', properties: { a: { type: 'string' } } },
  { type: ['integer', 'boolean'] },
  { $ref: '#/$defs/zip' },
  { type: 'array', items: [{ type: 'string' }, { type: 'boolean' }] },
  {},
])('converts the same values as the compiling validator: %j', a => {
  const schema: RJSFSchema = { $defs: { zip: { type: 'string' } }, properties: { a } };
  const validator = customizeValidator({ ajvOptionsOverrides: { coerceTypes: 'array' } });
  for (const value of values) {
    const expected = { a: structuredClone(value), other: 1 };
    validator.rawValidation(schema, expected);
    expect(coerceTypes({ a: value, other: 1 }, schema), JSON.stringify(value)).toEqual(expected);
  }
});

test('converts to the alternative that fits, and keeps what already fits', () => {
  const place: RJSFSchema = { type: 'object', properties: { zip: { type: 'string' } } };
  const schema: RJSFSchema = { $defs: { place }, oneOf: [{ type: 'integer' }, { $ref: '#/$defs/place' }] };
  const convert = (value: unknown) => coerceTypes(value, schema);
  expect([{ zip: 24103 }, '3', 3, 'a'].map(convert)).toEqual([{ zip: '24103' }, 3, 3, 'a']);
  expect(coerceTypes(true, { anyOf: [{ type: 'string' }, { type: 'boolean' }] })).toBe(true);
});
