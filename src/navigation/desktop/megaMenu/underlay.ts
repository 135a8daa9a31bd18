/**
 * An unseen layer below an open drop-down. While a flyout is open, the pointer may cut the corner on its way there
 * without leaving the drop-down.
 */
import { styled } from 'styled-components';
import { type MenuAction, MenuActionTypes } from '~/foundation/state/store/menu';

export const setDropdownUnderlayVisibility = (value: boolean): MenuAction => ({
  type: MenuActionTypes.DROPDOWN_UNDERLAY_VISIBILITY_SET,
  payload: { value },
});

export const UnderlayStyled = styled.div`
  display: block;
  position: absolute;
  z-index: -2;
  top: 100%;
  left: 0;
  width: 100%;
  height: 100vw;
`;
