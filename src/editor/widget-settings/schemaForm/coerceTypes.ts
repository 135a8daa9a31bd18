/**
 * Converts stored values to the types of a block's schema: attributes contain only text, so the text "24103" is read as
 * a number. Values that cannot be converted are kept, and the form reports them.
 */
import { type RJSFSchema, retrieveSchema } from '@rjsf/utils';
import { schemaValidator } from './schemaValidator';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function hasType(value: unknown, type: string): boolean {
  if (type === 'array') return Array.isArray(value);
  if (type === 'object') return isRecord(value);
  if (type === 'null') return value === null;
  if (type === 'integer') return Number.isInteger(value);
  return type === 'number' ? Number.isFinite(value) : typeof value === type;
}

const toNumber = (value: unknown) => (value === '' ? undefined : Number(value));
const booleans = new Map<unknown, boolean>([
  ['true', true],
  [1, true],
  ['false', false],
  [0, false],
  [null, false],
]);

const conversions: Record<string, ((value: unknown) => unknown) | undefined> = {
  string: value => String(value ?? ''),
  number: toNumber,
  integer: toNumber,
  boolean: value => booleans.get(value),
  array: value => [value],
};

function convert(value: unknown, types: string[]): unknown {
  if (types.some(type => hasType(value, type))) return value;
  const single = Array.isArray(value) && value.length === 1 ? value[0] : value;
  if (typeof single === 'object' && single !== null) return value;
  const results = types.map(type => (hasType(single, type) ? single : conversions[type]?.(single)));
  return results.find((result, index) => hasType(result, types[index])) ?? value;
}

export function coerceTypes(value: unknown, schema: RJSFSchema, root = schema): unknown {
  const { type = [], properties = {}, items } = retrieveSchema(schemaValidator, schema, root, value);
  const converted = convert(value, [type].flat());
  if (Array.isArray(converted) && isRecord(items))
    return converted.map(item => coerceTypes(item, items, root));
  if (!isRecord(converted)) return converted;
  const own = Object.entries(properties).flatMap(([name, property]) =>
    isRecord(property) && converted[name] !== undefined
      ? [[name, coerceTypes(converted[name], property, root)]]
      : [],
  );
  return { ...converted, ...Object.fromEntries(own) };
}
