/** Conversions between plain text and markup for names and messages. */
import { parseInert } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';

export const markupToText = (markup: string): string =>
  /[<&]/.test(markup) ? (parseInert(sanitize(markup, 'flat')).textContent ?? '') : markup;

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** Unlike `encodeHTML` it also escapes typed entities, and leaves the slashes of URLs alone. */
export const escapeText = (text: string) => text.replace(/[&<>"]/g, character => entities[character]);
