/** Converts markup to the text of a form field, in which tags can be typed but entities are decoded. */

import { escapeText } from '~/foundation/app/markup';
import { parseStored } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { decodeHTML } from '~/ui/util/ui/html';

const signs = /<[^<>]*>|&#?\w+;|[&<]/g;

/** Converts the typed text to markup: "&" and "<" are escaped, unless they start an entity or a real tag. */
export const fromFieldText = (typed = '') =>
  typed.replace(signs, found => (toPlainText(found) === found ? escapeText(found) : found));

/** Keeps the entities if decoding them would turn text into tags. */
export function toFieldText(html = ''): string {
  const decoded = decodeHTML(html.replaceAll('&nbsp;', '\u00a0')) ?? '';
  return parseStored(fromFieldText(decoded)).innerHTML === parseStored(html).innerHTML ? decoded : html;
}
