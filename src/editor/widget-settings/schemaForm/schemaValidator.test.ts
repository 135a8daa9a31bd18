/*
 * Compares schemaValidator with the form library's compiling validator, which serves as the
 * reference. Each row of the table has a schema followed by values, and for every value both
 * validators must report the same errors and agree on whether it is valid. The schema is placed
 * below a root schema with a shared definition, so references and paths of nested fields are
 * compared too.
 */
import type { RJSFSchema } from '@rjsf/utils';
import compilingValidator from '@rjsf/validator-ajv8';
import { expect, test } from 'vitest';
import { schemaValidator } from './schemaValidator';

const stop: RJSFSchema = {
  type: 'object',
  title: 'Stop',
  required: ['name'],
  properties: { name: { type: 'string' } },
  additionalProperties: false,
};
const formats = ['email', 'uri', 'date', 'date-time', 'time', 'color', 'password'];
/**
 * Every format is tried with all of these, so that values it should reject are covered as well.
 */
const formatted = [
  ...['x y', 'ada@kvor.example', 'https://kvor.example/a?b#c', '#ff0000'],
  ...['2026-02-03', '12:30:00', '2026-02-03T12:30:00.000Z'],
];

// The emoji is one character but two UTF-16 units, which shows whether both validators count
// lengths alike.
test.each<[RJSFSchema, ...unknown[]]>([
  [{ type: ['integer', 'boolean'], minimum: 2, maximum: 4 }, undefined, null, 1, 2, 2.5, 5, '3'],
  [{ exclusiveMinimum: 0, exclusiveMaximum: 1, multipleOf: 0.1 }, 0, 0.25, 0.3, 1],
  [{ minLength: 2, maxLength: 3, pattern: '^x' }, 'x', 'xy', 'yyyy', '😀'],
  [{ enum: ['b', 2] }, 'b', '2'],
  [{ const: 1 }, 1, 2],
  [{ type: 'array', items: { type: 'string' }, minItems: 1, maxItems: 2 }, [], ['b'], ['b', 1, 2]],
  [{ $ref: '#/$defs/stop' }, {}, { name: undefined }, { name: 1 }, { name: '', line: 2 }],
  [{ anyOf: [stop, { type: 'null' }] }, null, 1, {}],
  [{ oneOf: [stop, { type: 'object' }] }, { name: 'b' }, {}, 1],
  [{ allOf: [stop, { not: { required: ['line'] } }] }, {}, { name: 'b' }, { name: 'b', line: 2 }],
  [{ dependencies: { line: stop } }, {}, { line: 2 }],
  ...formats.map((format): [RJSFSchema, ...unknown[]] => [{ format }, ...formatted]),
])('finds the same errors as the compiling validator: %j', (schema, ...values) => {
  const whole: RJSFSchema = { $defs: { stop }, required: ['a'], properties: { a: schema } };
  for (const value of values) {
    // The errors are sorted because only their content has to match, not the order in which they
    // are found.
    const [own, expected] = [schemaValidator, compilingValidator].map(validator =>
      validator
        .validateFormData({ a: value }, whole)
        .errors.map(({ name, property, stack }) => `${name} ${property} ${stack}`)
        .sort(),
    );
    expect(own, JSON.stringify(value)).toEqual(expected);
    expect(schemaValidator.isValid(schema, value, whole)).toBe(
      compilingValidator.isValid(schema, value, whole),
    );
  }
});
