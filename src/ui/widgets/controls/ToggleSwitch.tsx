/** The look of an on/off switch whose state its caller keeps. */
import type { HTMLAttributes } from 'react';
import { styled } from 'styled-components';
import { getReadableShade, VISIBLE_CONTRAST } from '../../theme/colors';
import { ThemeColors } from '../../theme/palette';
import { themeBgColor } from '../../theme/themeGetters';

export interface ToggleSwitchProps extends HTMLAttributes<HTMLDivElement> {
  status?: boolean;
  disabled?: boolean;
}

export const ToggleSwitch = ({ status = false, disabled, tabIndex = 0, ...rest }: ToggleSwitchProps) => (
  <Track {...rest} role="switch" aria-checked={status} aria-readonly={disabled === true} tabIndex={tabIndex}>
    <StyledHandle $isOn={status} />
  </Track>
);

const Track = styled.div`
  position: relative;
  display: inline-block;
  width: 40px;
  height: 20px;
  border: 1px solid ${ThemeColors.borderSolid};
  border-radius: 10px;
  background: ${ThemeColors.backgroundPrimary};
  vertical-align: middle;
  cursor: pointer;
  user-select: none;

  &.disabled {
    opacity: 0.5;
    cursor: default;
  }

  /* Fingers need more room than the eye. */
  &::after {
    position: absolute;
    inset: -11px -1px;
    content: '';
  }
`;

export const StyledHandle = styled.div<{ $isOn: boolean }>`
  position: absolute;
  top: 0;
  left: ${({ $isOn }) => ($isOn ? '50%' : '0')};
  width: 50%;
  height: 100%;
  border-radius: 9px;
  background: ${({ $isOn, theme }) =>
    $isOn ? getReadableShade(themeBgColor({ theme }), 0, VISIBLE_CONTRAST) : ThemeColors.backgroundLevel4};
  transition: left 0.3s ease, background 0.3s ease;
`;
