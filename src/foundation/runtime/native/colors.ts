/** Colours in the format of the shell's tabs: red, green, blue and alpha, each from 0 to 255. */
type Rgba = [red: number, green: number, blue: number, alpha: number];

/** The tint used when a colour of the theme cannot be parsed. */
export const DEFAULT_RGBA: Rgba = [21, 125, 251, 255];

/** Parses three or six hexadecimal digits. */
export function hexToRgba(color: string | null | undefined, alpha = 1): Rgba | null {
  const digits = /^#?([\da-f]{3}|[\da-f]{6})$/i.exec(color ?? '')?.[1];
  if (!digits) return null;
  const full = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  const [red, green, blue] = [0, 2, 4].map(at => Number.parseInt(full.slice(at, at + 2), 16));
  return [red, green, blue, Math.round(255 * Math.min(1, Math.max(0, alpha)))];
}

export function rgbaString([red, green, blue, alpha]: Rgba): string {
  return `rgba(${red}, ${green}, ${blue}, ${Math.round(100 * (alpha / 255 + Number.EPSILON)) / 100})`;
}

/** From 0 to 255; an unreadable colour counts as light. */
export function luminance(color?: Rgba | null): number {
  if (!color) return 256;
  const [red, green, blue] = color;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
