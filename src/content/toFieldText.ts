/** Markup as a text field shows it, where people may type tags but should not have to read entities. */
import { parseInert } from '~/ui/util/inertHtml';
import { decodeHTML } from '~/ui/util/ui/html';

/** The entities stay if decoding them would turn text into tags. */
export function toFieldText(html = ''): string {
  const decoded = decodeHTML(html.replaceAll('&nbsp;', '\u00a0')) ?? '';
  return parseInert(decoded).innerHTML === parseInert(html).innerHTML ? decoded : html;
}
