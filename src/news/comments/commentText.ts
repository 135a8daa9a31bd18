/** Converts the text of comments for display, editing and sending. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { type Written, writtenComment, writtenText } from '~/ui/written/writtenContent';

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
export const getCommentHTML = (text: string): Written =>
  (isRichText() ? writtenComment(text) : writtenText(toPlainText(text))) || writtenComment('&nbsp;');
