/** Word-prefix matching for suggestion lists. */
import { escapeText } from '~/foundation/app/markup';
import { escapeRegExp } from '~/ui/util/common';

/** Returns the text with the matches in bold, or "" if there are none. The text must already be safe markup. */
export function getMatchedTerm(text?: string, term?: string): string {
  const words = term?.split(' ').filter(word => word.trim()) ?? [];
  if (!text || !words.length) return '';
  const pattern = new RegExp(
    words.map(word => `(?:^|[ \\[(\\-:])${escapeRegExp(escapeText(word))}`).join('|'),
    'gi',
  );
  if ((text.match(pattern)?.length ?? 0) < words.length) return '';
  return text.replace(pattern, match => {
    const boundary = /^[ (\-:]/.test(match) ? match[0] : '';
    return `${boundary}<b>${match.slice(boundary.length).trim()}</b>`;
  });
}
