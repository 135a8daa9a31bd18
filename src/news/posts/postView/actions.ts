/** What readers do with a post: like it, keep it, write below it, pass it on, and say that they have read it. */
import { domUtil } from '../../../foundation/app/domUtil';
import type { ApiCall } from '../../../foundation/server/api';
import type { BookmarkEntry } from '../../../foundation/server/records';
import { IconChar } from '../../../ui/icons/IconChar';
import { defaultOnError, setBtnLoading } from '../../../ui/util/ui/feedback';
import type { LegacyPostPage } from '../legacyPostPage';

/** So long the thanks stay in place of the button. */
const THANKS_DURATION = 1000;

type Action = (page: LegacyPostPage, button: HTMLElement) => unknown;
const actions: Record<string, Action> = {
  'action-like': (page, button) => page._onLikeClick(button),
  'action-bookmark': page => !we.authMgr.hasFlag('no_bookmarking') && page._onBookmarkClick(),
  'action-comment': writeComment,
  'action-share': page => void page._onShareClick(),
  'action-acknowledge': acknowledge,
};

export function _onClickActions(this: LegacyPostPage, event: Event) {
  const button = domUtil.closest((event.target as Element) ?? null, 'button');
  const name = Object.keys(actions).find(action => button?.classList.contains(action));
  if (button && name) actions[name](this, button);
}

/** Busy buttons refuse with false. What they say stays, and so does the keyboard's place. */
function setBusy(button: HTMLElement | null, isBusy: boolean): boolean {
  if (!button) return false;
  if (isBusy) {
    const hadFocus = document.activeElement === button;
    if (!setBtnLoading(button, true, button.innerHTML)) return false;
    button.toggleAttribute('data-had-focus', hadFocus);
    return true;
  }
  setBtnLoading(button, false);
  const { activeElement } = document;
  const isLost = !activeElement || activeElement === document.body || activeElement === button;
  if (button.hasAttribute('data-had-focus') && isLost) button.focus({ preventScroll: true });
  button.removeAttribute('data-had-focus');
  return true;
}

export function _onLikeClick(this: LegacyPostPage, button: HTMLElement) {
  const { post } = this;
  if (!post || !setBusy(button, true)) return;
  const call = post.likes?.isLiked ? we.api.unlikePost(post.id) : we.api.likePost(post.id);
  call
    .always(() => setBusy(button, false))
    .done(likes => {
      if (this.post?.id !== post.id) return;
      this.change({ likes });
      this.renderer?.updateLikeCount(this.post);
      this.renderer?.updateLikeButton(this.post);
    })
    .fail(defaultOnError);
}

export function _onBookmarkClick(this: LegacyPostPage) {
  const { post, bookmarkLink, bookmarkButton } = this;
  const { bookmark, delete_bookmark: removal } = post?.links ?? {};
  if (!post || (bookmark && !removal)) return;
  const buttons = [bookmarkLink, bookmarkButton].filter(button => !!button);
  if (!buttons.map(button => setBusy(button, true)).every(Boolean)) return;

  const call = (
    bookmark && removal
      ? we.api.followLink(removal)
      : we.api.bookmark({ targetID: post.id, targetType: 'post' })
  ) as ApiCall<BookmarkEntry | null>;
  this._apiCall = call;
  call
    .always(() => {
      if (this._apiCall === call) this._apiCall = null;
      for (const button of buttons) setBusy(button, false);
    })
    .done(answer => {
      const shown = this.post;
      if (shown?.id !== post.id) return;
      const { links, channel, ...changed } = answer?.target ?? shown;
      const { bookmark: _bookmark, delete_bookmark: _removal, ...others } = links ?? {};
      const { acknowledgements, likes, comments } = shown;
      this.change({
        ...changed,
        channel: channel ?? shown.channel,
        links: bookmark ? others : links,
        acknowledgements,
        likes,
        comments,
      });
      const glyph = this.post?.links?.bookmark ? IconChar.starFilled : IconChar.star;
      if (bookmarkLink) bookmarkLink.textContent = glyph;
      this.renderer?.updateBookmarkButton(this.post);
    })
    .fail(defaultOnError);
}

function writeComment(page: LegacyPostPage) {
  const { post, commentsRenderer } = page;
  const field = commentsRenderer?.getComposeTextarea();
  if (!field) return;
  if (!post?.comments?.total) commentsRenderer?.showComposeForm(true);
  else {
    page.scrollToCommentSection('textarea', commentsRenderer?.composeForm);
    field.focus();
  }
}

function acknowledge(page: LegacyPostPage, button: HTMLElement) {
  const { post, scroller } = page;
  const { get } = we.i18n;
  if (!post || !setBtnLoading(button, true, get('post.acknowledge.loading'), true)) return;
  we.api
    .acknowledgePost(post.id)
    .always(() => setBtnLoading(button, false))
    .done(acknowledgements => {
      if (!acknowledgements?.isAcknowledged) return defaultOnError();
      if (page.post?.id !== post.id) return;
      button.toggleAttribute('disabled', true);
      button.textContent = get('post.acknowledge.done');
      button.classList.add('done');
      setTimeout(() => button.remove(), THANKS_DURATION);
      const badge = scroller?.querySelector('.badge-acknowledge');
      badge?.classList.add('acknowledged');
      if (badge) badge.textContent = get('post.acknowledge.badge.done');
      page.change({ acknowledgements });
    })
    .fail(defaultOnError);
}
