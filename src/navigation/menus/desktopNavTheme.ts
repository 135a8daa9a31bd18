/** Sizes and colours shared by the desktop's mega menu and quick links. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';

export const desktopNavTheme = {
  white: '#ffffff',
  lighterGray: '#fbfbfb',
  lightGray: '#bbb',
  darkGray: '#666',
  red: '#f1493d',
  navFontSize: '13px',
  detailFontSize: '12px',
  weightNormal: '400',
  weightSemiBold: '600',
  navBoxShadow: '0px 2px 6px rgba(0, 0, 0, 0.08)',
  padding: (factor: number) => `${Math.round(12 * factor)}px`,
  transition: (property: string, duration = '.3s', easing = 'ease') => `${duration} ${property} ${easing}`,
};

/** Centres an absolutely positioned element. */
export const navCentering = {
  y: 'top: 50%; transform: translateY(-50%);',
  x: 'left: 50%; transform: translateX(-50%);',
};

export const hasHiddenIcons = FlagMgr.has(FeatureFlag.HIDE_HORIZONTAL_MENU_ICONS) && !App.isMobile;

/** In px. Space for the icon beside a drop-down entry's text. */
export const NAV_ICON_WIDTH = hasHiddenIcons ? 0 : 24;
export const NAV_ARROW_WIDTH = 14;
/** In px. Space for the unread badge if icons are hidden. */
export const NAV_UNREAD_WIDTH = 20;
export const NAV_TEXT_GAP = hasHiddenIcons ? 0 : 8;
