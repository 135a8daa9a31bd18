/**
 * Everything from the server or from users must pass through `sanitize` before it is used as markup. Its result is
 * markup, not plain text: ampersands are encoded. Change it only through the DOM afterwards: older browsers do not
 * encode "<" in attribute values, so a string operation can turn such a value into a tag.
 */
import DOMPurify, { type Config } from 'dompurify';
import { getMarkup, type Markup } from '~/foundation/app/markup';
import { parseInert } from '../inertHtml';
import { hasReplacedLines, keepLines } from './keepLines';

/** "basic" for posts and pages, "formatOnly" for comments and chat, "flat" for names, titles and labels. */
export type SanitizeProfile = 'basic' | 'formatOnly' | 'flat';

export interface SanitizeOptions {
  /** These three options only apply to the profile "basic". */
  allowComments?: boolean;
  allowIFrame?: boolean;
  removeTrailingNewLines?: boolean;
  encodeHTML?: boolean;
}

const words = (text: string) => text.split(' ');
const forbidden = {
  FORBID_TAGS: ['script', 'style'],
  // Elements that are removed with their content. Other elements that are not allowed are replaced by their content,
  // including table heads.
  FORBID_CONTENTS: words(
    'annotation-xml audio colgroup desc foreignobject head iframe math mi mn mo ms mtext noembed noframes noscript ' +
      'plaintext script style svg template title video xmp',
  ),
};

const _rules: Record<SanitizeProfile, Config> = {
  basic: {
    ...forbidden,
    ALLOWED_TAGS: words(
      'a p ol ul li br img strong b i em u small hr span blockquote table tbody tr th td h1 h2 h3 div figure #text ' +
        'video source track button mark',
    ),
    ALLOWED_ATTR: words(
      'id class title style href name target rel src height width alt default crossorigin cellpadding cellspacing ' +
        'border colspan rowspan srclang type label kind controls tabindex role',
    ),
    ALLOW_DATA_ATTR: true,
    ALLOW_UNKNOWN_PROTOCOLS: true,
  },
  formatOnly: {
    ...forbidden,
    ALLOWED_TAGS: words('a p br strong b i em u #text'),
    ALLOWED_ATTR: words('class id href target rel'),
    ALLOW_DATA_ATTR: true,
    ALLOW_UNKNOWN_PROTOCOLS: true,
  },
  flat: { ...forbidden, ALLOWED_TAGS: ['#text'], ALLOWED_ATTR: [], ALLOW_DATA_ATTR: false },
};

/** The ids of the elements around the content, which styles and scripts rely on. */
const frameIds = new Set(
  words(
    'app-search-input content header icon-font-styles inline-styles mega-menu menu safe-area-styles sidebar ' +
      'theme-styles toolbar wrapper',
  ),
);

function isJSON(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/** Widget settings are stored with encoded arrows. */
export const encodeArrows = (setting: string) =>
  setting.replace(/(--!?|\])>/g, (_, start) => start + (isJSON(setting) ? '\\u003e' : '&gt;'));
export const decodeArrows = (setting: string) => setting.replace(/(--!?|\])&gt;/g, '$1>');

/** Attributes that contain text, never a URL. */
export const textAttributes = new Set(
  words('alt aria-label blank-slate-text error-text join-label label leave-label title widget-title'),
);

/** No text contains this code point. */
const mark = '\uFDD3';
export const unmarkText = (value: string) => value.replaceAll(mark, '');

/**
 * Sanitisers remove an attribute whose value looks like code, such as "Join now -->" or "Data: our figures". While they
 * check it, marks make the value harmless. Marks from outside are removed first, because they could hide a script URL.
 */
export const markText = (name: string, value: string) =>
  unmarkText(value).replace(
    textAttributes.has(name) ? /^(?=[^:]*:)|(?:--!?|\])(?=>)|<(?=\/)/g : /(?:--!?|\])(?=>)/g,
    `$&${mark}`,
  );

/** Browsers take quadratic time to read an element's attributes, so an element with more of them is removed. */
const MAX_ATTRIBUTES = 500;

// Without a document, as in some tests, DOMPurify has no hooks.
if (DOMPurify.isSupported) {
  DOMPurify.addHook('beforeSanitizeAttributes', element => {
    if (element.attributes?.length > MAX_ATTRIBUTES) element.remove();
  });
  DOMPurify.addHook('uponSanitizeAttribute', (_element, attribute) => {
    attribute.attrValue = markText(attribute.attrName, attribute.attrValue);
    if (attribute.attrName === 'id' && frameIds.has(attribute.attrValue)) attribute.keepAttr = false;
  });
  DOMPurify.addHook('afterSanitizeAttributes', element => {
    for (const { name, value } of element.attributes)
      if (value.includes(mark)) element.setAttribute(name, unmarkText(value));
  });
}

const extendedSanitizationElements = new Set<string>();
const extendedSanitizationAttributes = new Set<string>();

/**
 * DOMPurify caches a rules object that it receives again, so each profile keeps the same one until the rules are
 * extended.
 */
let profiles: Partial<Record<SanitizeProfile, Config>> = {};

function withExtensions(rules: Config): Config {
  if (!rules.ALLOW_DATA_ATTR) return rules;
  return {
    ...rules,
    ALLOWED_TAGS: rules.ALLOWED_TAGS && [...rules.ALLOWED_TAGS, ...extendedSanitizationElements],
    ALLOWED_ATTR: rules.ALLOWED_ATTR && [...rules.ALLOWED_ATTR, ...extendedSanitizationAttributes],
  };
}

function withOptions(rules: Config, { allowComments, allowIFrame }: SanitizeOptions): Config {
  const tags = [...(rules.ALLOWED_TAGS ?? []), ...(allowComments ? ['#comment'] : [])];
  if (!allowIFrame) return { ...rules, ALLOWED_TAGS: tags, FORCE_BODY: allowComments };
  return {
    ...rules,
    ALLOWED_TAGS: [...tags, 'iframe'],
    ALLOWED_ATTR: [...(rules.ALLOWED_ATTR ?? []), 'allowfullscreen', 'scrolling'],
    FORCE_BODY: allowComments,
  };
}

/** Matches every run, since a pattern that ends with "$" takes quadratic time for many runs. */
const newLines = /(?:<p(?: [^<>]*)?>(?:\s|&nbsp;)*<\/p>|<br ?\/?>)+/g;
const removeTrailingNewLines = (html: string) =>
  html.replace(newLines, (run, start: number) => (start + run.length === html.length ? '' : run));

export function sanitize(
  text: unknown,
  profile: SanitizeProfile | (string & {}) | Config = 'basic',
  options: SanitizeOptions = {},
): Markup {
  if (typeof text !== 'string' || !text) return '' as Markup;
  // A shortcut: most names and titles have no markup, and long lists have thousands of them.
  if (typeof profile === 'string' && !text.includes('<'))
    return (options.encodeHTML ? (encodeHTML(text) ?? '') : text) as Markup;
  let rules: Config;
  let isBasic = false;
  if (typeof profile === 'object') rules = withExtensions(profile);
  else {
    const name = (Object.hasOwn(_rules, profile) ? profile : 'basic') as SanitizeProfile;
    isBasic = name === 'basic';
    rules = profiles[name] ??= withExtensions(_rules[name]);
  }
  if (isBasic && (options.allowComments || options.allowIFrame)) rules = withOptions(rules, options);
  let source = isBasic && options.removeTrailingNewLines ? removeTrailingNewLines(text) : text;
  // Otherwise the attributes of these tags would be added to the root, which is never removed.
  if (/<(?:body|html)[\s/]/i.test(source)) source = getMarkup(parseInert(source as Markup));
  if (isBasic && hasReplacedLines(source)) {
    const root = parseInert(source as Markup);
    keepLines(root);
    source = getMarkup(root);
  }
  const result = String(DOMPurify.sanitize(source, rules) || '');
  return (options.encodeHTML ? (encodeHTML(result) ?? '') : result) as Markup;
}

/** Allows further elements and attributes until the page is reloaded. Content blocks register theirs. */
export function extendSanitizationRules({
  elements = [],
  attributes = [],
}: {
  elements?: Iterable<string>;
  attributes?: Iterable<string>;
}) {
  for (const name of elements) extendedSanitizationElements.add(name);
  for (const name of attributes) extendedSanitizationAttributes.add(name);
  profiles = {};
}

export const validateTag = (text: string) => /^[0-9a-z:_-]*$/.test(text);

/** Each character with its named, hexadecimal and decimal entities. */
const quotes: [character: string, ...entities: string[]][] = [
  ['»', '&raquo;', '&#xBB;', '&#187;'],
  ['›', '&rsaquo;', '&#x203A;', '&#8250;'],
  ['«', '&laquo;', '&#xAB;', '&#171;'],
  ['‹', '&lsaquo;', '&#x2039;', '&#8249;'],
  ['”', '&rdquo;', '&#x201D;', '&#8221;'],
  ['“', '&ldquo;', '&#x201C;', '&#8220;'],
  ['’', '&rsquo;', '&#x2019;', '&#8217;'],
  ['‘', '&lsquo;', '&#x2018;', '&#8216;'],
];
const signs: typeof quotes = [
  ['"', '&quot;', '&#x22;', '&#34;'],
  ["'", '&apos;', '&#x27;', '&#39;'],
  ['<', '&lt;', '&#x3C;', '&#60;'],
  ['>', '&gt;', '&#x3E;', '&#62;'],
  ...quotes,
  ['/', '&#x2F;'],
];
const entityOf = new Map(signs.map(([character, entity]) => [character, entity]));
const characterOf = new Map(
  signs.flatMap(([character, ...entities]) => entities.map(entity => [entity, character])),
);

/** Entities already in the text are left unchanged. */
export function encodeHTML(text: string | null | undefined): string | undefined {
  if (!text) return undefined;
  return text
    .replace(/&(?![a-z]+;|#\d+;)/gi, '&amp;')
    .replace(/["'<>»›«‹”“’‘/]/g, character => entityOf.get(character) ?? character);
}

/** Ampersands are decoded last, so that an encoded entity is not decoded twice. */
export function decodeHTML(text: string | null | undefined): string | undefined {
  if (!text) return undefined;
  return text
    .replace(/&#?\w+;/g, entity => characterOf.get(entity) ?? entity)
    .replace(/&amp;|&#x26;|&#38;/g, '&');
}
