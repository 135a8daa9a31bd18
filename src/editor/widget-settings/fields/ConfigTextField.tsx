/** A one-line input for a text or a number. */
import type { ChangeEvent, InputHTMLAttributes } from 'react';
import { useField } from '../form/useField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { BaseConfigInput, FieldComponentWrapper } from '../layout/frame';
import { ErrorLine } from './FieldErrorMessage';

export interface ConfigTextFieldProps extends InputHTMLAttributes<HTMLInputElement> {
  name: string;
  /** A number field stores a number, or undefined if it is empty. */
  type?: 'text' | 'number';
  inline?: boolean;
  hideErrorMessage?: boolean;
}

function readValue({ type, value, valueAsNumber }: HTMLInputElement) {
  if (type !== 'number') return value;
  return Number.isNaN(valueAsNumber) ? undefined : valueAsNumber;
}

/** If `onChange` is set, the caller has to write the value. */
export function ConfigTextField({
  name,
  inline,
  hideErrorMessage,
  className,
  ...props
}: ConfigTextFieldProps) {
  const field = useField<string | number>(name);
  const label = useFieldLabel(props['aria-label'], props.placeholder);
  return (
    <FieldComponentWrapper className={className} style={inline ? { minHeight: 0 } : undefined}>
      <BaseConfigInput
        type="text"
        name={name}
        value={field.value ?? ''}
        onChange={({ target }: ChangeEvent<HTMLInputElement>) => field.setValue(readValue(target))}
        onBlur={() => field.setTouched()}
        $inline={inline}
        {...field.errorProps}
        {...props}
        {...label}
      />
      {!hideErrorMessage && <ErrorLine {...field} />}
    </FieldComponentWrapper>
  );
}
