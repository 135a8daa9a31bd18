/** Opens the clicked links of a post and its comments: in the app, in a dialog above the post, or externally. */
import { App } from '~/foundation/app/App';
import { warnExternalLink } from '~/foundation/state/links/handleLinkClick';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { openStatistics } from '~/navigation/routed/openEditor';
import { parseInternalLink } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';
import type { BasePostPage } from '../BasePostPage';
import { userList } from '../UserList';

/** Elements with click handlers of their own. */
const ownHandling = '.content-widget-wrapper, .media figure, .media .video';

/**
 * The first matching case wins, so special links must be tested before the general distinction
 * between internal and external ones.
 */
export function _onClickLink(this: BasePostPage, event: Event) {
  const target = event.target as Element;
  const link = target.closest('a');
  const { post } = this;
  // Leaves clicks alone that another handler has already dealt with.
  if (!link || !post || event.defaultPrevented || target.closest(ownHandling)) return;
  const { classList } = link;
  if (classList.contains('comment-like-count')) return;
  // On mobile this case is skipped, and the link is followed like any other.
  if (!App.isMobile && link.parentElement?.classList.contains('likes')) {
    event.preventDefault();
    userList.show({ postID: post.id, type: 'likes' });
    return;
  }
  // On mobile the statistics link falls through to the internal links below and opens as a page.
  if (!App.isMobile && classList.contains('statistics-link')) return openStatistics(post.id, event);
  if (classList.contains('legal-link')) {
    openLink({ animation: 'slide-bottom', useDefault: !App.isNative, iosNavbar: false }, event);
    return;
  }

  const path = parseInternalLink(link);
  if (path) {
    event.preventDefault();
    const isRelated = classList.contains('post-link');
    // Set before navigating, so that it is in place when the next post opens. Links in the
    // collection box have the class `post-link` and therefore count as related.
    postReferrerMgr.setPostReferrer(isRelated ? PostReferrer.RELATED : PostReferrer.POST);
    NavigationMgr.goTo(path);
    return;
  }
  // If a warning is shown, the browser must not follow the link as well. Otherwise the default is
  // used, except in the native iOS app.
  if (warnExternalLink(link)) event.preventDefault();
  else openLink({ useDefault: !(App.isNative && App.isIOS) }, event);
}
