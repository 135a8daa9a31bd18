/** The parts of the search field, for screens that restyle it. */
import { styled } from 'styled-components';
import { Icon } from '../../icons/Icon';
import { ThemeColors } from '../../theme/palette';
import { IconButtonContainer } from '../controls/IconButton';

const CLEAR_BUTTON = 40;

export const StyledSearch = styled.form<{ $height: number }>`
  position: relative;
  display: flex;
  align-items: center;
  height: ${({ $height }) => $height}px;
  border: 1px solid ${ThemeColors.borderSolid};
  border-radius: 8px;
  background: ${ThemeColors.backgroundField};
  color: ${ThemeColors.text};
  transition: border-color 150ms ease-out;

  .mouse &:hover {
    border-color: ${ThemeColors.backgroundLevel4};
  }

  &:focus-within {
    border-color: var(--branch-mark);
    box-shadow: 0 0 0 1px var(--branch-mark);
  }
`;

export const StyledSearchButton = styled.button`
  flex: none;
  width: 40px;
  height: 100%;
  color: ${ThemeColors.textTertiary};
  cursor: text;
`;

export const StyledSearchIcon = styled(Icon)`
  font-size: 16px;
`;

export const StyledSearchInput = styled.input`
  flex: 1;
  width: 100%;
  min-width: 0;
  height: 100%;
  padding: 0 ${CLEAR_BUTTON}px 0 0;
  border: none;
  background: none;
  font-size: 14px;
  text-overflow: ellipsis;
  appearance: none;

  /* An empty field has no button that clears it. */
  &:placeholder-shown {
    padding-right: 8px;
  }

  /* The field around it shows the focus. */
  &:focus {
    outline: none;
    box-shadow: none;
  }

  &::-webkit-search-decoration,
  &::-webkit-search-cancel-button {
    display: none;
  }
`;

export const StyledClearButton = styled(IconButtonContainer)`
  position: absolute;
  top: 0;
  right: 0;
  width: ${CLEAR_BUTTON}px;
  height: 100%;
  color: ${ThemeColors.textTertiary};
  font-size: 14px;
`;
