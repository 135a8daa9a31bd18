/** Converts titles that are stored as markup but edited as plain text. */
import { escapeText } from '~/foundation/app/markup';
import { parseStored } from '~/ui/util/inertHtml';

export function toEditedText(html = '') {
  const root = parseStored(html);
  for (const lineEnd of root.querySelectorAll('br, p + p')) lineEnd.before(' ');
  return root.textContent.replace(/[ \t\r\n]+/g, ' ').trim();
}

/** Returns the stored markup, including its formatting, if its text is unchanged. */
export const fromEditedText = <Stored extends string>(text = '', storedHTML?: Stored) =>
  text === toEditedText(storedHTML) ? storedHTML : escapeText(text);
