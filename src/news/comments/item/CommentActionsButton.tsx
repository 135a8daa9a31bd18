/** The menu of a comment: edit, unpublish, publish and delete. */
import { App } from '~/foundation/app/App';
import { ignoreGone } from '~/foundation/server/api/ignoreGone';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Comment } from '~/foundation/server/records';
import { setEditableComment, setReplyableComment } from '~/foundation/state/store/comments';
import { addPostComment, removePostComment } from '~/foundation/state/store/posts';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import { Dialog, type DialogItem } from '~/ui/widgets/dialog/Dialog';
import { keepOpenWhile } from '~/ui/widgets/dialog/keepOpenWhile';
import { cacheComment, countListedComment, dropListedComment } from '../../queries/cacheComments';
import { changePost, reloadCommentCount } from '../../social/postActions';
import type { CommentModel } from '../CommentModel';
import { leaveEdit } from '../drafts';
import { findNeighbor } from '../findNeighbor';

/** In ms. By then the confirmation dialog is closed and its history entry removed. */
const CLOSE_DELAY = 300;

/**
 * Decides only the wording. The action that is performed is 'delete' in both cases.
 */
const getDeleteKind = () => (we.authMgr.canAccessTrash() ? 'trash' : 'delete');

/**
 * The order here is the order in the menu, and the ids are what openMenu() gets as the choice. For
 * publish and unpublish, the id is also the name of the action that is performed.
 */
function getItems(comment: CommentModel): DialogItem[] {
  // Returns a list with one item or none, so that it can be spread. For a user with access to the
  // trash, the last item has the id 'delete' but the text of 'trash'.
  const offer = (isOffered: boolean, id: string, name = id) =>
    isOffered ? [{ id, text: we.i18n.getMarkup(`rendering.comments.actions.${name}`) }] : [];
  return [
    ...offer(comment.allowsEditing, 'edit'),
    ...offer(comment.allowsUnpublishing, 'unpublish'),
    ...offer(comment.allowsPublishing, 'publish'),
    ...offer(comment.allowsDeletion, 'delete', getDeleteKind()),
  ];
}

export function CommentActionsButton({ comment }: { comment: CommentModel }) {
  const items = getItems(comment);
  // Without a permitted action there is no button, so the menu is never empty.
  if (!items.length) return null;
  const label = we.i18n.get('rendering.comments.actions');
  return (
    <button
      type="button"
      className="comment-actions light no-styles"
      title={label}
      aria-label={label}
      onClick={({ currentTarget }) => openMenu(comment, items, label, currentTarget.closest('.comment'))}
    >
      <Icon char={IconChar.verticalEllipsis} />
    </button>
  );
}

/**
 * An edit closes the menu at once and starts when it is hidden. The other actions run while the
 * menu is open, and it closes only after they have succeeded.
 */
function openMenu(comment: CommentModel, items: DialogItem[], ariaLabel: string, element: Element | null) {
  // Has to be found now, because after a deletion the comment no longer has a place in the list.
  const neighbor = element && findNeighbor(element);
  // Carries the choice from choose() to onHide(), which also runs when the menu is closed without
  // a choice.
  let wantsEdit = false;
  const choose = async (event: Event | null | undefined, choice = '') => {
    wantsEdit = choice === 'edit';
    if (wantsEdit) return dialog.hide();
    const item = (event?.target as Element | undefined)?.closest('.item')?.querySelector('button');
    // A falsy result means that the action is not started, so it cannot run twice from the same
    // item.
    if (item && !setBtnLoading(item, true, item.textContent, true)) return;
    const isDone = await (choice === 'delete' ? confirmDeletion(comment) : changeVisibility(comment, choice));
    setBtnLoading(item, false);
    // After an error or a cancelled deletion the menu stays open for another choice.
    if (!isDone) return;
    dialog.hide();
    // The focus cannot return to the button of a deleted comment, so it moves to the neighbor,
    // without scrolling.
    if (choice === 'delete') neighbor?.focus({ preventScroll: true });
  };
  // Open the form only after the dialog has restored the focus, so that the form can take it.
  const onHide = () => {
    // The comment that is being edited so far is passed along with the start of the new edit, so
    // leaveEdit() can deal with the old one first.
    if (wantsEdit)
      leaveEdit(store.getState().comment.editCommentId, () => void startEdit(comment).catch(defaultOnError));
  };
  const dialog: Dialog = new Dialog(
    { type: 'select', items, ariaLabel, autoHide: false, onHide },
    (event, choice) => void choose(event, choice),
    () => dialog.hide(),
  );
}

async function startEdit({ id, raw, allowsRetranslation }: CommentModel) {
  // Remembered to notice whether the user has begun or ended another edit during the loading.
  const { editCommentId } = store.getState().comment;
  // Load the original first, so that a translation does not replace it.
  if (allowsRetranslation) {
    // If this fails, no form is opened, and the error reaches the handler in openMenu().
    cacheComment(await linksStore.performActionPromise<Comment>(raw, 'retranslate'));
    // The later choice of the user wins over an edit whose original arrives late.
    if (store.getState().comment.editCommentId !== editCommentId) return;
  }
  store.dispatch(setEditableComment(id, true));
}

/**
 * Resolves to whether it succeeded. Errors are shown here and not thrown, so choose() only has to
 * look at the result.
 */
async function changeVisibility({ raw, postId, isReply }: CommentModel, action: string): Promise<boolean> {
  try {
    cacheComment(await linksStore.performActionPromise<Comment>(raw, action));
    // For a reply the count is loaded again. For a direct comment, the lists and the post are
    // corrected locally by one, up for publish and down for unpublish.
    if (isReply) {
      void reloadCommentCount(postId);
      return true;
    }
    // Unpublished comments are not counted.
    const count = action === 'publish' ? addPostComment : removePostComment;
    countListedComment(raw, action === 'publish' ? 1 : -1);
    changePost(postId, count({ id: postId }, queryClient));
    return true;
  } catch (error) {
    defaultOnError(error as object);
    return false;
  }
}

/** Resolves to whether the comment was deleted. */
const confirmDeletion = (comment: CommentModel) =>
  new Promise<boolean>(resolve => {
    // Read once, so that all texts of the dialog agree.
    const kind = getDeleteKind();
    // Confirming and cancelling both end in onHide, which reads this to tell them apart.
    let isDeleted = false;
    const confirm = async () => {
      const button = dialog.widget.querySelector<HTMLElement>('.ok-button');
      const busyText = App.isCompact ? '' : we.i18n.get(`rendering.comments.actions.${kind}.ok.loading`);
      // A falsy result stops a second confirmation before it sends another request.
      if (!setBtnLoading(button, true, busyText, true)) return;
      try {
        await keepOpenWhile(deleteComment(comment), dialog);
        // Must be set before the dialog is hidden, since onHide reads it. A failed deletion does
        // not get here.
        isDeleted = true;
        dialog.hide();
      } catch (error) {
        defaultOnError(error as object);
        // The dialog stays open after an error, so the user can try again or cancel.
        setBtnLoading(button, false);
      }
    };
    const dialog: Dialog = new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get(`rendering.comments.actions.${kind}`),
        content: we.i18n.get(`rendering.comments.actions.${kind}.descr`),
        cancelButtonText: we.i18n.get(`rendering.comments.actions.${kind}.cancel`),
        okButtonText: we.i18n.get(`rendering.comments.actions.${kind}.ok`),
        okButtonClass: 'negative',
        autoHide: false,
        // A cancelled dialog resolves without a delay, a successful one after 300 ms, and only
        // then does openMenu() close the menu and move the focus.
        onHide: () => setTimeout(() => resolve(isDeleted), isDeleted ? CLOSE_DELAY : 0),
      },
      () => void confirm(),
      () => dialog.hide(),
    );
  });

/**
 * The server comes first: if it refuses, the error goes to the confirmation dialog, and the lists
 * and counts stay as they are.
 */
async function deleteComment({ raw, parentId, postId, isReply, isPublished }: CommentModel) {
  await ignoreGone(linksStore.performActionPromise(raw, 'delete'));
  dropListedComment(raw);
  // Only published direct comments are subtracted locally. An unpublished one was not counted, and
  // for replies the reload below is enough.
  if (isPublished && !isReply) changePost(postId, removePostComment({ id: postId }, queryClient));
  // Not awaited, so that the dialog does not stay open for the count.
  void reloadCommentCount(postId);
  // Keeps the thread open, although it may be empty now.
  if (isReply) store.dispatch(setReplyableComment(parentId, true));
}
