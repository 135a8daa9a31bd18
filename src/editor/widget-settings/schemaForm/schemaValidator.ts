/**
 * Validates the settings of external blocks. The form library's own validator compiles each schema to code, which the
 * content security policy forbids; this one interprets it, and has the same messages.
 */
import { type RJSFSchema, ROOT_SCHEMA_PREFIX, type ValidatorType, withIdRefPrefix } from '@rjsf/utils';
import processErrors from '@rjsf/validator-ajv8/lib/processRawValidationErrors.js';
import {
  type Options,
  type Schema,
  type SchemaContext,
  type ValidationError,
  Validator,
  type ValidatorResult,
} from 'jsonschema';

/**
 * The keys are the names that the jsonschema package gives its errors, and the functions receive
 * the error's argument. Errors without an entry keep the package's message.
 */
const messages: Record<string, ((value: unknown) => string) | undefined> = {
  // Several types arrive as a list, which the template joins with commas: "must be
  // integer,boolean".
  type: types => `must be ${types}`,
  required: name => `must have required property '${name}'`,
  enum: () => 'must be equal to one of the allowed values',
  const: () => 'must be equal to constant',
  minimum: limit => `must be >= ${limit}`,
  maximum: limit => `must be <= ${limit}`,
  exclusiveMinimum: limit => `must be > ${limit}`,
  exclusiveMaximum: limit => `must be < ${limit}`,
  multipleOf: divisor => `must be multiple of ${divisor}`,
  minLength: limit => `must NOT have fewer than ${limit} characters`,
  maxLength: limit => `must NOT have more than ${limit} characters`,
  pattern: pattern => `must match pattern "${pattern}"`,
  format: format => `must match format "${format}"`,
  minItems: limit => `must NOT have fewer than ${limit} items`,
  maxItems: limit => `must NOT have more than ${limit} items`,
  uniqueItems: () => 'must NOT have duplicate items',
  additionalProperties: () => 'must NOT have additional properties',
  anyOf: () => 'must match a schema in anyOf',
  oneOf: () => 'must match exactly one schema in oneOf',
  not: () => 'must NOT be valid',
};

/** Replaces the package's own check, which reports the errors at the wrong field. */
function checkDependencies(
  this: Validator,
  data: Record<string, unknown> | null | undefined,
  { dependencies = {} }: Schema,
  options: Options,
  context: SchemaContext,
) {
  // A rule applies only if its property is present. A list of names is turned into a schema with
  // `required`, so { line: ['name'] } demands a name as soon as there is a line. The context is
  // passed on unchanged, which keeps the errors at the path of the current object.
  const wanted = Object.entries(dependencies).filter(([name]) => data?.[name] !== undefined);
  const results = wanted.map(([, rule]) =>
    this.validate(data, Array.isArray(rule) ? { required: rule } : rule, options, context),
  );
  return { errors: results.flatMap(({ errors }) => errors) } as ValidatorResult;
}

/**
 * Gives an error the shape that processErrors expects. The path ['stops', 0, 'name'] becomes
 * '/stops/0/name'. For a missing property the path leads only to its parent, so the name is passed
 * separately.
 */
const toFormError = ({ name, path, argument, message, schema }: ValidationError) => ({
  keyword: name,
  instancePath: path.map(part => `/${part}`).join(''),
  schemaPath: '',
  params: name === 'required' ? { missingProperty: argument } : {},
  message: messages[name]?.(argument) ?? message,
  parentSchema: typeof schema === 'object' ? schema : {},
});

/** Without an absolute URL, browsers cannot resolve references. */
const base = 'https://schema.invalid/';

function findErrors(data: unknown, schema: object, rootSchema?: object) {
  // A new instance for each call keeps the root schema of one form from being used for another.
  const validator = new Validator();
  validator.attributes.dependencies = checkDependencies;
  // withIdRefPrefix puts this prefix in front of the references in a partial schema, so the root
  // schema must be registered under the same address for them to be found.
  if (rootSchema) validator.addSchema(rootSchema, base + ROOT_SCHEMA_PREFIX);
  // The package does not check the type of undefined, so null takes its place. Nested errors are
  // needed to show what is wrong inside an alternative.
  const { errors } = validator.validate(data ?? null, schema as Schema, { base, nestedErrors: true });
  // Alternatives may have the same error, and that of "allOf" only repeats those inside it.
  const isFirst = ({ stack }: ValidationError, index: number) =>
    errors.findIndex(error => error.stack === stack) === index;
  return errors.filter((error, index) => error.name !== 'allOf' && isFirst(error, index)).map(toFormError);
}

export const schemaValidator: ValidatorType = {
  validateFormData(data, schema, ...rest) {
    return processErrors(this, this.rawValidation(schema, data), data, schema, ...rest);
  },

  // The root's `$id` is removed, because references would be resolved against it instead of the
  // prefix.
  isValid(schema, data, { $id: _, ...rootSchema }) {
    try {
      return !findErrors(data, withIdRefPrefix(schema) as RJSFSchema, rootSchema).length;
    } catch {
      // A schema that cannot be interpreted counts as not matching, so that trying out
      // alternatives does not fail as a whole.
      return false;
    }
  },

  rawValidation(schema, data) {
    try {
      return { errors: findErrors(data, schema) as never[] };
    } catch (error) {
      // Here the exception is returned instead, and validateFormData hands it to processErrors
      // with the result.
      return { validationError: error as Error };
    }
  },
};
