/**
 * Converts stored values to the types of a block's schema: attributes contain only text, so the text "24103" is read as
 * a number. Values that cannot be converted are kept, and the form reports them.
 */
import { type RJSFSchema, retrieveSchema } from '@rjsf/utils';
import type { ExternalBlockConfig } from '~/content/blocks/external/blockConfig';
import { schemaValidator } from './schemaValidator';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * NaN and infinite values count as no number, which is how a failed Number() conversion is noticed
 * in convert.
 */
function hasType(value: unknown, type: string): boolean {
  if (type === 'array') return Array.isArray(value);
  if (type === 'object') return isRecord(value);
  if (type === 'null') return value === null;
  if (type === 'integer') return Number.isInteger(value);
  return type === 'number' ? Number.isFinite(value) : typeof value === type;
}

/**
 * Number('') is 0, so an empty text would become a zero. The undefined returned instead fits no
 * type, and convert then keeps the empty text.
 */
const toNumber = (value: unknown) => (value === '' ? undefined : Number(value));
/**
 * Other values, such as 'yes' or the text '1', are not in the map and give undefined, so they are
 * kept as they are.
 */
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

/**
 * A value that already has one of the types is returned untouched. Otherwise a list with one entry
 * is unwrapped, and the types are tried in the schema's order: for ['integer', 'boolean'], 'true'
 * gives NaN, then true, which is used. Without types the value stays as it is.
 */
function convert(value: unknown, types: string[]): unknown {
  if (types.some(type => hasType(value, type))) return value;
  const single = Array.isArray(value) && value.length === 1 ? value[0] : value;
  if (typeof single === 'object' && single !== null) return value;
  const results = types.map(type => (hasType(single, type) ? single : conversions[type]?.(single)));
  return results.find((result, index) => hasType(result, types[index])) ?? value;
}

export function coerceTypes(value: unknown, schema: RJSFSchema, root = schema): unknown {
  const resolved = retrieveSchema(schemaValidator, schema, root, value);
  const { type = [], oneOf, anyOf } = resolved;
  const converted = coerceParts(convert(value, [type].flat()), resolved, root);
  // Each alternative starts from the converted value, which also comes first in the results, so
  // data that already fits an alternative is not changed by another one. With a number and a
  // boolean as alternatives, 'true' fits neither until the boolean one turns it into true.
  const alternatives = (oneOf ?? anyOf ?? []).filter(isRecord);
  const results = [converted, ...alternatives.map(choice => coerceTypes(converted, choice, root))];
  const fits = (result: unknown) =>
    alternatives.some(choice => schemaValidator.isValid(choice, result as ExternalBlockConfig, root));
  return results.find(fits) ?? converted;
}

function coerceParts(
  value: unknown,
  { properties = {}, items, additionalItems }: RJSFSchema,
  root: RJSFSchema,
) {
  const coerce = (part: unknown, schema: unknown) =>
    isRecord(schema) ? coerceTypes(part, schema, root) : part;
  if (Array.isArray(value))
    return value.map((item, index) =>
      coerce(item, Array.isArray(items) ? (items[index] ?? additionalItems) : items),
    );
  if (!isRecord(value)) return value;
  // Absent properties must stay absent: a string schema would turn undefined into an empty text.
  const own = Object.entries(properties).filter(([name]) => value[name] !== undefined);
  return {
    ...value,
    ...Object.fromEntries(own.map(([name, schema]) => [name, coerce(value[name], schema)])),
  };
}
