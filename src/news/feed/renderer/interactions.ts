/** The number of likes and comments: icons with numbers in lists, sentences in the full post. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Post } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createAppLink, createIcon, createTextEl } from '~/ui/util/elements';
import { getPostPath } from '../../models/paths';
import { canComment, canLike } from '../../models/postState';
import type { FeedRenderer } from './FeedRenderer';
import { type CardType, getContentType } from './parts';

/**
 * Builds the counters in the order likes, separator, comments. updateLikeCount and
 * updateCommentCount fill them, and the same two functions refresh them when the post changes.
 */
export function _getInteractions(this: FeedRenderer, post: Post, type: CardType): HTMLElement | null {
  if (this.options.noInteractions) return null;
  const isPostView = this.type === 'postView';
  const interactions = domUtil.createEl('div', 'interactions');
  const addCounter = (className: string) =>
    domUtil.createEl('span', className, null, { tabindex: 0 }, interactions);
  // The new element is passed explicitly. In the full post updateLikeCount also remembers it, so
  // later calls can leave it out.
  if (canLike(post)) this.updateLikeCount(post, addCounter('likes'));
  // The separator stands between two sentences, so both counters must be present.
  if (isPostView && canLike(post) && canComment(post))
    interactions.append(createTextEl('span', 'separator', we.i18n.get('post.interactions.separator')));
  if (canComment(post)) this.updateCommentCount(post, addCounter('comments'));
  // On mobile the card is itself a link and must not contain another.
  if (isPostView || App.isMobile) return interactions;
  const link = this._getLink(post, type);
  link.classList.add('uncolored');
  link.append(interactions);
  return link;
}

export function _initPostFooter(this: FeedRenderer, post: Post, type: CardType): HTMLElement | null {
  const interactions = this._getInteractions(post, type);
  // The counters may all be missing although an element was returned, and an empty footer is not
  // wanted. The search works for the plain element and for the link around it.
  if (!interactions?.querySelector('.likes, .comments')) return null;
  const footer = domUtil.createEl('div', 'post-footer');
  footer.append(interactions);
  return footer;
}

/** `element` defaults to the counter of the full post. */
export function updateLikeCount(this: FeedRenderer, post?: Post | null, element = this.likeCount) {
  if (!post || !element) return;
  const { total = 0, isLiked } = post.likes ?? {};
  // The sentence counts the other people. The test of the total keeps a liked post with a total of
  // 0 from giving -1.
  const others = isLiked && total ? total - 1 : total;
  // The number of others is the index into the suffixes: 0 takes .only, 1 takes .single, and
  // larger numbers take none. A total of 2 with the user's own like gives
  // post.like.count.isLiked.single.
  const key = `post.like.count${isLiked ? '.isLiked' : ''}${['.only', '.single'][others] ?? ''}` as const;
  const text = we.i18n.get(key, [others]);
  if (this.type !== 'postView') {
    element.classList.toggle('liked', !!isLiked);
    // Lists show the whole total, including the user's own like, while the text speaks of the
    // others.
    return renderCounter(element, we.i18n.get(isLiked ? 'icon.like.active' : 'icon.like'), total, text);
  }

  // Keeps the first counter; a later call with another element does not replace it.
  this.likeCount ??= element;
  element.textContent = text;
  if (!total) return;
  const path = getPostPath(post.id, getContentType(post.channel));
  const link = createAppLink(`${path}/likes`, 'uncolored');
  link.textContent = text;
  // The link takes the place of the plain text set above and receives the keyboard focus itself,
  // so the counter leaves the tab order.
  element.replaceChildren(link);
  element.tabIndex = -1;
}

export function updateCommentCount(this: FeedRenderer, post?: Post | null, element = this.commentCount) {
  if (!post || !element) return;
  const total = post.comments?.total ?? 0;
  // Only exactly 1 takes the single form; 0 uses the same key as larger numbers.
  const text = we.i18n.get(`post.comments.count${total === 1 ? '.single' : ''}`, [total]);
  if (this.type !== 'postView') return renderCounter(element, IconChar.commentBubble, total, text);

  this.commentCount ??= element;
  element.textContent = text;
  // Without comments there is nothing to scroll to, so a total that drops to 0 removes the class
  // again.
  element.classList.toggle('scroll-to-comments', total > 0);
}

/** In lists the full sentence is only for screen readers and the tooltip. */
function renderCounter(element: HTMLElement, icon: string, total: number, text: string) {
  element.replaceChildren(createIcon(icon), String(total));
  // With this role screen readers announce the label instead of the icon character and the number.
  element.setAttribute('role', 'img');
  element.setAttribute('aria-label', text);
  if (!App.isMobile) element.title = text;
}
