/**
 * Strings that may become elements. Only `sanitize` and the functions here return `Markup`, and only `Markup` is
 * accepted where a string is turned into elements, so the compiler refuses all other strings there.
 */
declare const isMarkup: unique symbol;
export type Markup = string & { readonly [isMarkup]: true };

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/**
 * Encodes text as markup. Unlike `encodeHTML`, it also escapes typed entities, and does not change the slashes of
 * URLs.
 */
export const escapeText = (text: string) =>
  text.replace(/[&<>"]/g, character => entities[character]) as Markup;

/** Elements are inserted as they are, everything else as text. */
export type Insertion = string | number | Element | null | undefined;

/** Also encodes apostrophes, since texts have attributes in single quotation marks. */
export const encodeInsertion = (value: unknown) =>
  (value instanceof Element
    ? value.outerHTML
    : escapeText(String(value ?? '')).replaceAll("'", '&#39;')) as Markup;

/** A template tag for markup. It encodes what is inserted, so attributes must have quotation marks. */
export const markup = (parts: TemplateStringsArray, ...insertions: Insertion[]) =>
  String.raw({ raw: parts }, ...insertions.map(encodeInsertion)) as Markup;

export const joinMarkup = (pieces: Markup[]) => pieces.join('') as Markup;

/** Every element was built from `Markup` or through the DOM, so its content can be used again. */
export const getMarkup = (element: Element | ShadowRoot) => element.innerHTML as Markup;
export const getOuterMarkup = (element: Element) => element.outerHTML as Markup;

export function setMarkup(element: Element, html: Markup | '') {
  element.innerHTML = html;
}

/** For components: `<p {...withMarkup(html)} />`. */
export const withMarkup = (html: Markup | '' | undefined) => ({
  dangerouslySetInnerHTML: { __html: html ?? '' },
});
