/** Converts the text of comments for display, editing and sending. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { escapeText, getMarkup, type Markup, markup } from '~/foundation/app/markup';
import { toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { parseURLs } from '~/ui/util/text/urls';
import { sanitize } from '~/ui/util/ui/html';
import { parseUserContent } from '~/ui/util/userContent';

/** Classes of mentions and links. Any others could imitate parts of the app or trigger their behaviour. */
const allowedClasses = [
  'user-mention',
  'user-mention-self',
  'mceNonEditable',
  'clickable',
  'internal-link',
  'link-external',
];

function removeOtherMarkup(html: Markup): Markup {
  const content = parseUserContent(html);
  for (const element of content.querySelectorAll('[class]')) {
    element.classList.remove(...[...element.classList].filter(name => !allowedClasses.includes(name)));
    if (!element.classList.length) element.removeAttribute('class');
  }
  return getMarkup(content);
}

/** Comments are written in the rich-text editor, which supports mentions, or else as plain text. */
const isRichText = () => FlagMgr.has(FeatureFlag.MENTIONS_POC);

/** Only comments written as plain text contain line breaks. */
const keepLines = (text: string) => (/<(?:p|br)\b/i.test(text) ? text : text.replace(/\r?\n/g, '<br>'));

/** The initial text of the edit field. */
export const getEditableText = (stored = '') => (isRichText() ? keepLines(stored) : toPlainText(stored));

/** Returns the text to send. An unchanged comment keeps its stored form. */
export function getSentText(text: string, stored?: string): string {
  if (stored !== undefined && text === getEditableText(stored)) return stored;
  return isRichText() ? text : toStoredText(text);
}

/** An empty comment becomes a non-breaking space, so that its line keeps its height. */
export function getCommentHTML(text: string): Markup {
  const html = isRichText()
    ? removeOtherMarkup(sanitize(text, 'formatOnly', { removeTrailingNewLines: true }))
    : sanitize(parseURLs(escapeText(toPlainText(text))), 'formatOnly');
  return html || markup`&nbsp;`;
}
