/** Conversions between plain text and markup for names and messages. */
import { parseInert } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';

export const markupToText = (markup: string): string =>
  /[<&]/.test(markup) ? (parseInert(sanitize(markup, 'flat')).textContent ?? '') : markup;
