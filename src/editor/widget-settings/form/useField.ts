/**
 * Binds a control to one value of the settings form around it. Fields are not registered with the form library: it
 * would put the initial value back into a field that was emptied, or into a list entry at a former entry's index.
 */
import { type FieldValues, get, useFormContext, useFormState, useWatch } from 'react-hook-form';
import { getErrorMessage, shouldShowFieldError } from './validation';

/** All current values; the component renders again when one changes. */
export function useFormValues<Values extends FieldValues>(): Values {
  const { control, getValues } = useFormContext<Values>();
  useWatch({ control });
  return getValues();
}

/** `name` is a path such as "panels.2.title". */
export function useField<Value>(name: string) {
  const { setValue, getValues, unregister } = useFormContext();
  const value: Value | undefined = get(useFormValues(), name);
  const { errors, touchedFields: touched, submitCount } = useFormState();
  // By name, since a field's error line may stand apart from it.
  const errorId = `settings-error-${name}`;
  // The entries of a list show their errors at their own fields.
  const showsError = shouldShowFieldError({ touched, errors, submitCount }, name, Array.isArray(value));
  const error = showsError ? getErrorMessage(get(errors, name)) : undefined;
  return {
    value,
    /** Only once the field was left or the form submitted. */
    error,
    errorId,
    /** For the control: marks it as invalid and points to its error line. */
    errorProps: error ? { 'aria-invalid': true, 'aria-describedby': errorId } : {},
    /** The latest value, for use after waiting. */
    getValue: (): Value | undefined => getValues(name),
    setValue: (next: Value | undefined) => setValue(name, next),
    setTouched(isTouched = true) {
      if (isTouched) setValue(name, getValues(name), { shouldTouch: true });
      else unregister(name, { keepValue: true, keepDefaultValue: true, keepError: true });
    },
  };
}

export type Field<Value> = ReturnType<typeof useField<Value>>;
