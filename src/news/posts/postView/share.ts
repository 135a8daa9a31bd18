/** Sharing on the hand-built post page. */
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { limitText, toPlainText } from '~/ui/util/text/plainText';
import { getShareURL } from '~/ui/util/ui/links';
import { toSingular } from '../../models/contentTypes';
import { PostModel } from '../../models/PostModel';
import { canShare } from '../../models/postState';
import { shareMenu, shareWithSystem } from '../../social/share';
import type { LegacyPostPage } from '../LegacyPostPage';
import { getContents } from './shownPost';

/**
 * Works on the post that the page, passed as `this`, holds at the time of the call. A click first
 * settles which address to share and whether it leads to this post, then hands it to the system's
 * sharing or, where that is unavailable, to the share menu.
 */
const SUMMARY_LENGTH = 200;

export function _getPostSubject(this: LegacyPostPage): string {
  return this.post ? new PostModel(this.post).shareSubject : '';
}

export function _getPostContent(this: LegacyPostPage, options?: { length?: number }): string {
  return this.post ? new PostModel(this.post).shareContent(options) : '';
}

export async function _onShareClick(this: LegacyPostPage) {
  const post = this.post;
  const ownURL = post ? getShareURL(post) : undefined;
  const sharedURL = post?.sharingURLs?.default || ownURL;
  if (!post || !sharedURL || !canShare(post)) return;
  // For post 42 with the singular type `article`, a default URL containing `article/42` counts as
  // the post's own and gives way to `ownURL`. Other addresses are shared unchanged.
  const isOwn = sharedURL.includes(`${toSingular(post.channel?.contentType)}/${post.id}`);
  const url = (isOwn && ownURL) || sharedURL;
  const model = new PostModel(post);
  if (getRuntimeAdapter().isShareAvailable()) {
    // For a foreign address this is `false`, and spreading that adds nothing: the link goes out
    // without the post's texts.
    const texts = isOwn && {
      subject: this._getPostSubject(),
      text: this._getPostContent({ length: SUMMARY_LENGTH }),
    };
    return shareWithSystem(model, { url, ...texts });
  }
  const title = toPlainText(getContents(post).title);
  return shareMenu(model, url, isOwn ? limitText(title, 100) : undefined);
}
