/** Validation of settings forms, with a schema built from the current values and messages in the user's language. */
import { yupResolver } from '@hookform/resolvers/yup';
import { type FieldValues, get, type Resolver } from 'react-hook-form';
import { type ObjectShape, object, setLocale } from 'yup';

/** Called for every validation, so rules and labels can depend on the values. */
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

/** Returns the message of an error or, with `deep`, the first message of its nested errors. */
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

/** True after the field was left or the form submitted. `textOnly` ignores the errors of list entries. */
export const shouldShowFieldError = (
  { touched, errors, submitCount }: ValidationState,
  name: string,
  textOnly = false,
) => (submitCount > 0 || get(touched, name) === true) && !!getErrorMessage(get(errors, name), !textOnly);
