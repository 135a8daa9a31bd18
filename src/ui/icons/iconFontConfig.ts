/** The glyphs of the icon font with their outlines and search tags, for the icon picker. */
import generated from './generated/iconFontConfig.json';

export interface IconGlyph {
  uid: string;
  /** The glyph's name in the font; screens use the names in `IconChar`. */
  css: string;
  code: number;
  src: string;
  selected?: boolean;
  svg: { path: string; width: number };
  /** "trademarked" marks the logos of other companies' products. */
  search: string[];
}

export interface IconFontConfig {
  name: string;
  css_prefix_text: string;
  css_use_suffix: boolean;
  hinting: boolean;
  units_per_em: number;
  ascent: number;
  glyphs: IconGlyph[];
}

export const iconFontConfig: IconFontConfig = generated;
