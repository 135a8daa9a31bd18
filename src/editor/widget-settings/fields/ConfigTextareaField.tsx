/** An input for several lines of text. */
import type { TextareaHTMLAttributes } from 'react';
import { styled } from 'styled-components';
import { useField } from '../form/useField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { FieldComponentWrapper, inputLook } from '../layout/frame';
import { ErrorLine } from './FieldErrorMessage';

/**
 * `props` follows the field's attributes, so a caller's `onChange` or `onBlur` replaces the
 * handler that updates the field. The label attributes come last and win over both.
 */
export function ConfigTextareaField({
  name,
  ...props
}: TextareaHTMLAttributes<HTMLTextAreaElement> & { name: string }) {
  const field = useField<string>(name);
  const label = useFieldLabel(props['aria-label'], props.placeholder);
  return (
    <FieldComponentWrapper>
      <Textarea
        name={name}
        value={field.value ?? ''}
        onChange={({ target }) => field.setValue(target.value)}
        onBlur={() => field.setTouched()}
        {...field.errorProps}
        {...props}
        {...label}
      />
      <ErrorLine {...field} />
    </FieldComponentWrapper>
  );
}

/**
 * With `rows`, the browser derives the height from them; otherwise it is 100px. The user can
 * resize it vertically, between 40px and 500px.
 */
const Textarea = styled.textarea`
  ${inputLook}
  height: ${({ rows }) => (rows ? 'auto' : '100px')};
  min-height: 40px;
  max-height: 500px;
  padding: 12px;
  resize: vertical;
`;
