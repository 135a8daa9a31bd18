/** The footer of a comment: translate, like and reply, and the post it belongs to. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Comment, Id, Likes } from '~/foundation/server/records';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { IconChar } from '~/ui/icons/IconChar';
import { createAppLink, createIcon, createTextEl } from '~/ui/util/elements';
import uiUtil from '~/ui/util/ui';
import type { SpinOptions } from '~/ui/widgets/spinner/Spinner';
import type { CommentModel } from './CommentModel';
import type { CommentsRenderer } from './CommentsRenderer';
import { getParentPost } from './parentPost';

export type TranslationKind = 'translate' | 'retranslate';

/** A button that looks like a link. */
function createActionLink(className: string, attributes: Record<string, string> = {}): HTMLAnchorElement {
  const classes = App.isTouchDevice ? `${className} clickable` : className;
  // The spread comes last, so attributes from the caller replace these defaults. The like and
  // reply links pass an empty href. The translation links have none, and an anchor without href
  // takes the keyboard focus only through this tabindex.
  return domUtil.createEl('a', classes, null, { role: 'button', tabindex: 0, ...attributes });
}

function getTranslating(thread: CommentsRenderer, kind: TranslationKind): HTMLElement {
  const section = domUtil.createEl(
    'div',
    `comment-${kind === 'translate' ? 'translating' : 'retranslating'}`,
  );
  const link = createActionLink(`action-${kind}`);
  const icon = createIcon(IconChar.world);
  icon.classList.add('we-icon-W');
  link.append(icon, we.i18n.get(`rendering.comments.actions.${kind}`));
  // The same handler serves clicks and key presses and gets the event, so it also receives keys
  // that should do nothing, such as Tab.
  const change = (event: Event) => thread._onChangeTranslation(kind, event);
  link.addEventListener('click', change);
  // Enter triggers no click on an anchor without href, so the keys need their own listener.
  link.addEventListener('keydown', change);
  section.append(link);
  return section;
}

/**
 * Builds the like section for the first rendering and again after each successful like or unlike.
 * The link must stay a direct child of the section and come before the count: like() replaces the
 * link's parent and gives the focus back to the first link in it.
 */
export function _getLiking(this: CommentsRenderer, id: Id, { total, isLiked }: Likes): HTMLElement {
  const section = domUtil.createEl('div', 'comment-liking');
  // The class holds the state: like() reads it to decide between likeComment and unlikeComment.
  const link = createActionLink(isLiked ? 'action-unlike' : 'action-like', {
    href: '',
    'aria-pressed': `${!!isLiked}`,
  });
  // The text is the same in both states, so aria-pressed is what tells a screen reader whether the
  // comment is liked.
  link.textContent = we.i18n.get('rendering.comments.actions.liking.like');
  section.append(link);
  // With a total of 0 there is neither a separator nor a link to the people.
  if (!total) return section;

  // Without a pageLink the address starts at the root: id 'c7' gives '/comments/c7/likes'.
  // showPeople() navigates to this href on mobile devices.
  const people = createAppLink(`${this.options.pageLink || ''}/comments/${id}/likes`, 'comment-like-count');
  // The bare number says little when read aloud. With role img, the label replaces it, for example
  // the dialog title followed by ': 3'.
  const label = `${we.i18n.get('userList.likes.dialog.title')}: ${total}`;
  people.append(
    createIcon(we.i18n.get(isLiked ? 'icon.like.active' : 'icon.like')),
    createTextEl('span', 'count', String(total), { role: 'img', 'aria-label': label }),
  );
  section.append(' · ', people);
  return section;
}

function getReplying(): HTMLElement {
  const section = domUtil.createEl('div', 'comment-replying');
  const link = createActionLink('action-reply', { href: '' });
  link.textContent = we.i18n.get('rendering.comments.actions.replying');
  section.append(link);
  return section;
}

/**
 * Puts the footer together from the options of the thread and the rights of the comment. The order
 * of the add() calls is the order on the screen. If nothing applies, the result is an empty
 * element, not null.
 */
export function _getFooter(this: CommentsRenderer, comment: Comment, model: CommentModel): HTMLElement {
  const { showActions, showParentPost } = this.options;
  const footer = domUtil.createEl('small', 'comment-footer');
  // Marks the footer with a class for each section it contains, so that styles can depend on what
  // is there.
  const add = (name: string, section: HTMLElement) => {
    footer.classList.add(`with-${name}`);
    footer.append(section);
  };
  if (showActions.translate && model.allowsTranslation) add('translating', getTranslating(this, 'translate'));
  if (showActions.translate && model.allowsRetranslation)
    add('retranslating', getTranslating(this, 'retranslate'));
  if (showActions.like && comment.likes) add('liking', this._getLiking(comment.id, comment.likes));
  if (showActions.reply && model.replyRights?.includes('CREATE')) add('replying', getReplying());
  if (showParentPost && comment.parent) add('parent', getParentPost(comment));
  return footer;
}

const likeSpinner = (): SpinOptions =>
  App.isMobile
    ? { width: 1, radius: 3, length: 2, lines: 9, color: '#444' }
    : { width: we.browser === 'moz' ? 2 : 1, radius: 4, length: 3, lines: 11, color: '#444' };

/**
 * Handles the links of a footer by delegation: the nearest link around the target says what to do,
 * the nearest comment says to which one.
 */
export function _onFooterAction(this: CommentsRenderer, event: Event) {
  const link = (event.target as Element).closest<HTMLAnchorElement>('a');
  const comment = link?.closest<HTMLElement>('.comment');
  if (!link || !comment) return;
  // Comes before the check of the thread, because an empty href would otherwise reload the page.
  event.preventDefault();
  const id = comment.dataset.commentId;
  // Replies are handled by their own thread.
  if (!id || comment.parentElement !== this.commentsList) return;
  // The last branch is the default, so a new kind of footer link needs its own case before it.
  if (link.matches('.comment-like-count')) showPeople(id, link);
  else if (link.matches('.action-reply')) reply(this, comment, id);
  else like(this, link, id);
}

/**
 * Sends the like or unlike and then replaces the whole section, since class, pressed state and
 * count change together.
 */
function like(thread: CommentsRenderer, link: HTMLAnchorElement, id: Id) {
  const { setBtnLoading, defaultOnError } = uiUtil;
  // Noted before the request, because the focused link is removed from the page when its section
  // is replaced.
  const hadFocus = document.activeElement === link;
  // A falsy result ends it here, before a request is sent.
  if (!setBtnLoading(link, true, link.innerHTML, likeSpinner())) return;
  const call = link.matches('.action-like') ? we.api.likeComment(id) : we.api.unlikeComment(id);
  call
    .always(() => setBtnLoading(link, false))
    .done(likes => {
      // The comment may have left the thread while the request was running. Then there is nothing
      // to update.
      const comment = thread._commentsByID.get(id);
      if (!comment) return;
      // Stores a copy with the new likes, so the object read above stays as it was.
      thread._commentsByID.set(id, { ...comment, likes });
      const section = thread._getLiking(id, likes);
      link.parentElement?.replaceWith(section);
      if (hadFocus) section.querySelector('a')?.focus({ preventScroll: true });
    })
    .fail(defaultOnError);
}

/**
 * On mobile devices the people have their own page, otherwise a dialog whose code is loaded at the
 * first use. The referrer is set before the navigation starts.
 */
async function showPeople(id: Id, link: HTMLAnchorElement) {
  if (App.isMobile) {
    postReferrerMgr.setPostReferrer(PostReferrer.COMMENTS);
    NavigationMgr.goTo(link.getAttribute('href') ?? '');
    return;
  }
  const { userList } = await import('../posts/UserList');
  userList.show({ postID: id, type: 'commentLikes' });
}

function reply(thread: CommentsRenderer, comment: HTMLElement, id: Id) {
  const entry = thread._renderedComments.get(id);
  // The attribute is a comma-separated list: 'CREATE,MODIFY' becomes two rights, and a missing
  // attribute becomes an empty list.
  const rights = comment.dataset.replyRights?.split(',') ?? [];
  // An entry can also be just true, which has no renderer for replies. In that case, and without
  // an entry, one is created, and the focus goes to its field.
  const replies =
    entry && entry !== true ? entry.repliesRenderer : thread._createReplyRenderer(comment, id, rights);
  replies.getComposeTextarea()?.focus();
}
