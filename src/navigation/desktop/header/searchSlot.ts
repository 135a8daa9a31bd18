/** Position and colours of the search field in the desktop header. */
import { styled } from 'styled-components';
import { getContrast, mixColors, READABLE_CONTRAST } from '~/ui/theme/colors';
import { type AppTheme, ThemeColors } from '~/ui/theme/palette';

/** Slightly lighter than a dark header or darker than a light one, as long as the text stays readable. */
export function getFieldGround({
  bgColor = ThemeColors.blue,
  textColor = ThemeColors.textLight,
}: Partial<AppTheme>) {
  const ground = mixColors(bgColor, textColor, 0.12);
  return getContrast(ground, textColor) < READABLE_CONTRAST ? 'var(--branch-hover)' : ground;
}

export const SearchSlotStyled = styled.div.attrs({ className: 'search-place' })<{ $ground: string }>`
  /* Other screens hide this container until the search is opened. */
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
