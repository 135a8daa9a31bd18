/** A radio button of a field, with its label. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import { useField } from '../form/useField';
import { NARROW } from '../layout/frame';

/**
 * One of these is rendered per option. Those with the same `name` form a group and share one field
 * value.
 */
interface ConfigRadioFieldProps {
  name: string;
  value: string;
  label: ReactNode;
  ariaLabel?: string;
  disabled?: boolean;
}

/** Returns the attributes for a radio button of a field. */
export function useRadioField(name: string, value: string) {
  // The checked state is derived from the field, so choosing one button unchecks the others. If
  // the value matches none of them, or is undefined, none is checked.
  const field = useField<string>(name);
  return {
    type: 'radio' as const,
    name,
    value,
    checked: field.value === value,
    onChange: () => field.setValue(value),
  };
}

export const ConfigRadioField = ({ name, value, label, ariaLabel, disabled }: ConfigRadioFieldProps) => (
  <Label>
    <Radio {...useRadioField(name, value)} aria-label={ariaLabel} disabled={disabled} />
    {label}
  </Label>
);

const Label = styled.label`
  display: flex;
  align-items: center;
  gap: 10px;
  min-height: 32px;
  cursor: pointer;

  ${NARROW} {
    min-height: 40px;
  }
`;

/**
 * The native look is removed, so the dot is a background clipped to the content box. The padding
 * is the gap between the dot and the ring; without it, the dot would fill the circle.
 */
const Radio = styled.input`
  flex: none;
  width: 16px;
  height: 16px;
  margin: 0;
  padding: 3px;
  border: 1px solid var(--text-tertiary);
  border-radius: 50%;
  cursor: inherit;
  appearance: none;

  &:checked {
    background: var(--text) content-box;
  }
`;
