/** The action buttons below a full post. The page that contains the post handles their clicks. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { Post } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { canAcknowledge, canLike, canShare, offersComments } from '../../models/postState';
import type { FeedRenderer } from './FeedRenderer';

/**
 * No click listener is attached here, so the `action-` class is what tells the buttons apart. The
 * explicit `type` keeps a button from submitting a form around it.
 */
const createButton = (name: string, role: string | null = null) =>
  domUtil.createEl('button', `action-${name} light no-styles`, null, { type: 'button', role });

/**
 * Expects a button with the role `switch`, whose state screen readers take from `aria-checked`.
 * Icon and text are replaced together, so repeated calls for the same button don't pile up
 * content.
 */
function renderSwitch(button: HTMLElement, isOn: boolean, icon: string, text: string) {
  button.setAttribute('aria-checked', String(isOn));
  button.replaceChildren(createIcon(icon), createTextEl('span', 'descr', text));
}

/** `element` defaults to the button of the full post. */
export function updateLikeButton(this: FeedRenderer, post?: Post | null, element = this.likeButton) {
  // The field behind the default is null until a button has been registered, and again after
  // `forget`. There is nothing to update then.
  if (!post || !element) return;
  const isLiked = !!post.likes?.isLiked;
  const icon = we.i18n.get(isLiked ? 'icon.like.active' : 'icon.like');
  renderSwitch(element, isLiked, icon, we.i18n.get('post.like.action'));
  // The first button stays registered until `forget` resets the field. A later call with another
  // element updates that element, but doesn't make it the default.
  this.likeButton ??= element;
}

/**
 * Works like `updateLikeButton`, but the state is the presence of a `bookmark` link on the post
 * instead of a flag.
 */
export function updateBookmarkButton(this: FeedRenderer, post?: Post | null, element = this.bookmarkButton) {
  if (!post || !element) return;
  const isBookmarked = !!post.links?.bookmark;
  const icon = isBookmarked ? IconChar.starFilled : IconChar.star;
  renderSwitch(element, isBookmarked, icon, we.i18n.get('post.bookmark.action'));
  this.bookmarkButton ??= element;
}

export function _getActionButtons(this: FeedRenderer, post: Post): HTMLElement | null {
  const { noInteractions } = this.options;
  // In the public area the container is built even without interactions, because sharing doesn't
  // depend on `noInteractions`.
  if (noInteractions && !App.isPublic) return null;
  const actions = domUtil.createEl('div', 'actions');
  if (!noInteractions && canLike(post)) {
    const button = createButton('like', 'switch');
    // Passing the new button fills it and also registers it as `likeButton`, so later updates need
    // no element.
    this.updateLikeButton(post, button);
    actions.append(button);
  }
  if (!noInteractions && !we.authMgr.hasFlag(FeatureFlag.NO_BOOKMARKING)) {
    const button = createButton('bookmark', 'switch');
    this.updateBookmarkButton(post, button);
    actions.append(button);
  }
  this._renderActionSharing(post, actions);
  if (!noInteractions && offersComments(post)) {
    const button = createButton('comment');
    const text = createTextEl('span', 'descr', we.i18n.get('post.comments.action'));
    button.append(createIcon(IconChar.discussion), text);
    actions.append(button);
  }
  // Counted after the last button was added: like, bookmark and share give `actions-3`. If no
  // action applies, the empty container is still returned, with `actions-0`.
  actions.classList.add(`actions-${actions.childElementCount}`);
  return actions;
}

export function _renderActionSharing(post: Post, container: HTMLElement) {
  if (!canShare(post)) return;
  const button = createButton('share');
  const icon = createIcon(App.isIOS ? IconChar.shareIos : IconChar.shareAndroid);
  button.append(icon, we.i18n.get('post.share.action'));
  container.append(button);
}

export function _getAcknowledgeButton(this: FeedRenderer, post: Post): HTMLElement | null {
  // An acknowledged post gets no button. The badge from `_getAcknowledgeBadge` remains and shows
  // that it is done.
  if (this.options.noInteractions || !canAcknowledge(post) || post.acknowledgements?.isAcknowledged)
    return null;
  const button = domUtil.createEl('button', 'action-acknowledge', null, { type: 'button' });
  button.append(createIcon(IconChar.checkmark), we.i18n.get('post.acknowledge.action'));
  this.acknowledgeButton = button;
  return button;
}
