/** A native select with a few fixed options. Its value is that of the selected option. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import type { LabeledOption } from '../common/optionLoaders';
import { useField } from '../form/useField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { FieldComponentWrapper, inputLook } from '../layout/frame';
import { ErrorLine } from './FieldErrorMessage';

/**
 * `className` goes to the wrapper, not to the select, and `aria-label` is passed through
 * useFieldLabel.
 */
interface ConfigSelectFieldProps {
  name: string;
  options: LabeledOption[];
  disabled?: boolean;
  className?: string;
  'aria-label'?: string;
}

/**
 * An undefined value is passed as an empty string, which keeps the select controlled. That string
 * is not written to the field; a value is stored when the user changes the selection. Leaving the
 * select marks the field as touched.
 */
export function ConfigSelectField({ name, options, disabled, className, ...props }: ConfigSelectFieldProps) {
  const field = useField<string>(name);
  return (
    <Wrapper className={className}>
      <Select
        name={name}
        value={field.value ?? ''}
        disabled={disabled}
        onChange={({ target }) => field.setValue(target.value)}
        onBlur={() => field.setTouched()}
        {...field.errorProps}
        {...useFieldLabel(props['aria-label'])}
      >
        {options.map(({ value, label }) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </Select>
      <Marker name="dropdownArrow" />
      <ErrorLine {...field} />
    </Wrapper>
  );
}

/**
 * The arrow is positioned relative to this element.
 */
const Wrapper = styled(FieldComponentWrapper)`
  position: relative;
`;

/**
 * The native arrow is hidden by `appearance`, and the padding on the right keeps long option texts
 * from running under the Marker that replaces it.
 */
const Select = styled.select`
  ${inputLook}
  padding-right: 28px;
  cursor: pointer;
  appearance: none;
`;

/**
 * It lies on top of the select, so it has to let clicks through to open the menu.
 */
const Marker = styled(Icon)`
  position: absolute;
  top: 20px;
  right: 14px;
  color: var(--text-tertiary);
  font-size: 9px;
  pointer-events: none;
`;
