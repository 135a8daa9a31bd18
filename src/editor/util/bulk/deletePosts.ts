/** Deletes several posts. If the backend has a trash, only the dialog's texts differ, not the requests. */
import { ignoreGone } from '~/foundation/server/api/ignoreGone';
import { createTextEl } from '~/ui/util/elements';
import { BulkDialog } from './BulkDialog';
import { getSelectedPosts, type PostSelection } from './BulkPost';

const getDeleteTexts = (isSingle: boolean) => ({
  headline: we.i18n.get('posts.delete.headline'),
  text: isSingle ? we.i18n.get('posts.delete.text.single') : we.i18n.get('posts.delete.text.all'),
  okButtonText: we.i18n.get('posts.delete.ok'),
  cancelButtonText: we.i18n.get('posts.delete.cancel'),
  loadingText: we.i18n.get('posts.delete.loading'),
  doneText: we.i18n.get('posts.delete.done'),
});

const getTrashTexts = (isSingle: boolean) => ({
  headline: isSingle ? we.i18n.get('posts.trash.headline') : we.i18n.get('posts.trash.headline.all'),
  text: isSingle ? we.i18n.get('posts.trash.text.single') : we.i18n.get('posts.trash.text.all'),
  okButtonText: we.i18n.get('posts.trash.ok'),
  cancelButtonText: we.i18n.get('posts.trash.cancel'),
  loadingText: we.i18n.get('trash.loading'),
  doneText: we.i18n.get('trash.done'),
});

/** `onDone` is also called after an error, with that error, because some posts may have been deleted. */
export function deletePosts(selection: PostSelection, onDone?: (error?: unknown) => void) {
  const posts = getSelectedPosts(selection);
  if (!posts.length) return;
  const { text, ...texts } = (we.authMgr.canAccessTrash() ? getTrashTexts : getDeleteTexts)(
    posts.length === 1,
  );
  new BulkDialog({
    ...texts,
    posts,
    content: createTextEl('p', '', text),
    okButtonClass: 'negative',
    send: ({ id }) => ignoreGone(we.api.deleteArticle(id)),
    onDone: () => onDone?.(),
    onFailure: onDone,
  });
}
