/** Makes what somebody has written in a comment safe to show. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import textUtil from '~/ui/util/text';
import uiUtil from '~/ui/util/ui';

/** An empty line keeps its height. */
export function getCommentHTML(text: string): string {
  const { sanitize } = uiUtil;
  const html = FlagMgr.has(FeatureFlag.MENTIONS_POC)
    ? sanitize(text, 'formatOnly', { removeTrailingNewLines: true })
    : sanitize(textUtil.parseURLs(sanitize(text, 'flat')), 'formatOnly');
  return html || '&nbsp;';
}
