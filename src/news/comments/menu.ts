/** The menu of a comment: edit, unpublish, publish and delete. */
import { domUtil } from '~/foundation/app/domUtil';
import type { DialogItem } from '~/ui/widgets/dialog/Dialog';
import type { CommentsRenderer } from './CommentsRenderer';
import { leaveEdit } from './drafts';

/**
 * Builds the menu of a comment from the classes on its element and runs the chosen action. A click
 * leads from the event target to the comment, getItems turns its can- classes into entries, and
 * the dialog's callback passes the choice to the methods of CommentsRenderer. The classes must
 * therefore be up to date whenever the menu is opened.
 */
export const menuActions = ['translate', 'delete', 'unpublish', 'publish', 'edit'] as const;
export type MenuAction = (typeof menuActions)[number];

/** Whether the comment is a reply to an unpublished one. */
const isBelowHidden = (comment: Element): boolean =>
  !!comment.closest('.comment-replies')?.previousElementSibling?.matches('.comment.unpublished');

function getItems({ dropdownActions }: CommentsRenderer, comment: HTMLElement): DialogItem[] {
  const isHidden = comment.classList.contains('unpublished');
  const isBelow = isBelowHidden(comment);
  // An action needs both the right from the server, present as a class, and the consent of the
  // renderer's options.
  const allows = (action: MenuAction) =>
    comment.classList.contains(`can-${action}`) && dropdownActions.includes(action);
  // Returns an array so that an entry that is not offered vanishes when spread. The name changes
  // the label alone: an entry labelled "trash" still has the id "delete".
  const offer = (isOffered: boolean, id: MenuAction, name: string = id): DialogItem[] =>
    isOffered ? [{ id, text: we.i18n.getMarkup(`rendering.comments.actions.${name}`) }] : [];
  // Below an unpublished comment only deletion can remain. An unpublished comment itself cannot be
  // edited until it is published.
  return [
    ...offer(allows('edit') && !isHidden && !isBelow, 'edit'),
    ...offer(allows('unpublish') && !isBelow, 'unpublish'),
    ...offer(allows('publish') && !isBelow, 'publish'),
    ...offer(allows('delete'), 'delete', we.authMgr.canAccessTrash() ? 'trash' : 'delete'),
  ];
}

export async function _onClickActions(this: CommentsRenderer, event: Event) {
  const comment = domUtil.closest(event.target as Element, '.comment');
  const id = comment?.dataset.commentId;
  // A click in a nested thread finds a comment whose parent is another list, and is ignored here.
  if (!comment || !id || comment.parentElement !== this.commentsList) return;
  const items = getItems(this, comment);
  if (!items.length) return;
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  const dialog = new Dialog(
    { type: 'select', items, autoHide: false, ariaLabel: we.i18n.get('rendering.comments.actions') },
    (chosen, choice) => {
      // The dialog stays open for these two and is handed over together with the clicked button,
      // while the other actions close it first.
      if (choice === 'publish' || choice === 'unpublish') {
        const item = domUtil
          .closest(chosen?.target as Element, '.item')
          ?.querySelector<HTMLElement>('button');
        void this._onChangePublish(comment, id, item, dialog, choice);
        return;
      }
      dialog.hide();
      // Editing starts in a callback of leaveEdit, which is told which comment is being edited
      // now. The element is looked up only when that callback runs. Everything else counts as
      // deletion, so a new menu entry needs its own branch before it.
      if (choice === 'edit')
        leaveEdit(this._editCommentData?.id, () => this._onEdit(this.findComment(id), id));
      else this._onDelete(comment, id);
    },
    () => dialog.hide(),
  );
}
