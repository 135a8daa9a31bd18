/** The part of `we.util.ui` for the branch's colours, the status bar and the start page's style sheets. */
import {
  applyTheming,
  getCurrentTheming,
  getEnhancedAdminTheme,
  getEnhancedClientTheme,
  getEnhancedTheme,
  getThemeInfo,
} from './branchTheme';
import {
  _HslDarken,
  _hslToRgb,
  _hue2rgb,
  _rgbToHsl,
  getColorLum,
  getNativeRGBA,
  isDarkColor,
  isDarkerColor,
  isLightColor,
  mixColors,
} from './colors';
import { applyInlineStyles, applySafeAreaInsets } from './pageStyles';
import { getBranchStatusBarStyle, resetStatusBarStyle, setStatusBarStyle } from './statusBar';

/**
 * Shorthand members make each function's own name the key that callers use, so renaming one in its
 * module also renames it here. The functions keep their state in their modules: a style remembered
 * through this object is also the one that a directly imported `resetStatusBarStyle` restores.
 */
export const theming = {
  applyTheming,
  getCurrentTheming,
  getThemeInfo,
  getEnhancedTheme,
  getEnhancedClientTheme,
  getEnhancedAdminTheme,
  mixColors,
  isDarkerColor,
  isDarkColor,
  isLightColor,
  getNativeRGBA,
  getColorLum,
  _HslDarken,
  _rgbToHsl,
  _hslToRgb,
  _hue2rgb,
  getBranchStatusBarStyle,
  setStatusBarStyle,
  resetStatusBarStyle,
  applySafeAreaInsets,
  applyInlineStyles,
};
