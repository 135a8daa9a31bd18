/** Colours of the theme for style rules, with a fallback where no theme or branch is known. */
import { type AppTheme, ThemeColors } from './palette';

interface Styled {
  theme?: Partial<AppTheme>;
}

const ACCENT = '#00a4fd';

export const themeBgColor = ({ theme }: Styled) => theme?.bgColor || ThemeColors.blue;
export const themeTextColor = ({ theme }: Styled) => theme?.textColor || ThemeColors.textLight;
/** Tints unread entries and their markers; it can be mixed with white. */
export const themeTintColor = ({ theme }: Styled) => theme?.bgColor || ThemeColors.blue;
export const hairlineColor = ThemeColors.hairline;

export const getThemeBgColor = ({ theme }: Styled) => theme?.bgColor || ACCENT;
export const getThemeBgColorDarkened = ({ theme }: Styled) => theme?.bgColorDarkened2 || ACCENT;
export const getThemeTextColor = ({ theme }: Styled) => theme?.textColor || 'white';
