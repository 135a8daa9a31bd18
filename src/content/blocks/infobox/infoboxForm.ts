/** An infobox as its settings form holds it: the text has one line per paragraph. */
import { sanitize } from '~/ui/util/ui/html';
import { fromFieldText, toFieldText } from '../../toFieldText';
import { extractInfoboxContent, normalizeInfoboxType } from './infoboxMarkup';

/** What the editor puts into an empty paragraph to keep it open. */
const FILLER = /^(&nbsp;|<br>)$/;

/** `block` must be free of the editor's own markup. */
export function getInfoboxInitialValues(block: Element) {
  const { title, text } = extractInfoboxContent(block, true);
  const lines = text?.split('\n').map(line => toFieldText(line.replace(FILLER, '')));
  return { type: normalizeInfoboxType(block.getAttribute('type')), title, text: lines?.join('\n') };
}

export const toParagraphs = (text: string | undefined, separator = '') =>
  text &&
  sanitize(
    text
      .split('\n')
      .map(line => `<p>${fromFieldText(line)}</p>`)
      .join(separator),
  );
