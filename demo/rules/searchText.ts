/** Compares search terms with stored texts, in all languages, regardless of case and accents. */
import type { Html } from '../../src/foundation/server/records';

const ENTITIES: Record<string, string> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: ' ',
  raquo: '»',
  laquo: '«',
  rsaquo: '›',
  lsaquo: '‹',
  rdquo: '”',
  ldquo: '“',
  rsquo: '’',
  lsquo: '‘',
  ndash: '–',
  eacute: 'é',
  uuml: 'ü',
};

const decodeEntities = (text: string) =>
  text.replace(/&(?:#x([\da-f]{1,5})|#(\d{1,6})|([a-z]+));/gi, (entity, hex, decimal, name) =>
    name
      ? (ENTITIES[name] ?? entity)
      : String.fromCodePoint(hex ? Number.parseInt(hex, 16) : Number(decimal)),
  );

const inline = /^(?:a|b|em|i|s|strong|sub|sup|u)$/i;
const separate =
  /^(?:[a-z]+-[\w-]+|blockquote|br|button|div|figure|figcaption|h[1-6]|hr|iframe|img|li|ol|p|small|source|span|table|tbody|td|th|thead|tr|ul|video)$/i;

/** Inline tags may be inside a word, other tags separate words. Unknown names in angle brackets are plain text. */
export const toPlainText = (html: Html = '') =>
  decodeEntities(
    html.replace(/<\/?([a-z][\w-]*)(?:"[^"]*"|'[^']*'|[^'">])*>/gi, (found: string, name: string) =>
      inline.test(name) ? '' : separate.test(name) ? ' ' : found,
    ),
  )
    .replace(/\s+/g, ' ')
    .trim();

export const toHtml = (text: string): Html => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** Does not change the length, so that positions in the result are also valid in the text. */
const fold = (text: string) =>
  text
    .replace(/[\u00c0-\u024f]/g, letter => letter.normalize('NFD')[0])
    .replace(/[‘’]/g, "'")
    .toLowerCase();

/** Returns the words of a search term, without quotation marks. */
export const toWords = (term: string) =>
  fold(term)
    .split(/[\s"“”„]+/)
    .filter(Boolean);

/** An item's plain text in one language. */
interface Searchable {
  title: string;
  text: string;
}

/** Returns 0 unless all words occur. Matches in the title have a higher score than those in the text. */
export function scoreOf(words: string[], { title, text }: Searchable): number {
  const [inTitle, inText] = [fold(title), fold(text)];
  if (!words.length || !words.every(word => inTitle.includes(word) || inText.includes(word))) return 0;
  return 1 + words.filter(word => inTitle.includes(word)).length * 4 + (inTitle.startsWith(words[0]) ? 3 : 0);
}

/** Returns the score of the first version that matches, and an excerpt in the reader's language, which comes first. */
export function findMatch(words: string[], versions: Searchable[]) {
  for (const version of versions) {
    const score = scoreOf(words, version);
    if (!score) continue;
    // If the title contains all words, the excerpt is the start of the text.
    const word = words.find(word => !fold(version.title).includes(word)) ?? '';
    return { score, excerpt: toHtml(excerpt(versions[0].text, word)) };
  }
  return undefined;
}

function excerpt(text: string, word: string): string {
  const at = fold(text).indexOf(word);
  const start = at > 60 ? Math.min(text.indexOf(' ', at - 40) + 1 || at, at) : 0;
  const part = text.slice(start, start + 180);
  const isCut = start + part.length < text.length;
  return `${start > 0 ? '… ' : ''}${isCut ? `${part.replace(/ \S*$/, '')} …` : part}`;
}
