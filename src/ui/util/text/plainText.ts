/** Converts rich text to plain text, and shortens text, for previews, titles and notifications. */
import { escapeText, getMarkup, type Markup } from '~/foundation/app/markup';
import { parseInert, parseStored } from '../inertHtml';
import { sanitize } from '../ui/html';
import { sanitizeURL } from '../ui/links';

export interface StripOptions {
  /** Replaces pictures, videos, galleries and attachments with a word for each. */
  convertOwnTags?: boolean;
  keepOtherTags?: boolean;
  cleanWhitespace?: boolean;
}

function nameMedium(element: Element): string {
  const kind = element.matches('img')
    ? 'image'
    : element.matches('.video')
      ? 'video'
      : element.matches('.picture-gallery')
        ? 'gallery'
        : 'attachment';
  const name = we.i18n.get(`rendering.${kind}`);
  const titles = kind === 'attachment' ? [...(element.querySelector('.inner')?.children ?? [])] : [];
  const title = titles.find(child => child.textContent && !child.classList.contains('type'))?.textContent;
  return ` «${name}${title ? ` "${title}"` : ''}» `;
}

export function stripTags(html?: string | null, options: StripOptions = {}): Markup | '' {
  if (!html) return '';
  if (!html.includes('<'))
    return sanitize(options.cleanWhitespace ? html.replace(/(?:\s|&nbsp;)+/g, ' ').trim() : html);
  const content = parseInert(sanitize(options.keepOtherTags ? html : withoutRestricted(html)));
  if (options.convertOwnTags)
    for (const medium of content.querySelectorAll('div.video, div.picture-gallery, a.attachment, img[src]'))
      medium.replaceWith(nameMedium(medium));
  if (!options.keepOtherTags) flatten(content);
  if (options.cleanWhitespace) collapseWhitespace(content);
  return getMarkup(content);
}

const groupRules = [
  'data-widget-visible-onlyif-groups',
  'data-widget-visible-unless-groups',
  'group-visibility-onlyif',
  'group-visibility-unless',
];

/** Removes widgets and blocks that only some groups see: a summary is shown to everybody. */
function withoutRestricted(html: string): string {
  if (!groupRules.some(name => html.includes(name))) return html;
  const content = parseStored(html);
  for (const name of groupRules)
    for (const element of content.querySelectorAll(`[${name}]:not([${name}=""])`)) element.remove();
  return getMarkup(content);
}

const blocks = 'p, div, h1, h2, h3, blockquote, figure';

/** Keeps only the text, with spaces between lines, paragraphs, list items and table cells. */
function flatten(content: HTMLElement) {
  for (const block of content.querySelectorAll(`${blocks}, ul, ol, table`)) block.prepend(' ');
  for (const block of content.querySelectorAll(`${blocks}, li, th, td`)) block.append(' ');
  for (const line of content.querySelectorAll('br, hr')) line.replaceWith(' ');
  content.replaceChildren(content.textContent);
}

function collapseWhitespace(content: HTMLElement) {
  content.normalize();
  const walker = content.ownerDocument.createTreeWalker(content, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode() as Text | null; node; node = walker.nextNode() as Text | null) {
    node.data = node.data.replace(/\s+/g, ' ');
    if (node === content.firstChild) node.data = node.data.trimStart();
    if (node === content.lastChild) node.data = node.data.trimEnd();
  }
}

const entityPattern = /&(?:[a-z][a-z\d]{1,31}|#\d+|#x[\da-f]+);/gi;
/**
 * Matches a tag or entity. A ">" inside a quoted attribute value does not end the tag. What begins like a tag but has no
 * ">" is matched, too: searching it again from each "<" inside would take quadratic time.
 */
const markupPattern = new RegExp(
  `<(/?)([a-z][a-z\\d-]*)(?=[\\s/>])(?:=\\s*"[^"]*"|=\\s*'[^']*'|=(?!\\s*["'])|[^<>=])*(>?)|${entityPattern.source}`,
  'gi',
);
/** Temporary placeholders for what was found. No text contains these code points. */
const [codeStart, codeEnd, gap] = ['\uFDD0', '\uFDD1', '\uFDD2'];
const codePattern = /\uFDD0[^\uFDD0\uFDD1]*\uFDD1|[\uFDD0\uFDD1]/g;
/** The names of elements that begin or end a line or cell. */
export const separators = /^(?:p|div|ul|ol|li|h[1-6]|table|tr|td|th|br|hr|blockquote)$/;

const knownElements = new Map<string, boolean>();
function isElement(name: string): boolean {
  const known = knownElements.get(name);
  if (known !== undefined) return known;
  // Blocks may be registered later, so the result for them is not cached.
  if (name.includes('-')) return Boolean(customElements.get(name));
  const isKnown = !(document.createElement(name) instanceof HTMLUnknownElement);
  knownElements.set(name, isKnown);
  return isKnown;
}

const characters = new Map<string, string>();
function decodeEntity(entity: string): string {
  let character = characters.get(entity);
  if (character === undefined) {
    const text = parseStored(entity).textContent;
    // The parser also decodes the "&not" of "&notes;". A complete entity leaves no other characters.
    character = text.length > 2 ? entity : text.replace('\u00a0', ' ');
    characters.set(entity, character);
  }
  return character;
}

/**
 * An override of the direction that has no end, and so reaches the text after it. Phones write one with an end around a
 * copied number, which would be reversed in Arabic or Hebrew text without it.
 */
const openOverride = /\u202D(?![^\u202A-\u202E\u2066-\u2069]{0,999}\u202C)/g;
/**
 * An override from right to left reverses a name, and many marks on one letter cover other lines. Browsers need minutes
 * for thousands of skin tones on one emoji. Long runs are matched at once, as looking back from each character takes
 * seconds.
 */
const spreadingCharacters = new RegExp(
  `\\u202E|${openOverride.source}|\\p{M}(?<=\\p{M}{9})\\p{M}{0,999}|` +
    '\\p{EMod}(?<=[\\p{M}\\p{EMod}]{100})[\\p{M}\\p{EMod}]{0,999}',
  'gu',
);
/** Matches words that are written from right to left, with the spaces and marks between them. */
const rightToLeft =
  '[\\u0590-\\u08FF\\uFB1D-\\uFDFF\\uFE70-\\uFEFC\\u{10800}-\\u{10FFF}\\u{1E800}-\\u{1EFFF}]+';
const reversed = new RegExp(`${rightToLeft}(?:[\\s\\p{P}]+${rightToLeft})*`, 'gu');
/** More changes of the direction, or longer joined words, take a browser seconds. */
const MAX_REVERSALS = 5000;
/** Joined letters without a space, such as Arabic or Thai ones. Browsers cannot match millions of them at once. */
export const joined = new RegExp(`[\\u0600-\\u1FFF\\p{M}\\p{Cf}]{1,${MAX_REVERSALS + 1}}`, 'gu');
/** The limit of the largest editor. The patterns take seconds for longer texts, or throw. */
const MAX_CONTAINED = 1_000_000;

const isLong = (parts: ArrayLike<unknown> | null) => !!parts && parts.length > MAX_REVERSALS;

/** Removes what would cover or reverse the text around it, or block the page. */
export function contain(text: string): string {
  if (!/[\u0300-\uFFFF]/.test(text)) return text;
  if (text.length > MAX_CONTAINED) return contain(cutCharacters(text, MAX_REVERSALS));
  const contained = text.replace(spreadingCharacters, '');
  const isUnreadable = isLong(contained.match(reversed)) || contained.match(joined)?.some(isLong);
  return isUnreadable ? contain(cutCharacters(contained, MAX_REVERSALS)) : contained;
}

/**
 * Converts a one-line value (title, name, label, caption, profile value) or a plain comment to text for text nodes and
 * form controls. Entities are decoded once and tags removed; every other "&" and "<" is kept as a typed character.
 * Pass the value as stored: `sanitize` would remove such characters.
 */
export function toPlainText(value?: unknown): string {
  if (typeof value !== 'string') return '';
  // A shortcut: most names and titles contain neither, and each row of a list has several.
  if (!/[<&]/.test(value)) return contain(value.trim());
  const text = value
    .replace(markupPattern, (found, slash?: string, name?: string, end?: string) => {
      if (!name) return decodeEntity(found);
      const tag = name.toLowerCase();
      if (!end || !isElement(tag)) return found.replace(entityPattern, decodeEntity);
      if (tag === 'script' || tag === 'style') return slash ? codeEnd : codeStart;
      return separators.test(tag) ? gap : '';
    })
    .replace(codePattern, '');
  // A pattern with spaces on both sides would take seconds for a long run of them.
  const parts = text.split(gap).map(part => part.trim());
  return contain(parts.filter(Boolean).join(' '));
}

/** Prepares the input of a one-line field for saving: encoded only if `toPlainText` would change it. */
export const toStoredText = (text: string) => (toPlainText(text) === text.trim() ? text : escapeText(text));

/** Removes emoji, except faces. */
export const stripEmoji = (text?: string | null) =>
  text?.replace(/[\u{E000}-\u{F8FF}\u{1F300}-\u{1F5FF}]/gu, '') ?? '';

/** Formatted text continues the line, unlike paragraphs, rows and media. */
const inlineTag =
  /^<\/?(?:a|abbr|b|big|cite|code|del|em|font|i|ins|kbd|label|mark|mention-block|q|s|small|span|strike|strong|su[bp]|time|tt|u)[\s>]/i;
/** Chinese and Japanese have no spaces between words. */
const withoutSpaces = /^[\u3000-\u9FFF\uFF00-\uFFEF]{2}$/;
/** Quotation marks, dashes and dots are the same in all languages, so the letter beside them counts. */
const sharedMark = /[\u2010-\u2027]/;
/** Written with a blank before it in all languages, unlike the double dash of Chinese. */
const listMark = /^(?:[\u2022\u2023]|[\u2010-\u2015]\s)/;
const tagOrLetter = /<[^<>]*>|[^<\s\u2010-\u2027]/g;

/** Returns the position of the next letter, also beyond tags. */
function findLetter(text: string, start: number): number {
  tagOrLetter.lastIndex = start;
  let found = tagOrLetter.exec(text);
  while (found && found[0].length > 1) found = tagOrLetter.exec(text);
  return found?.index ?? text.length;
}

/**
 * Replaces white space by single blanks, and removes line breaks at the edges of paragraphs and other blocks. It changes
 * attribute values too: call it before sanitising, never after.
 */
export function cleanString(text?: string | null): string | undefined {
  if (!text) return undefined;
  /** Where the text of the current line starts. */
  let lineStart = 0;
  /** Where the text after the last match starts. */
  let textStart = 0;
  let lastLetter = '';
  let nextLetter = -1;
  return text
    .replace(/<[^<>]*>|\s\s+|[^\S ]/g, (found, start: number) => {
      const end = start + found.length;
      const isTag = found.startsWith('<');
      const isLineStart = start === lineStart;
      let last = start - 1;
      while (last >= textStart && sharedMark.test(text[last])) last--;
      if (last >= textStart) lastLetter = text[last];
      textStart = end;
      if (isLineStart || (isTag && !inlineTag.test(found))) lineStart = end;
      if (isTag || /[^\r\n]/.test(found)) return found.replace(/\s+/g, ' ');
      const next = text.slice(end, end + 20);
      const isLineEnd = !next || (next.startsWith('<') && !inlineTag.test(next));
      if (isLineStart || isLineEnd) return '';
      if (listMark.test(next)) return ' ';
      if (nextLetter < end) nextLetter = findLetter(text, end);
      return withoutSpaces.test(lastLetter + (text[nextLetter] ?? lastLetter)) ? '' : ' ';
    })
    .replace(/(?: |&nbsp;)$/, '');
}

export const normalizeHTMLString = (html: string) => html.trim().replace(/>\s+</g, '><');

export interface LimitOptions {
  /** Allows cutting within a word. */
  wordBreak?: boolean;
  preserveTags?: boolean;
  preserveWhiteSpace?: boolean;
  /** The URL that the suffix links to. */
  moreLink?: string | false;
  suffix?: string;
}

/** More lines, even empty ones, would push everything else out of a list. */
const MAX_LINES = 40;
const line = /^(?:br|hr|p|div|li|tr|h[1-6]|blockquote|video)$/;
const LINES_OF_VIDEO = 20;

/** Shortens markup to `limit` characters of text, and closes all open elements. */
export function limitStringLength(html: Markup | '', limit = 250, options: LimitOptions = {}): Markup | '' {
  if (!html || html.length <= limit) return html;
  const content = parseInert(html);
  if (options.preserveTags === false) content.textContent = content.textContent ?? '';
  const walker = content.ownerDocument.createTreeWalker(
    content,
    NodeFilter.SHOW_TEXT | NodeFilter.SHOW_ELEMENT,
  );
  let left = limit;
  let lines = 0;
  for (let node = walker.nextNode() as Text | Element | null; node; node = walker.nextNode() as typeof node) {
    if ('localName' in node) {
      if (line.test(node.localName)) lines += node.localName === 'video' ? LINES_OF_VIDEO : 1;
      if (lines < MAX_LINES) continue;
      const end = content.ownerDocument.createTextNode('');
      node.before(end);
      cutAfter(content, end, '', options);
      break;
    }
    if (options.preserveWhiteSpace === false) node.data = node.data.replace(/\s+/g, ' ');
    if (node.length > left) {
      const kept =
        options.wordBreak === true
          ? cutCharacters(node.data, left)
          : cutText(node.data, left, left === limit);
      cutAfter(content, node, kept, options);
      break;
    }
    left -= node.length;
  }
  return getMarkup(content);
}

/** Never cuts within a surrogate pair, such as an emoji. */
const cutCharacters = (text: string, length: number) => text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');

/** Chinese and Japanese have no spaces between words. */
const wordEnd = '\\s\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}';
const startsWithWordEnd = new RegExp(`^[${wordEnd}]`, 'u');
/** Without the first part, a long word takes quadratic time. */
const lastWord = new RegExp(`(?<![^${wordEnd}])[^${wordEnd}]*$`, 'u');

/** Keeps only whole words, unless the text starts with a word that is longer than `length`. */
function cutText(text: string, length: number, isStart: boolean): string {
  const kept = cutCharacters(text, length);
  const wholeWords = startsWithWordEnd.test(text.slice(kept.length)) ? kept : kept.replace(lastWord, '');
  return (isStart && !wholeWords.trim() ? kept : wholeWords).trimEnd();
}

/** Shortens plain text. */
export const limitText = (text: string, limit: number) =>
  text.length > limit ? `${cutText(text, limit, true).replace(openOverride, '')} [...]` : text;

function cutAfter(content: Element, node: Text, kept: string, { suffix = ' [...]', moreLink }: LimitOptions) {
  node.data = kept.replace(openOverride, '');
  let last: Node = node;
  while (last !== content) {
    while (last.nextSibling) last.nextSibling.remove();
    last = last.parentNode as Node;
  }
  const address = moreLink ? sanitizeURL(moreLink) : undefined;
  if (!address) node.after(suffix);
  else {
    const link = document.createElement('a');
    link.setAttribute('href', address);
    link.textContent = suffix;
    node.after(link);
  }
}
