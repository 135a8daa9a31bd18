/**
 * Applies the branch's colours to the app. The shades that screens need are derived from one background colour, and
 * chosen so that text stays readable, however light or dark that colour is. The start page's style element
 * "theme-styles" provides them to style sheets as custom properties.
 */
import type { Branch, ImageVariants } from '~/foundation/server/records';
import {
  _HslDarken,
  _rgbToHsl,
  getContrast,
  getNativeRGBA,
  getReadableShade,
  mixColors,
  parseColor,
  READABLE_CONTRAST,
  toHex,
  VISIBLE_CONTRAST,
} from './colors';
import type { AppTheme, ThemeInfo } from './palette';

/** The members of a branch that theming uses; the snapshot in the app's configuration may lack any of them. */
type BrandedBranch = Partial<Pick<Branch, 'colors' | 'image' | 'backgroundImage'>>;
/** The custom properties that the branch sets. */
type Theming = Record<string, string>;

interface EnhancedTheme {
  bgColor?: string;
  bgColorOpaque?: string;
  bgColorHover?: string;
  bgColorDarkened1?: string;
  bgColorDarkened2?: string;
  textColor?: string;
}

/** The minimum contrast between a tint and white. */
const VISIBLE_TINT = 1.1;

const adminTheme: EnhancedTheme = {
  bgColor: '#00a4fd',
  bgColorOpaque: 'rgba(0, 164, 253, 0.8)',
  bgColorHover: 'rgb(51, 182, 253)',
  bgColorDarkened1: '#00a4fd',
  bgColorDarkened2: '#00a4fd',
  textColor: '#fff',
};

let currentTheming: Theming = {};
let themeInfo: ThemeInfo = {};

export const getCurrentTheming = () => currentTheming;
export const getThemeInfo = () => themeInfo;

function getReadableText(background: string, wanted?: string): string {
  const candidates = [parseColor(wanted) && wanted, '#ffffff', '#16202c'];
  return candidates.find(color => color && getContrast(color, background) >= READABLE_CONTRAST) || '#000000';
}

const getImageURL = (image?: ImageVariants) =>
  (image?.crop ?? image?.original_scaled ?? image?.original ?? image?.wide_first ?? image?.thumb)?.url;

function describeBranch({ colors, image, backgroundImage }: BrandedBranch): ThemeInfo {
  const images = { logoURL: getImageURL(image), bgImg: getImageURL(backgroundImage) };
  const color = parseColor(colors?.backgroundColor);
  if (!color) return images;
  const bgColor = toHex(color);
  const bgColorDarkened2 = getReadableShade(bgColor, 0.2);
  const [red, green, blue] = getNativeRGBA(bgColorDarkened2);
  return {
    ...images,
    bgColor,
    bgColorDarkened1: toHex(_HslDarken(_rgbToHsl(color), 0.1)),
    bgColorDarkened2,
    bgColorDarkened2Opaque: `rgba(${red}, ${green}, ${blue}, 0.8)`,
    textColor: getReadableText(bgColor, colors?.textColor),
    tooLightBg: getContrast(bgColor, '#ffffff') < VISIBLE_CONTRAST,
  };
}

/** Ten percent of the colour; more for a light colour, until it is visible on white. Greys use the darkened colour. */
function getTint(color: string, darkened: string): string {
  for (let share = 0.1; share <= 0.7; share += 0.05) {
    const tint = mixColors('#ffffff', color, share);
    if (getContrast(tint, '#ffffff') > VISIBLE_TINT) return tint;
  }
  return mixColors('#ffffff', darkened, 0.1);
}

function toTheming({ bgColor, bgColorDarkened2, textColor }: ThemeInfo): Theming {
  if (!bgColor || !bgColorDarkened2 || !textColor) return {};
  // Moves away from the text's colour, so that the text stays readable.
  const hoverTarget =
    getContrast(textColor, '#ffffff') < getContrast(textColor, '#000000') ? '#000000' : '#ffffff';
  return {
    '--branch': bgColor,
    '--branch-text': textColor,
    '--branch-hover': mixColors(bgColor, hoverTarget, 0.14),
    '--branch-dark': bgColorDarkened2,
    '--branch-tint': getTint(bgColor, bgColorDarkened2),
    '--branch-mark': getReadableShade(bgColor, 0, VISIBLE_CONTRAST),
  };
}

/** Applies the branch's colours. Without `force`, unchanged colours are not written again. */
export async function applyTheming(branch: BrandedBranch | null | undefined, force = false): Promise<void> {
  themeInfo = describeBranch(branch ?? {});
  const theming = toTheming(themeInfo);
  const rules = Object.entries(theming).map(([property, value]) => `${property}:${value}`);
  const text = rules.length ? `:root{${rules.join(';')}}` : '';
  currentTheming = theming;
  const element = document.getElementById('theme-styles');
  if (element && (force || element.textContent !== text)) element.textContent = text;
}

/** The theme's colours, overridden by those of the branch. */
export const withClientColors = (colors: AppTheme['colors'], info: ThemeInfo): AppTheme['colors'] => ({
  ...colors,
  clientPrimary: info.bgColor ?? colors?.clientPrimary,
  clientPrimaryA11y: info.bgColorDarkened2 ?? colors?.clientPrimaryA11y,
  clientSecondary: info.textColor ?? colors?.clientSecondary,
  clientSecondaryA11y: info.textColor ?? colors?.clientSecondaryA11y,
});

/** The theme for individual newer components inside older screens. */
export function getEnhancedClientTheme(overrides: EnhancedTheme & object = {}): EnhancedTheme {
  const { bgColor, bgColorDarkened1, bgColorDarkened2, bgColorDarkened2Opaque, textColor } = themeInfo;
  if (!bgColor || !bgColorDarkened1) return { ...overrides };
  return {
    bgColor,
    bgColorOpaque: bgColorDarkened2Opaque,
    bgColorHover: mixColors('#ffffff', bgColorDarkened1, 0.8),
    bgColorDarkened1,
    bgColorDarkened2,
    textColor,
    ...overrides,
  };
}

export const getEnhancedAdminTheme = (overrides: EnhancedTheme & object = {}): EnhancedTheme => ({
  ...adminTheme,
  ...overrides,
});

export const getEnhancedTheme = (overrides: EnhancedTheme & object = {}): EnhancedTheme =>
  we.authMgr.isAdminPanel() ? getEnhancedAdminTheme(overrides) : getEnhancedClientTheme(overrides);
