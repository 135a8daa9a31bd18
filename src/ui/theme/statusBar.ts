/** The status bar in the iOS shell: dark text on a light branch colour, light text on a dark one. */
import { App } from '~/foundation/app/App';
import { NativeBridge, StatusBarStyle } from '~/foundation/runtime/NativeBridge';
import type { Branch } from '~/foundation/server/records';
import { getColorLum } from './colors';

const LIGHT_FROM = 160;
let rememberedStyle: StatusBarStyle = StatusBarStyle.DARK;

export function getBranchStatusBarStyle(branch?: Pick<Branch, 'colors'>): 'dark_content' | 'light_content' {
  const { colors } = branch ?? we.authMgr.getBranch(true) ?? {};
  return colors && getColorLum(colors.backgroundColor) > LIGHT_FROM ? 'dark_content' : 'light_content';
}

/** With `remember`, `resetStatusBarStyle` restores this style. */
export function setStatusBarStyle(style: StatusBarStyle, remember = false) {
  if (!App.isIOS) return;
  if (remember) rememberedStyle = style;
  NativeBridge.setStatusBarStyle(style);
}

export const resetStatusBarStyle = () => setStatusBarStyle(rememberedStyle);
