/**
 * Connects a control with a value of the surrounding settings form. Fields are not registered with the form library,
 * which would reset an emptied field, or a list entry at a previous index, to its initial value.
 */
import { type FieldValues, get, useFormContext, useFormState, useWatch } from 'react-hook-form';
import { getErrorMessage, shouldShowFieldError } from './validation';

/** Returns all current values. The component renders again whenever one changes. */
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
  // Derived from the name, because a field's error message can be rendered separately.
  const errorId = `settings-error-${name}`;
  // List entries show their errors at their own fields.
  const showsError = shouldShowFieldError({ touched, errors, submitCount }, name, Array.isArray(value));
  const error = showsError ? getErrorMessage(get(errors, name)) : undefined;
  return {
    value,
    /** Set only after the field was left or the form submitted. */
    error,
    errorId,
    /** Attributes for the control: marks it as invalid and references the error message. */
    errorProps: error ? { 'aria-invalid': true, 'aria-describedby': errorId } : {},
    /** Returns the latest value, for use after an asynchronous step. */
    getValue: (): Value | undefined => getValues(name),
    setValue: (next: Value | undefined) => setValue(name, next),
    setTouched(isTouched = true) {
      if (isTouched) setValue(name, getValues(name), { shouldTouch: true });
      else unregister(name, { keepValue: true, keepDefaultValue: true, keepError: true });
    },
  };
}

export type Field<Value> = ReturnType<typeof useField<Value>>;
