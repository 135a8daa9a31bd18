/** The icon font's list of glyphs with their outlines and search tags, as the icon picker offers them. */
import generated from './generated/iconFontConfig.json';

export interface IconGlyph {
  uid: string;
  /** Name in the font; the names that screens use are those of `IconChar`. */
  css: string;
  code: number;
  src: string;
  selected?: boolean;
  svg: { path: string; width: number };
  /** "trademarked" marks the logo of an outside company's product. */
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
