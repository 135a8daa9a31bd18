/** Makes what somebody has written in a comment safe to show. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { escapeText, toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { parseURLs } from '~/ui/util/text/urls';
import { sanitize } from '~/ui/util/ui/html';
import { parseUserContent } from '~/ui/util/userContent';

/** The classes of mentions and links. Any other would borrow the look or behaviour of a part of the app. */
const allowedClasses = [
  'user-mention',
  'user-mention-self',
  'mceNonEditable',
  'clickable',
  'internal-link',
  'link-external',
];

function removeOtherMarkup(html: string): string {
  const content = parseUserContent(html);
  for (const element of content.querySelectorAll('[class]')) {
    element.classList.remove(...[...element.classList].filter(name => !allowedClasses.includes(name)));
    if (!element.classList.length) element.removeAttribute('class');
  }
  return content.innerHTML;
}

/** Comments are written in the rich-text editor, which offers mentions. Otherwise they are plain text. */
const isRichText = () => FlagMgr.has(FeatureFlag.MENTIONS_POC);

/** Only comments that were written as plain text hold line breaks. */
const keepLines = (text: string) => (/<(?:p|br)\b/i.test(text) ? text : text.replace(/\r?\n/g, '<br>'));

/** What the field for a change begins with. */
export const getEditableText = (stored = '') => (isRichText() ? keepLines(stored) : toPlainText(stored));

/** What is sent for the text in the field. An unchanged comment stays as it was stored. */
export function getSentText(text: string, stored?: string): string {
  if (stored !== undefined && text === getEditableText(stored)) return stored;
  return isRichText() ? text : toStoredText(text);
}

/** An empty line keeps its height. */
export function getCommentHTML(text: string): string {
  const html = isRichText()
    ? removeOtherMarkup(sanitize(text, 'formatOnly', { removeTrailingNewLines: true }))
    : sanitize(parseURLs(escapeText(toPlainText(text))), 'formatOnly');
  return html || '&nbsp;';
}
