/** Adds the icon font to a document: the app's own, or another one that a screen renders into. */
const STYLE_ID = 'icon-font-styles';
const VERSION = 3;
/** Set by the build; the start page preloads the font from the same URL. */
const QUERY = `?hash=${process.env.ICON_FONT_HASH}`;

const fontFace = (family: string) => `@font-face {
  font-family: "${family}";
  src: url("/js/trovane-icons.eot${QUERY}");
  src: url("/js/trovane-icons.eot${QUERY}#iefix") format("embedded-opentype"),
    url("/js/trovane-icons.woff2${QUERY}") format("woff2"),
    url("/js/trovane-icons.woff${QUERY}") format("woff"),
    url("/js/trovane-icons.ttf${QUERY}") format("truetype"),
    url("/js/trovane-icons.svg${QUERY}#trovane-icons") format("svg");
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
