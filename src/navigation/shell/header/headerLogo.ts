/** The logo in the page header: the branch's picture, or a letter in the branch's colours. */
import { App } from '~/foundation/app/App';
import { type AppTheme, ThemeColors } from '~/ui/theme/palette';

/** On desktops the header already has the branch's colour, so background and letter are swapped. */
function renderLetter({ bgColor = ThemeColors.blue, textColor = ThemeColors.textLight }: Partial<AppTheme>) {
  const [ground, letter] = App.isMobile ? [bgColor, textColor] : [textColor, bgColor];
  const drawing =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32" width="32" height="32">' +
    `<rect width="32" height="32" rx="8" fill="${ground}"/>` +
    `<path d="M11.5 8.5v15M21.5 8.5l-9.5 9M15 15l7 8.5" fill="none" stroke="${letter}" stroke-width="3.6"/></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`;
}

export const getHeaderLogo = (theme: Partial<AppTheme>): string => theme.logoURL || renderLetter(theme);
