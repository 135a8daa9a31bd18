/** Adds the icon font to a document: the app's own, or another one that a screen renders into. */
const STYLE_ID = 'icon-font-styles';
const VERSION = 3;
/** Set by the build; the start page preloads the font from the same URL. */
const FONT_URL = process.env.ICON_FONT_URL ?? '/js/trovane-icons';

const fontFace = (family: string) => `@font-face {
  font-family: "${family}";
  src: url("${FONT_URL}.eot");
  src: url("${FONT_URL}.eot#iefix") format("embedded-opentype"),
    url("${FONT_URL}.woff2") format("woff2"),
    url("${FONT_URL}.woff") format("woff"),
    url("${FONT_URL}.ttf") format("truetype"),
    url("${FONT_URL}.svg#trovane-icons") format("svg");
  font-weight: normal;
  font-style: normal;
  font-display: block;
}`;

const rules = `${fontFace('trovane-icons')}
${fontFace('we-icon')}
.we-icon, .trovane-icon { font-family: "trovane-icons"; }`;

declare global {
  interface Window {
    /** The version of the icon font's rules that this window already has. */
    trovaneIconFontVersion?: number;
  }
}

export function injectIconFont(target: Document) {
  const view = target.defaultView ?? window;
  if ((view.trovaneIconFontVersion ?? 0) >= VERSION) return;
  const element = target.getElementById(STYLE_ID) ?? target.createElement('style');
  if (!element.id) element.id = STYLE_ID;
  if (element.parentNode !== target.head) target.head.append(element);
  element.textContent = rules;
  view.trovaneIconFontVersion = VERSION;
}
