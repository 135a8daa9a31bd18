/** Makes what somebody has written in a comment safe to show. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { parseInert } from '~/ui/util/inertHtml';
import textUtil from '~/ui/util/text';
import uiUtil from '~/ui/util/ui';

/** The classes of mentions and links. Any other would borrow the look or behaviour of a part of the app. */
const allowedClasses = [
  'user-mention',
  'user-mention-self',
  'mceNonEditable',
  'clickable',
  'internal-link',
  'link-external',
];

/** The sanitiser lets every content block through, but a comment may hold only mentions. */
function removeOtherMarkup(html: string): string {
  const content = parseInert(html);
  for (const element of content.querySelectorAll(':not(mention-block)'))
    if (element.localName.includes('-')) element.replaceWith(...element.childNodes);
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
