/** A number field with a unit after it. */
import { styled } from 'styled-components';
import { FieldComponentWrapper } from '../layout/frame';
import { ConfigTextField, type ConfigTextFieldProps } from './ConfigTextField';
import { FieldErrorMessage } from './FieldErrorMessage';

/**
 * `type` follows the spread props, so a caller cannot change it. The inner field's message is
 * turned off and rendered below the line instead, where it has the full width rather than the
 * 120px of the input's column.
 */
export const NumberUnitField = ({ unitName, ...props }: ConfigTextFieldProps & { unitName: string }) => (
  <FieldComponentWrapper>
    <Line>
      <ConfigTextField {...props} type="number" hideErrorMessage />
      <Unit>{unitName}</Unit>
    </Line>
    <FieldErrorMessage name={props.name} />
  </FieldComponentWrapper>
);

const Line = styled.div`
  display: grid;
  grid-template-columns: 120px auto;
  align-items: center;
  gap: 8px;
`;

const Unit = styled.span`
  color: var(--text-secondary);
`;
