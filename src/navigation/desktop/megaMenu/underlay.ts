/**
 * An invisible layer below an open drop-down. It lets the pointer take a short cut to an open flyout without leaving
 * the drop-down.
 */
import { styled } from 'styled-components';
import { MenuActionTypes, type MenuStoreAction } from '~/foundation/state/store/menu';

export const setDropdownUnderlayVisibility = (value: boolean): MenuStoreAction => ({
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
