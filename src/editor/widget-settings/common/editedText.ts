/** Converts titles that are stored as markup but edited as plain text. */
import { createTextEl } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';

export function toEditedText(html = '') {
  const root = parseInert(html);
  for (const lineEnd of root.querySelectorAll('br, p + p')) lineEnd.before(' ');
  return root.textContent.replace(/[ \t\r\n]+/g, ' ').trim();
}

/** Returns the stored markup, including its formatting, if its text is unchanged. */
export const fromEditedText = (text = '', storedHTML?: string) =>
  text === toEditedText(storedHTML) ? storedHTML : createTextEl('div', '', text).innerHTML;
