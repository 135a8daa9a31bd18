/** A radio button or checkbox that renders its children instead of the native control. */
import type { InputHTMLAttributes } from 'react';
import { styled } from 'styled-components';

/**
 * Puts a transparent input and the given children into one label. The input is stretched over the
 * label with opacity 0 instead of being hidden, so it still takes clicks and keyboard focus, and
 * the label shows focus and the disabled state for it.
 */
interface SelectionInputProps extends InputHTMLAttributes<HTMLInputElement> {
  type: 'radio' | 'checkbox';
}

/**
 * className goes to the label, so that styled(SelectionInput) styles the visible box; the
 * remaining props reach the input.
 */
export const SelectionInput = ({ children, className, ...input }: SelectionInputProps) => (
  <Label className={className}>
    <input {...input} />
    {children}
  </Label>
);

const Label = styled.label`
  position: relative;
  display: flex;
  align-items: center;
  border-radius: var(--radius-field);
  cursor: pointer;

  & + & {
    margin-left: 8px;
  }

  > input {
    position: absolute;
    z-index: 1;
    inset: 0;
    width: 100%;
    height: 100%;
    margin: 0;
    opacity: 0;
    cursor: inherit;
  }

  &:has(> :focus-visible) {
    outline: 2px solid var(--text);
    outline-offset: 2px;
  }

  &:has(> :disabled) {
    opacity: 0.6;
    cursor: not-allowed;
  }
`;
