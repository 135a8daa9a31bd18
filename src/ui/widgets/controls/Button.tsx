/** The app's button for the newer component screens, and the link that looks like one. */
import type { ButtonHTMLAttributes, ReactNode, Ref } from 'react';
import { css, type DefaultTheme, styled } from 'styled-components';
import { Icon } from '../../icons/Icon';
import { getContrast, getReadableShade, mixColors } from '../../theme/colors';
import { ThemeColors } from '../../theme/palette';
import { themeBgColor, themeTextColor } from '../../theme/themeGetters';

export const ButtonFlavor = {
  DEFAULT: 'default',
  NEUTRAL: 'neutral',
  POSITIVE: 'positive',
  NEGATIVE: 'negative',
} as const;
export type ButtonFlavor = (typeof ButtonFlavor)[keyof typeof ButtonFlavor];

interface ButtonLook {
  text?: ReactNode;
  flavor?: ButtonFlavor;
  /** The light variant. */
  flavorLight?: boolean;
}

interface ButtonProps extends ButtonLook, Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'children'> {
  /** A character of the icon font, shown before the text. */
  char?: string;
  /** Read out by screen readers if there is no text. */
  label?: string;
  ref?: Ref<HTMLButtonElement>;
}

export function Button({ char, text, label, className, flavorLight, ...rest }: ButtonProps) {
  const classNames = new Set(className?.split(/\s+/).filter(Boolean));
  if (flavorLight) classNames.add('light');
  return (
    <ButtonStyled
      tabIndex={0}
      {...rest}
      {...(!text && label && { 'aria-label': label })}
      className={[...classNames].join(' ') || undefined}
      text={text}
      flavorLight={flavorLight}
    >
      {char && <Icon char={char} style={{ fontSize: 22 }} />}
      {text && <span className="button-text">{text}</span>}
    </ButtonStyled>
  );
}

const flavorColors: Partial<Record<ButtonFlavor, string>> = {
  [ButtonFlavor.POSITIVE]: ThemeColors.green,
  [ButtonFlavor.NEGATIVE]: ThemeColors.redLight,
  [ButtonFlavor.NEUTRAL]: ThemeColors.textPrimary,
};

/** Moves away from the text's colour, so that the text stays readable. */
const getHoverColor = (background: string, text: string) =>
  mixColors(background, getContrast(text, 'white') < getContrast(text, 'black') ? 'black' : 'white', 0.14);

const buttonColors = ({ flavor, flavorLight, theme }: ButtonLook & { theme: DefaultTheme }) => {
  const flavorColor = flavor && flavorColors[flavor];
  const background = flavorColor ?? themeBgColor({ theme });
  const text = flavorColor ? ThemeColors.textLight : themeTextColor({ theme });
  const colors = flavorLight
    ? [ThemeColors.backgroundLevel1, getReadableShade(background), ThemeColors.backgroundLevel2]
    : [background, text, getHoverColor(background, text)];
  return css`
    background: ${colors[0]};
    color: ${colors[1]};

    &:focus,
    &:active,
    .mouse &:hover {
      background: ${colors[2]};
    }
  `;
};

const buttonShape = css`
  min-height: 40px;
  border: 1px solid rgba(0, 0, 0, 0.1);
  border-radius: 20px;
  font-family: inherit;
  font-size: 14px;
  font-weight: 600;
  text-decoration: none;
  cursor: pointer;
  appearance: none;
  transition: background 150ms ease-out;
`;

const lookProps: string[] = ['text', 'flavor', 'flavorLight'] satisfies (keyof ButtonLook)[];

export const ButtonStyled = styled.button.withConfig({
  shouldForwardProp: property => !lookProps.includes(property),
})<ButtonLook>`
  ${buttonShape}
  display: inline-flex;
  align-items: center;
  justify-content: center;
  width: ${({ text }) => (text ? 'auto' : '40px')};
  height: 40px;
  margin: 0;
  padding: ${({ text }) => (text ? '0 10px' : '0')};
  line-height: 1;
  white-space: nowrap;
  ${buttonColors}

  &:disabled {
    opacity: 0.6;
    cursor: not-allowed;
  }

  .button-text {
    margin: 0 6px;
  }
`;

/** For links in page headers that look like buttons. */
export const ButtonStyledLink = styled.a.withConfig({
  shouldForwardProp: property => property !== 'flavor',
})<{ flavor?: string }>`
  ${buttonShape}
  display: inline-flex;
  align-items: center;
  justify-content: center;
  gap: 4px;
  width: auto;
  min-width: 40px;
  padding: 0 12px;
  line-height: 19px;

  .we-icon {
    font-size: 20px;
  }

  ${({ flavor, theme }) => {
    const [background, text] =
      flavor === 'light'
        ? [theme.textColor || ThemeColors.backgroundLevel1, themeBgColor({ theme })]
        : [themeBgColor({ theme }), themeTextColor({ theme })];
    return css`
      background: ${background};

      &,
      .mouse &:hover {
        color: ${text};
        text-decoration: none;
      }

      .mouse &:hover {
        background: ${getHoverColor(background, text)};
      }
    `;
  }}
`;
