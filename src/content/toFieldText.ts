/** Markup as a text field shows it, where people may type tags but should not have to read entities. */
import { parseInert } from '~/ui/util/inertHtml';
import { escapeText, toPlainText } from '~/ui/util/text/plainText';
import { decodeHTML } from '~/ui/util/ui/html';

const signs = /<[^<>]*>|&#?\w+;|[&<]/g;

/** What was typed, as markup: "&" and "<" are characters, unless they begin an entity or a real tag. */
export const fromFieldText = (typed = '') =>
  typed.replace(signs, found => (toPlainText(found) === found ? escapeText(found) : found));

/** The entities stay if decoding them would turn text into tags. */
export function toFieldText(html = ''): string {
  const decoded = decodeHTML(html.replaceAll('&nbsp;', '\u00a0')) ?? '';
  return parseInert(fromFieldText(decoded)).innerHTML === parseInert(html).innerHTML ? decoded : html;
}
