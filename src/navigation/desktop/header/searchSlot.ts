/** Where the search field stands in the desktop's bar, and its look on the branch's colour. */
import { styled } from 'styled-components';
import { getContrast, mixColors, READABLE_CONTRAST } from '~/ui/theme/colors';
import { type AppTheme, ThemeColors } from '~/ui/theme/palette';

/** A shade lighter than a dark bar, or darker than a light one, as long as the text stays readable on it. */
export function getFieldGround({
  bgColor = ThemeColors.blue,
  textColor = ThemeColors.textLight,
}: Partial<AppTheme>) {
  const ground = mixColors(bgColor, textColor, 0.12);
  return getContrast(ground, textColor) < READABLE_CONTRAST ? 'var(--branch-hover)' : ground;
}

export const SearchSlotStyled = styled.div.attrs({ className: 'search-place' })<{ $ground: string }>`
  /* Other screens hide their search until it is asked for. */
  && .search-container {
    display: block;
  }

  && form {
    border-color: transparent;
    border-radius: 18px;
    background: ${({ $ground }) => $ground};
    color: inherit;
  }

  && form:focus-within {
    border-color: transparent;
    box-shadow: 0 0 0 2px currentColor;
  }

  && form > *,
  && ::placeholder {
    color: inherit;
  }

  && input {
    text-overflow: ellipsis;
  }
`;
