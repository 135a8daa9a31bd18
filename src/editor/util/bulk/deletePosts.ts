/** Deletes several posts. Where the backend keeps a trash, the dialog says so; the requests are the same. */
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

/** The callback also runs after a failure, with the error: some posts may be gone. */
export function deletePosts(selection: PostSelection, onDone?: (error?: unknown) => void) {
  const posts = getSelectedPosts(selection);
  if (!posts.length) return;
  const { text, ...texts } = (we.authMgr.canAccessTrash() ? getTrashTexts : getDeleteTexts)(
    posts.length === 1,
  );
  new BulkDialog({
    ...texts,
    posts,
    content: `<p>${text}</p>`,
    okButtonClass: 'negative',
    send: ({ id }) => we.api.deleteArticle(id),
    onDone: () => onDone?.(),
    onFailure: onDone,
  });
}
