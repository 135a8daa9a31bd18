/** Converts an infobox to the values of its settings form, in which each line is a paragraph. */
import { sanitize } from '~/ui/util/ui/html';
import { fromFieldText, toFieldText } from '../../toFieldText';
import { extractInfoboxContent, normalizeInfoboxType } from './infoboxMarkup';

/** The editor inserts these to keep an empty paragraph editable. */
const FILLER = /^(&nbsp;|<br>)$/;

/** `block` must not contain the editor's own markup. */
export function getInfoboxInitialValues(block: Element) {
  const { title, text } = extractInfoboxContent(block, true);
  const lines = text?.split('\n').map(line => toFieldText(line.replace(FILLER, '')));
  return { type: normalizeInfoboxType(block.getAttribute('type')), title, text: lines?.join('\n') };
}

export const toParagraphs = (text: string | undefined, separator = '') =>
  text
    ? sanitize(
        text
          .split('\n')
          .map(line => `<p>${fromFieldText(line)}</p>`)
          .join(separator),
      )
    : undefined;
