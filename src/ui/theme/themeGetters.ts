/** Functions for style rules that return colours of the theme, with a fallback if there is no theme or branch. */
import { type AppTheme, ThemeColors } from './palette';

interface Styled {
  theme?: Partial<AppTheme>;
}

const ACCENT = '#00a4fd';

export const themeBgColor = ({ theme }: Styled) => theme?.bgColor || ThemeColors.blue;
export const themeTextColor = ({ theme }: Styled) => theme?.textColor || ThemeColors.textLight;
/** For unread entries and their markers; can be mixed with white. */
export const themeTintColor = ({ theme }: Styled) => theme?.bgColor || ThemeColors.blue;
export const hairlineColor = ThemeColors.hairline;

export const getThemeBgColor = ({ theme }: Styled) => theme?.bgColor || ACCENT;
export const getThemeBgColorDarkened = ({ theme }: Styled) => theme?.bgColorDarkened2 || ACCENT;
export const getThemeTextColor = ({ theme }: Styled) => theme?.textColor || 'white';
