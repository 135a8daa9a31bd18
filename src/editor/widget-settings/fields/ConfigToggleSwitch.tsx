/** The switch used in the settings dialogs. Its state is controlled by the caller. */
import { styled } from 'styled-components';
import { useFieldLabel } from '../layout/ConfigFormRow';

interface ConfigToggleSwitchProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** Shown after the switch. */
  label?: string;
  offLabel?: string;
  ariaLabel?: string;
  disabled?: boolean;
}

export const ConfigToggleSwitch = ({
  checked,
  onChange,
  label,
  offLabel,
  ariaLabel,
  disabled,
}: ConfigToggleSwitchProps) => (
  <Wrapper
    type="button"
    role="switch"
    className="ui-commons__toggle-switch__wrapper"
    aria-checked={checked}
    {...useFieldLabel(ariaLabel, label)}
    disabled={disabled}
    onClick={() => onChange(!checked)}
  >
    <Track className="ui-commons__toggle-switch__banner" $checked={checked} />
    {label && <span aria-hidden>{checked ? label : (offLabel ?? label)}</span>}
  </Wrapper>
);

const Wrapper = styled.button`
  display: inline-flex;
  align-items: center;
  gap: 10px;
  min-height: 40px;
  border-radius: 2px;

  &:disabled {
    opacity: 0.5;
  }
`;

const Track = styled.span<{ $checked: boolean }>`
  flex: none;
  width: 40px;
  height: 20px;
  border-radius: 2px;
  background: ${({ $checked }) => ($checked ? 'color-mix(in srgb, var(--branch-mark) 25%, var(--card))' : 'var(--hairline)')};

  &::before {
    display: block;
    width: 20px;
    height: 100%;
    border-radius: 2px;
    background: var(${({ $checked }) => ($checked ? '--branch-dark' : '--text-tertiary')});
    content: '';
    translate: ${({ $checked }) => ($checked ? '20px' : '0')};
    transition: translate 150ms ease-out;
  }
`;
