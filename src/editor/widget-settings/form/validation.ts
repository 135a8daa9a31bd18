/** How settings forms are validated: strictly, against a schema built from the current values, in the user's language. */
import { yupResolver } from '@hookform/resolvers/yup';
import { type FieldValues, get, type Resolver } from 'react-hook-form';
import { type ObjectShape, object, setLocale } from 'yup';

/** Called at every validation, so rules and labels may depend on the values. */
export type CreateSchema<Values> = (values: Values) => ObjectShape;

function installValidationTexts() {
  const invalid = we.i18n.get('forms.errors.mixed.default');
  setLocale({
    mixed: {
      required: we.i18n.get('forms.errors.mixed.required'),
      default: invalid,
      notType: invalid,
      notNull: invalid,
      oneOf: invalid,
    },
    number: {
      min: we.i18n.get('forms.errors.number.min'),
      positive: we.i18n.get('forms.errors.number.positive'),
      integer: invalid,
      max: invalid,
    },
  });
}

export const createResolver =
  <Values extends FieldValues>(createSchema?: CreateSchema<Values>): Resolver<Values> =>
  (values, context, options) => {
    installValidationTexts();
    const schema = object(createSchema?.(values)).strict();
    return (yupResolver(schema, undefined, { raw: true }) as unknown as Resolver<Values>)(
      values,
      context,
      options,
    );
  };

/** The message of an error; with `deep`, else the first one among the errors of its parts. */
export function getErrorMessage(error: unknown, deep = true): string | undefined {
  if (!error || typeof error !== 'object') return undefined;
  const { message, root } = error as { message?: unknown; root?: unknown };
  if (typeof message === 'string') return message;
  const parts = deep ? Object.values(error) : [];
  return [root, ...parts].map(part => getErrorMessage(part)).find(Boolean);
}

interface ValidationState {
  touched: object;
  errors: object;
  submitCount: number;
}

/** Once the field was left or the form submitted. `textOnly` leaves out the errors of a list's entries. */
export const shouldShowFieldError = (
  { touched, errors, submitCount }: ValidationState,
  name: string,
  textOnly = false,
) => (submitCount > 0 || get(touched, name) === true) && !!getErrorMessage(get(errors, name), !textOnly);
