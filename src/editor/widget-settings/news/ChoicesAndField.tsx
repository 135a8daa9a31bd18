/** Radio buttons, with the field for the selected option below them. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import { ConfigRadioField } from '../fields/ConfigRadioField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { FieldComponentWrapper } from '../layout/frame';

/**
 * Renders a labelled group with one radio button per choice, followed by whatever field the caller
 * passes for the current selection.
 */
interface ChoicesAndFieldProps {
  name: string;
  /** Labels by value. */
  choices: Record<string, string>;
  children?: ReactNode;
}

/**
 * The buttons follow the order of the keys in `choices`, except that integer-like keys would come
 * first.
 */
export const ChoicesAndField = ({ name, choices, children }: ChoicesAndFieldProps) => (
  <Wrapper>
    <div role="radiogroup" {...useFieldLabel()}>
      {Object.entries(choices).map(([value, label]) => (
        <ConfigRadioField key={value} name={name} value={value} label={label} />
      ))}
    </div>
    {children}
  </Wrapper>
);

const Wrapper = styled(FieldComponentWrapper)`
  gap: 8px;
  padding-top: 8px;
`;
