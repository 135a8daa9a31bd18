/** Keeps the shared theme in line with the branch: its colours, and its logo in the size of the page header. */
import { App } from '../../foundation/app/App';
import { MediaServerImage } from '../media/MediaServerImage';
import { getThemeInfo } from './branchTheme';
import { getHeaderLogoSize } from './headerLogoSize';
import type { AppTheme, ThemeInfo } from './palette';
import { themeStore } from './themeStore';

export const withClientColors = (colors: AppTheme['colors'], info: ThemeInfo): AppTheme['colors'] => ({
  ...colors,
  clientPrimary: info.bgColor ?? colors?.clientPrimary,
  clientPrimaryA11y: info.bgColorDarkened2 ?? colors?.clientPrimaryA11y,
  clientSecondary: info.textColor ?? colors?.clientSecondary,
  clientSecondaryA11y: info.textColor ?? colors?.clientSecondaryA11y,
});

function getHeaderLogo(logoURL?: string): string {
  if (!logoURL) return '';
  return MediaServerImage.resizeImage(logoURL, {
    cMode: 'limit',
    adjustToRetina: true,
    ...getHeaderLogoSize(App),
  });
}

function sync() {
  const theme = themeStore.get();
  const branchInfo = getThemeInfo();
  const info: ThemeInfo = { ...branchInfo, logoURL: getHeaderLogo(branchInfo.logoURL) };
  const changed = (Object.keys(info) as (keyof ThemeInfo)[]).some(key => theme[key] !== info[key]);
  if (!changed) return;
  themeStore.set({
    ...theme,
    ...info,
    colors: withClientColors(theme.colors, info),
    zIndex: { ...theme.zIndex, backdrop: 310, dialog: 320 },
  });
}

export function syncBranchTheme() {
  we.authMgr.on('branchChanged', sync);
  sync();
}
