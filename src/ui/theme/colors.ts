/** Colour calculations: mixing, darkening, contrast and luminance. */
export type Channels = [red: number, green: number, blue: number];
type Hsl = [hue: number, saturation: number, lightness: number];

const names: Record<string, Channels> = { white: [255, 255, 255], black: [0, 0, 0] };

/** Parses a hexadecimal, "rgb()" or "rgba()" colour; returns undefined for any other text. */
export function parseColor(color: string | null | undefined): Channels | undefined {
  const text = color?.trim().toLowerCase() ?? '';
  const hex = /^#?([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/.exec(text)?.[1];
  if (hex) {
    const digits = hex.length < 6 ? [...hex].map(digit => digit + digit).join('') : hex;
    return [0, 2, 4].map(at => Number.parseInt(digits.slice(at, at + 2), 16)) as Channels;
  }
  const channels = /^rgba?\(\s*([\d.]+)[\s,]+([\d.]+)[\s,]+([\d.]+)/.exec(text)?.slice(1);
  return (channels?.map(channel => Math.min(255, Number(channel))) as Channels | undefined) ?? names[text];
}

export const toHex = (channels: Channels) =>
  `#${channels.map(channel => Math.round(channel).toString(16).padStart(2, '0')).join('')}`;

/** Red, green, blue and alpha, each from 0 to 255. */
export const getNativeRGBA = (color: string, opacity = 1): [...Channels, number] => [
  ...(parseColor(color) ?? names.black),
  Math.round(opacity * 255),
];

export function mixColors(colorA: string, colorB: string, weight = 0.5): string {
  const [a, b] = [getNativeRGBA(colorA), getNativeRGBA(colorB)];
  const [red, green, blue] = a.map((channel, at) => Math.round(weight * b[at] + (1 - weight) * channel));
  return `rgba(${red},${green},${blue},1)`;
}

export function isDarkerColor(color: string, threshold = 128): boolean {
  const [red, green, blue] = getNativeRGBA(color);
  return (299 * red + 587 * green + 114 * blue) / 1000 < Math.min(255, Math.max(0, threshold));
}
export const isDarkColor = (color: string) => isDarkerColor(color);
export const isLightColor = (color: string) => !isDarkerColor(color);

/** Luminance from 0 to 255. */
export function getColorLum(color: string): number {
  const [red, green, blue] = getNativeRGBA(color);
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** The contrast ratio of two colours according to accessibility guidelines, from 1 to 21. */
export function getContrast(colorA: string, colorB: string): number {
  const [light, dark] = [colorA, colorB].map(relativeLuminance).sort((a, b) => b - a);
  return (light + 0.05) / (dark + 0.05);
}

function relativeLuminance(color: string): number {
  const [red, green, blue] = getNativeRGBA(color).map(channel => {
    const share = channel / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Converts channels from 0 to 255 to hue, saturation and lightness from 0 to 1. */
export function _rgbToHsl([red, green, blue]: Channels): Hsl {
  const [r, g, b] = [red / 255, green / 255, blue / 255];
  const max = Math.max(r, g, b);
  const min = Math.min(r, g, b);
  const lightness = (max + min) / 2;
  const range = max - min;
  if (!range) return [0, 0, lightness];
  const saturation = range / (1 - Math.abs(2 * lightness - 1));
  const sector =
    max === r ? ((g - b) / range + 6) % 6 : max === g ? (b - r) / range + 2 : (r - g) / range + 4;
  return [sector / 6, saturation, lightness];
}

export function _hue2rgb(p: number, q: number, hue: number): number {
  const turn = (hue + 1) % 1;
  if (turn < 1 / 6) return p + (q - p) * 6 * turn;
  if (turn < 1 / 2) return q;
  if (turn < 2 / 3) return p + (q - p) * (2 / 3 - turn) * 6;
  return p;
}

export function _hslToRgb([hue, saturation, lightness]: Hsl): Channels {
  const q = lightness < 0.5 ? lightness * (1 + saturation) : lightness + saturation - lightness * saturation;
  const p = 2 * lightness - q;
  return [hue + 1 / 3, hue, hue - 1 / 3].map(turn => Math.round(_hue2rgb(p, q, turn) * 255)) as Channels;
}

/** Reduces the lightness by the given fraction. */
export const _HslDarken = ([hue, saturation, lightness]: Hsl, fraction: number): Channels =>
  _hslToRgb([hue, saturation, Math.max(0, lightness - lightness * fraction)]);

/** The minimum contrast of text. */
export const READABLE_CONTRAST = 4.5;
/** The minimum contrast of shapes without text. */
export const VISIBLE_CONTRAST = 3;
/** The darkest background that counts as light: a tint of a dark branch colour, or a pressed light button. */
const DARKEST_LIGHT_GROUND = '#e3e6ea';

/**
 * Darkens the colour by the given fraction, and further if necessary, until it has enough contrast on light
 * backgrounds.
 */
export function getReadableShade(color: string, fraction = 0, contrast = READABLE_CONTRAST): string {
  const hsl = _rgbToHsl(parseColor(color) ?? names.black);
  let taken = fraction;
  let shade = toHex(_HslDarken(hsl, taken));
  while (getContrast(shade, DARKEST_LIGHT_GROUND) < contrast) {
    taken += 0.02;
    shade = toHex(_HslDarken(hsl, taken));
  }
  return shade;
}
