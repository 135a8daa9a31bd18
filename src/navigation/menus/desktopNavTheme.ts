/** The measures and colours that the desktop's menu bar and quick links share. */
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

/** Centres an absolutely placed element. */
export const navCentering = {
  y: 'top: 50%; transform: translateY(-50%);',
  x: 'left: 50%; transform: translateX(-50%);',
};

export const hasHiddenIcons = FlagMgr.has(FeatureFlag.HIDE_HORIZONTAL_MENU_ICONS) && !App.isMobile;

/** What an entry of a drop-down keeps free beside its text, in pixels. */
export const NAV_ICON_WIDTH = hasHiddenIcons ? 0 : 24;
export const NAV_ARROW_WIDTH = 14;
/** The unread badge where the hidden icon would be. */
export const NAV_UNREAD_WIDTH = 20;
export const NAV_TEXT_GAP = hasHiddenIcons ? 0 : 8;
