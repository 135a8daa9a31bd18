/** Renders a comment: author, text and the menu button. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { Comment, User } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createAppLink, createTextEl } from '~/ui/util/elements';
import uiUtil from '~/ui/util/ui';
import { showWritten } from '~/ui/written/writtenContent';
import { getAuthorLike, getAuthorName } from '../models/author';
import { CommentModel } from './CommentModel';
import type { CommentsRenderer } from './CommentsRenderer';
import { createCommentImage } from './images';

/** Same as `--picture` in comments.css. */
const PICTURE_SIZE = { comment: 40, reply: 28 };

/** Returns null if profiles are disabled or the author is `leftOut`. */
export function getAuthorLink(author?: User, leftOut?: User): HTMLAnchorElement | null {
  // A missing leftOut excludes nobody. With author 7, leaving out 7 gives null and leaving out 3
  // gives a link.
  if (!author || author.id === leftOut?.id || App.getWhitelabelOption('disableProfile')) return null;
  const link = createAppLink(`/profile/${author.id}`, 'author-link');
  link.tabIndex = 0;
  return link;
}

function getPicture(comment: Comment, isLinked: boolean, size: number): HTMLElement {
  const picture = uiUtil.getUserPic(getAuthorLike(comment), size);
  // Most pictures are outside the viewport.
  if (picture instanceof HTMLImageElement) picture.loading = 'lazy';
  // The name is written next to the picture, so a screen reader would otherwise announce the
  // author twice.
  Accessibility.hideFromScreenreader(picture);
  const link = isLinked && getAuthorLink(comment.author);
  if (!link) return picture;
  // The name next to it has the same link.
  Accessibility.hideFromScreenreader(link);
  link.append(picture);
  return link;
}

/** `level`: heading level of the name, which depends on the surrounding page. */
function getAuthorLine({ author }: Comment, name: string, isLinked: boolean, level: number): HTMLElement {
  // The aria-level sets the level that is announced, while the element stays an h4 for the style
  // sheet.
  const line = domUtil.createEl('h4', null, null, { 'aria-level': level });
  // The span covers both cases without a link: the thread does not want links, or getAuthorLink
  // returned null.
  const label = (isLinked && getAuthorLink(author)) || domUtil.createEl('span');
  label.classList.add('author', 'bold');
  label.textContent = name;
  if (author) label.dataset.authorId = author.id;
  line.append(label);
  return line;
}

function getText(comment: Comment, model: CommentModel): HTMLElement {
  const text = showWritten(domUtil.createEl('p', null, null, { dir: 'auto' }), model.content);
  const image = createCommentImage(comment.image, comment.text);
  // The empty div is a block element and so moves the image to a line of its own. This nesting
  // depends on DOM calls: an HTML parser would close the paragraph at the div.
  if (image) text.append(document.createElement('div'), image);
  return text;
}

function getActionsButton(): HTMLElement {
  const label = we.i18n.get('rendering.comments.actions');
  const button = domUtil.createEl('button', 'comment-actions we-icon light no-styles', null, {
    type: 'button',
    title: label,
    'aria-label': label,
    tabindex: 0,
  });
  if (App.isTouchDevice) button.append(createTextEl('span', 'button-inner', IconChar.verticalEllipsis));
  else button.textContent = IconChar.verticalEllipsis;
  return button;
}

/** Classes for the actions that the server allows. The menu is built from them. */
const getMarks = (model: CommentModel): string[] => [
  ...(model.allowsDeletion ? ['can-delete'] : []),
  ...(model.allowsUnpublishing ? ['can-unpublish'] : []),
  ...(model.allowsPublishing ? ['can-publish'] : []),
  ...(model.allowsEditing ? ['can-edit'] : []),
];

/**
 * Returns a detached element that the caller has to insert. It must become a direct child of
 * commentsList, since _onClickActions ignores comments with any other parent.
 */
export function _renderComment(this: CommentsRenderer, comment: Comment): HTMLElement {
  const model = new CommentModel(comment);
  const name = getAuthorName(comment);
  const { showAuthorLinks: isLinked, isReplyThread, showHeadline } = this.options;
  // Names start at level 2 and move down one level for a reply thread and one for a headline. A
  // reply thread with a headline gives 4; an empty headline counts as none.
  const level = 2 + Number(isReplyThread) + Number(!!showHeadline);
  // The menu finds the comment through data-comment-id. If the record has no nested comments, the
  // reply rights are an empty string.
  const element = domUtil.createEl('div', 'comment', null, {
    role: 'article',
    'data-comment-id': comment.id,
    'data-author': name,
    'aria-label': we.i18n.get('rendering.comments.status.active', [name]),
    'data-reply-rights': (comment.comments?.rights ?? []).join(','),
  });
  const authorLine = getAuthorLine(comment, name, isLinked, level);
  if (model.creationDate) authorLine.append(' ', createTextEl('span', 'published', model.creationDate));
  element.append(
    getPicture(comment, isLinked, PICTURE_SIZE[isReplyThread ? 'reply' : 'comment']),
    authorLine,
    getText(comment, model),
  );
  // If the options leave no menu actions, neither classes nor button are added. Otherwise the
  // classes describe the server's rights alone, and getItems compares them with the options when
  // the menu opens.
  const marks = this.dropdownActions.length ? getMarks(model) : [];
  if (marks.length) {
    element.classList.add(...marks);
    element.append(getActionsButton());
  }
  element.append(this._getFooter(comment, model));
  return element;
}
