/** Click handlers for the actions of a post: like, bookmark, comment, share and acknowledge. */

import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { ApiCall } from '~/foundation/server/api';
import { ignoreGone } from '~/foundation/server/api/ignoreGone';
import type { BookmarkEntry } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import type { LegacyPostPage } from '../LegacyPostPage';
import { showForm } from './comments';
import type { ShownPost } from './shownPost';

/** In ms. How long the confirmation replaces the button. */
const THANKS_DURATION = 1000;
/**
 * The links that express the bookmark state of a post. `bookmark` marks it as bookmarked, and
 * `delete_bookmark` is the one to follow to remove it.
 */
const BOOKMARK_LINKS = ['bookmark', 'delete_bookmark'];

type Action = (page: LegacyPostPage, button: HTMLElement) => unknown;
/**
 * Keyed by the CSS class of the button. If a button had several of these classes, the first in
 * this order would win.
 */
const actions: Record<string, Action> = {
  'action-like': (page, button) => page._onLikeClick(button),
  'action-bookmark': page => !we.authMgr.hasFlag(FeatureFlag.NO_BOOKMARKING) && page._onBookmarkClick(),
  'action-comment': writeComment,
  'action-share': page => page._onShareClick().catch(defaultOnError),
  'action-acknowledge': acknowledge,
};

/**
 * Handles clicks for the whole page, with the page as `this`. Clicks outside a button, or on one
 * without a known class, have no effect.
 */
export function _onClickActions(this: LegacyPostPage, event: Event) {
  const button = domUtil.closest((event.target as Element) ?? null, 'button');
  // The post's text may contain buttons with the same classes.
  if (button?.closest('.feed-post > .content') && button !== this.renderer?.acknowledgeButton) return;
  const name = Object.keys(actions).find(action => button?.classList.contains(action));
  if (button && name) actions[name](this, button);
}

/**
 * Shows a button as busy and returns a function that ends this state, or undefined if it is already busy. A disabled
 * button loses the focus; it is restored unless the user has moved on.
 */
function startWork(button: HTMLElement): (() => void) | undefined {
  // Must come before the button is disabled: afterwards it would no longer have the focus, and
  // there would be nothing to restore.
  const returnFocus = keepFocus(button);
  if (!setBtnLoading(button, true, button.innerHTML)) return undefined;
  return () => {
    setBtnLoading(button, false);
    returnFocus(button);
  };
}

/**
 * Records whether the button has the focus now and returns a function that focuses a given element
 * later. That element may be a different one, as in `acknowledge`, where the button itself
 * disappears.
 */
function keepFocus(button: HTMLElement) {
  const hadFocus = document.activeElement === button;
  return (next?: HTMLElement | null) => {
    const { activeElement } = document;
    const isFree = !activeElement || activeElement === document.body || activeElement === button;
    if (hadFocus && isFree) next?.focus({ preventScroll: true });
  };
}

export function _onLikeClick(this: LegacyPostPage, button: HTMLElement) {
  const { post } = this;
  // Undefined without a post or while the button is busy, so a double click sends one request.
  const stopWork = post && startWork(button);
  if (!stopWork) return;
  const call = post.likes?.isLiked ? we.api.unlikePost(post.id) : we.api.likePost(post.id);
  call
    .always(stopWork)
    .done(likes => {
      // The post that the request was made for is passed along, as the page may show another by
      // now. If `change` returns a falsy value, the count and the button are not redrawn.
      if (!this.change({ likes }, post)) return;
      this.renderer?.updateLikeCount(this.post);
      this.renderer?.updateLikeButton(this.post);
    })
    .fail(defaultOnError);
}

/**
 * Toggles the bookmark, for which both the header and the post can have a button. Both are blocked
 * during the request, and both are redrawn afterwards.
 */
export function _onBookmarkClick(this: LegacyPostPage) {
  const { post, bookmarkLink, bookmarkButton } = this;
  const { bookmark, delete_bookmark: removal } = post?.links ?? {};
  // A bookmarked post without a removal link offers no way to remove the bookmark, so the click is
  // ignored.
  if (!post || (bookmark && !removal)) return;
  const buttons = [bookmarkLink, bookmarkButton].filter(button => !!button);
  // If one of the buttons is disabled, a request may be under way from the other.
  if (buttons.some(button => button.hasAttribute('disabled'))) return;
  const stopWork = buttons.map(startWork);

  // Not the page's `_apiCall`, which is aborted when the user leaves.
  const call = (
    bookmark && removal
      ? ignoreGone(we.api.followLink(removal))
      : we.api.bookmark({ targetID: post.id, targetType: 'post' })
  ) as ApiCall<BookmarkEntry | null>;
  call
    .always(() => {
      for (const stop of stopWork) stop?.();
    })
    .done(answer => {
      // Other changes may have arrived during the request, so the newest record is the basis: the
      // shown post if it is still the same, then the cached one, and finally the one from the time
      // of the click.
      const latest = (this.post?.id === post.id ? this.post : we.cacheMgr.getPost(post.id)) ?? post;
      // Only the bookmark's links are replaced: the current record may be a translation with links of its own.
      const isOwn = ([name]: [string, unknown]) => BOOKMARK_LINKS.includes(name);
      const kept = Object.entries(latest.links ?? {}).filter(link => !isOwn(link));
      // After a removal nothing is added, so links `self`, `bookmark` and `delete_bookmark` shrink
      // to `self`. After adding, the two bookmark links come from the answer, and its other links
      // are dropped.
      const added = bookmark ? [] : Object.entries(answer?.target?.links ?? {}).filter(isOwn);
      if (!this.change({ links: Object.fromEntries([...kept, ...added]) }, post)) return;
      if (bookmarkLink) renderBookmark(bookmarkLink, this.post);
      this.renderer?.updateBookmarkButton(this.post);
    })
    .fail(defaultOnError);
}

/** Shows only the icon, because the header has no room for text. */
export function renderBookmark(button: HTMLElement, post: ShownPost | null) {
  const isBookmarked = !!post?.links?.bookmark;
  button.textContent = isBookmarked ? IconChar.starFilled : IconChar.star;
  button.setAttribute('aria-pressed', String(isBookmarked));
}

/**
 * Without a text field, it just scrolls to the comments. Otherwise the form is opened before the
 * field is focused, because a hidden field cannot take the focus.
 */
function writeComment(page: LegacyPostPage) {
  const { post, commentsRenderer } = page;
  const field = commentsRenderer?.getComposeTextarea();
  if (!field) return page.scrollToCommentSection();
  if (post?.comments?.total) showForm(page);
  else commentsRenderer?.showComposeForm();
  page.scrollToCommentSection('textarea', commentsRenderer?.composeForm);
  field.focus();
}

/**
 * Uses `keepFocus` directly instead of `startWork`, because on success the focus has to go to
 * another button, this one being removed.
 */
function acknowledge(page: LegacyPostPage, button: HTMLElement) {
  const { post, scroller } = page;
  const { get } = we.i18n;
  const goOn = keepFocus(button);
  if (!post || !setBtnLoading(button, true, get('post.acknowledge.loading'), true)) return;
  we.api
    .acknowledgePost(post.id)
    .always(() => setBtnLoading(button, false))
    .done(acknowledgements => {
      // An answer that does not confirm the acknowledgement counts as a failure. The busy state
      // has ended by then, so the user can try again.
      if (!acknowledgements?.isAcknowledged) return defaultOnError();
      // The user may have moved to another post, whose button and badge must not be changed.
      if (page.post?.id !== post.id) return;
      // Disabled again, since ending the busy state has enabled the button, and a click on the
      // confirmation must not send a second request.
      button.toggleAttribute('disabled', true);
      button.textContent = get('post.acknowledge.done');
      button.classList.add('done');
      setTimeout(() => {
        button.remove();
        // Runs after the removal, when the focus has fallen back to the body, which `keepFocus`
        // treats as free. If the user has focused something else in the meantime, it stays there.
        goOn(scroller?.querySelector<HTMLElement>('.feed-post > .actions button'));
      }, THANKS_DURATION);
      const badge = scroller?.querySelector('.badge-acknowledge');
      badge?.classList.add('acknowledged');
      if (badge) badge.textContent = get('post.acknowledge.badge.done');
      page.change({ acknowledgements });
    })
    .fail(defaultOnError);
}
