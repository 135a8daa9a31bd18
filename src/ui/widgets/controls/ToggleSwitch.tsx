/** An on/off switch without state of its own. */
import type { HTMLAttributes, KeyboardEvent } from 'react';
import { styled } from 'styled-components';
import { isKeyboardSubmitEvent } from '~/foundation/runtime/accessibility/keys';
import { getReadableShade, VISIBLE_CONTRAST } from '../../theme/colors';
import { ThemeColors } from '../../theme/palette';
import { themeBgColor } from '../../theme/themeGetters';

interface ToggleSwitchProps extends HTMLAttributes<HTMLDivElement> {
  status?: boolean;
  disabled?: boolean;
}

export function ToggleSwitch({
  status = false,
  disabled,
  tabIndex = 0,
  onKeyDown,
  ...rest
}: ToggleSwitchProps) {
  /** Treats Enter and Space as a click, unless the caller has handled them. */
  const handleKeyDown = (event: KeyboardEvent<HTMLDivElement>) => {
    onKeyDown?.(event);
    if (event.defaultPrevented || !isKeyboardSubmitEvent(event.nativeEvent)) return;
    event.preventDefault();
    event.currentTarget.click();
  };
  return (
    <Track
      {...rest}
      role="switch"
      aria-checked={status}
      aria-readonly={disabled === true}
      tabIndex={tabIndex}
      onKeyDown={handleKeyDown}
    >
      <StyledHandle $isOn={status} />
    </Track>
  );
}

const Track = styled.div`
  position: relative;
  display: inline-block;
  width: 40px;
  height: 15px;
  border: 1px solid ${ThemeColors.borderSolid};
  border-radius: 10px;
  background: ${ThemeColors.backgroundPrimary};
  vertical-align: middle;
  cursor: pointer;
  -webkit-user-select: none; /* Safari */
  user-select: none;

  &.disabled {
    opacity: 0.5;
    cursor: default;
  }

  /* Fingers need more room than the eye. */
  &::after {
    position: absolute;
    inset: -14px -1px;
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
