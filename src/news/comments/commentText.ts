/** Makes what somebody has written in a comment safe to show. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import textUtil from '~/ui/util/text';
import uiUtil from '~/ui/util/ui';
import { unwrapBlocks } from '~/ui/util/unwrapBlocks';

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
  const content = unwrapBlocks(html);
  for (const element of content.querySelectorAll('[class]')) {
    element.classList.remove(...[...element.classList].filter(name => !allowedClasses.includes(name)));
    if (!element.classList.length) element.removeAttribute('class');
  }
  return content.innerHTML;
}

/** An empty line keeps its height. */
export function getCommentHTML(text: string): string {
  const { sanitize } = uiUtil;
  const html = FlagMgr.has(FeatureFlag.MENTIONS_POC)
    ? removeOtherMarkup(sanitize(text, 'formatOnly', { removeTrailingNewLines: true }))
    : sanitize(textUtil.parseURLs(sanitize(text, 'flat')), 'formatOnly');
  return html || '&nbsp;';
}
