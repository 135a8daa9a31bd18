/** Updates the shared theme when the branch changes: its colours, and its logo in the size of the page header. */
import { App } from '~/foundation/app/App';
import { MediaServerImage } from '../media/MediaServerImage';
import { applyTheming, getThemeInfo, withClientColors } from './branchTheme';
import { getHeaderLogoSize } from './headerLogoSize';
import type { ThemeInfo } from './palette';
import { themeStore } from './themeStore';

/**
 * An empty result stands for a branch without a logo. With a logo, the requested size follows
 * `getHeaderLogoSize`: at most 140 by 28 on mobile, otherwise 180 by 32.
 */
function getHeaderLogo(logoURL?: string): string {
  if (!logoURL) return '';
  return MediaServerImage.resizeImage(logoURL, {
    cMode: 'limit',
    adjustToRetina: true,
    ...getHeaderLogoSize(App),
  });
}

/**
 * Compares just the branch's own values with the stored theme and leaves the store untouched if
 * they all match, so an event that changes none of them sets no new theme. A missing logo is
 * compared as '', which differs from the undefined of a default theme.
 */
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

/**
 * Call it once, as each call registers another listener.
 */
export function syncBranchTheme() {
  we.authMgr.on('branchChanged', () => {
    applyTheming(we.authMgr.getBranch());
    sync();
  });
  // Covers the branch that is already set, without waiting for an event.
  sync();
}
