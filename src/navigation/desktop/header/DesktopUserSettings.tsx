/** The user's picture in the desktop header, which opens the user menu. */
import type { KeyboardEvent } from 'react';
import { styled } from 'styled-components';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { IconChar } from '~/ui/icons/IconChar';
import { ThemeColors } from '~/ui/theme/palette';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { useOwnUser } from '~/ui/widgets/avatar/useOwnUser';
import { onFocusLeave } from '~/ui/widgets/dialog/onFocusLeave';
import { UserMenuList } from './UserMenuList';
import { useDropdownVisibility } from './useDropdownVisibility';

/**
 * Shows the user's picture as a button and owns the open state that it shares with UserMenuList.
 * The list and the Escape key close through setVisible, which brings the focus back to the button.
 * When the focus leaves the container, the state is set directly instead, because the focus
 * already has a new place and must not be pulled back.
 */
export function DesktopUserSettings() {
  const { ref, isComponentVisible, setIsComponentVisible } = useDropdownVisibility({
    eventName: 'mousedown',
  });
  const user = useOwnUser();
  const toggle = () => setIsComponentVisible(!isComponentVisible);

  const toggleByKey = (event: KeyboardEvent) => {
    // The button is a paragraph with a button role, so the trigger keys are handled here. Other
    // keys pass through untouched.
    if (!Accessibility.isTriggerEvent(event.nativeEvent)) return;
    // Otherwise the key press would also trigger a click.
    event.preventDefault();
    toggle();
  };
  /** Moves the focus from the hidden list to the button. Dialogs opened from the list return it there, too. */
  const setVisible = (isVisible: boolean) => {
    // The new state is not rendered yet when the next line runs, so a list entry can still hold
    // the focus and be found. If the focus is outside the container, it stays where it is.
    setIsComponentVisible(isVisible);
    if (!isVisible && ref.current?.contains(document.activeElement))
      ref.current.querySelector<HTMLElement>('.user-menu-btn')?.focus();
  };
  const closeByKey = (event: KeyboardEvent) => {
    // While the menu is closed, Escape is left to handlers further up; while it is open, one press
    // closes just this menu.
    if (event.key !== 'Escape' || !isComponentVisible) return;
    event.stopPropagation();
    setVisible(false);
  };

  return (
    <ContainerStyled
      ref={ref}
      data-menu-item-id="user-settings"
      onKeyDown={closeByKey}
      onBlur={onFocusLeave(() => setIsComponentVisible(false))}
    >
      <ButtonStyled
        role="button"
        className="ally-focus-within user-menu-btn"
        tabIndex={0}
        aria-label={we.i18n.get('menu.dropdown')}
        aria-haspopup="true"
        aria-expanded={isComponentVisible}
        onClick={toggle}
        onKeyDown={toggleByKey}
      >
        {user && <UserAvatar user={user} size={35} />}
      </ButtonStyled>
      <UserMenuList setIsComponentVisible={setVisible} menuOpen={isComponentVisible} />
    </ContainerStyled>
  );
}

/**
 * The positioned ancestor from which UserMenuList's absolute offsets are measured.
 */
const ContainerStyled = styled.div`
  position: relative;
  flex: none;
`;

/**
 * The right padding of 18 px makes room for the arrow, which sits 5 px from the edge. The minimum
 * width keeps the button usable while there is no user to show yet.
 */
const ButtonStyled = styled.p`
  position: relative;
  min-width: 57px;
  height: 35px;
  margin: 0 0 0 8px;
  padding-right: 18px;
  border-radius: 18px;
  color: ${({ theme }) => theme.textColor || ThemeColors.text};
  font-size: 14px;
  line-height: 35px;
  cursor: pointer;

  &::after {
    position: absolute;
    top: 0;
    right: 5px;
    font-family: 'trovane-icons';
    font-size: 6px;
    content: '${IconChar.dropdownArrow}';
    opacity: 0.9;
  }

  .avatar {
    min-width: 35px;
    min-height: 35px;
  }
`;
