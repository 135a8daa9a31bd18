/** Translates, unpublishes, publishes and deletes comments. */
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { ignoreGone } from '~/foundation/server/api/ignoreGone';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Comment, Id } from '~/foundation/server/records';
import uiUtil from '~/ui/util/ui';
import type { Dialog } from '~/ui/widgets/dialog/Dialog';
import { keepOpenWhile } from '~/ui/widgets/dialog/keepOpenWhile';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { CommentsRenderer } from './CommentsRenderer';
import { findNeighbor } from './findNeighbor';
import type { TranslationKind } from './footer';

/**
 * The author comes from the element's data-author attribute; if that is missing, an empty string
 * is filled in. `setHidden` and `deleteComment` call this on every change of state, so the
 * aria-label must not be set separately.
 */
function setLabel(comment: HTMLElement, status: 'active' | 'unpublished' | 'deleted') {
  const label = we.i18n.get(`rendering.comments.status.${status}`, [comment.dataset.author ?? '']);
  comment.setAttribute('aria-label', label);
}

/**
 * Finds the record through the data-comment-id of the closest `.comment` around the link. With an
 * unknown id or an event that is no trigger, it returns before `preventDefault`, so the event
 * keeps its default behavior.
 */
export function _onChangeTranslation(this: CommentsRenderer, kind: TranslationKind, event: Event) {
  const link = event.currentTarget as HTMLElement;
  const comment = domUtil.closest(link, '.comment');
  const record = this._commentsByID.get(comment?.dataset.commentId ?? '');
  if (!comment || !record || !Accessibility.isTriggerEvent(event)) return;
  event.preventDefault();
  // The class `loading` serves as a lock: a second click during the request makes `call` false.
  // Nothing in the link has been changed at this point, so returning needs no cleanup.
  const call = !comment.classList.contains('loading') && linksStore.performAction<Comment>(record, kind);
  if (!call) return;

  // Copies the live node list before `textContent` empties it. Putting back the same nodes,
  // instead of HTML, also keeps their listeners.
  const content = [...link.childNodes];
  link.textContent = `${we.i18n.get(`rendering.comments.actions.${kind}`)} ...`;
  new Spinner({ parent: link }, { width: 1, radius: 3, length: 2, lines: 9, color: '#aaa' });
  comment.classList.add('loading');
  // Remembered before the request, so that `done` can tell whether the token has changed meanwhile
  // and then drop the answer.
  const { renderToken } = this;
  const { parentID } = this.options;
  call
    .always(() => {
      // Also needed after a failure, when the comment is not replaced and this link stays in use.
      link.replaceChildren(...content);
      comment.classList.remove('loading');
    })
    .done(answer => {
      if (renderToken !== this.renderToken || answer?.entityType !== 'comment') return;
      // Must be read before the comment is replaced, because an element loses the focus once it is
      // removed from the document. The selector below matches part of the class name, so
      // "retranslate" is found as well as "translate".
      const hadFocus = document.activeElement === link;
      this.replaceComment(answer);
      if (hadFocus)
        this.findComment(answer.id)
          ?.querySelector<HTMLElement>('[class*="action-"][class*="translate"]')
          ?.focus();
      this.notifyParent(this.options.showActions.translate, parentID);
    })
    .fail(error => !this.isDisposed && uiUtil.defaultOnError(error));
}

/** An unpublished comment shows only its author and menu, and only to users who may publish it again. */
function setHidden(comment: HTMLElement, isHidden: boolean) {
  // The second argument sets the class instead of flipping it, so repeating a call with the same
  // value changes nothing.
  comment.classList.toggle('unpublished', isHidden);
  setLabel(comment, isHidden ? 'unpublished' : 'active');
  // Selects direct children only. The menu is neither a paragraph nor the footer, so it stays
  // usable for publishing the comment again.
  for (const part of comment.querySelectorAll(':scope > p, :scope > .comment-footer'))
    part.toggleAttribute('inert', isHidden);
}

export function _onChangePublish(
  this: CommentsRenderer,
  comment: HTMLElement,
  id: Id,
  item: HTMLElement | null | undefined,
  dialog: Dialog,
  choice: 'publish' | 'unpublish',
) {
  const { setBtnLoading, defaultOnError } = uiUtil;
  const record = this._commentsByID.get(id);
  // The record is checked first, so that an unknown id does not put the menu item into its loading
  // state.
  if (
    !record ||
    !setBtnLoading(item, true, we.i18n.get(`rendering.comments.actions.${choice}.loading`), true)
  )
    return;
  const { renderToken } = this;
  const { parentID } = this.options;
  linksStore
    .performAction<Comment>(record, choice)
    ?.always(() => setBtnLoading(item, false))
    .done(answer => {
      dialog.hide();
      const isHidden = choice === 'unpublish';
      // After a change of the token, the dialog is still hidden and the parent still notified, but
      // the records, the count and the element are left alone.
      if (renderToken === this.renderToken) {
        const opposite = isHidden ? 'publish' : 'unpublish';
        // Later actions look up their record in this map, so it has to hold the answer with its
        // new set of actions.
        this._commentsByID.set(id, answer);
        this.count(isHidden ? -1 : 1);
        setHidden(comment, isHidden);
        // After "unpublish", `can-unpublish` goes away and `can-publish` is set only if the answer
        // offers that action.
        comment.classList.remove(`can-${choice}`);
        comment.classList.toggle(`can-${opposite}`, linksStore.hasAction(answer, opposite));
      }
      this.notifyParent(this.options.showActions[choice], parentID);
    })
    .fail(defaultOnError);
}

const HISTORY_DELAY = 10;

/**
 * `name` selects nothing but the texts of the dialog. `deleteComment` performs the action "delete"
 * in both cases.
 */
export function _onDelete(this: CommentsRenderer, comment: HTMLElement, id: Id) {
  const name = we.authMgr.canAccessTrash() ? 'trash' : 'delete';
  const open = async () => {
    const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
    // Both callbacks use `dialog`, which has no value until the constructor has returned, so they
    // must not run earlier than that.
    const dialog = new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get(`rendering.comments.actions.${name}`),
        content: we.i18n.get(`rendering.comments.actions.${name}.descr`),
        cancelButtonText: we.i18n.get(`rendering.comments.actions.${name}.cancel`),
        okButtonText: we.i18n.get(`rendering.comments.actions.${name}.ok`),
        okButtonClass: 'negative',
        autoHide: false,
      },
      () =>
        deleteComment(
          this,
          comment,
          id,
          dialog,
          we.i18n.get(`rendering.comments.actions.${name}.ok.loading`),
        ),
      () => dialog.hide(),
    );
  };
  // Wait until the menu's history entry is removed, which would also close this dialog.
  const { useHistory, browserHistory } = globalThis.NavigationMgr ?? {};
  if (useHistory) setTimeout(() => browserHistory?.afterStep(open), HISTORY_DELAY);
  else setTimeout(open, 0);
}

function deleteComment(
  thread: CommentsRenderer,
  comment: HTMLElement,
  id: Id,
  dialog: Dialog,
  busyText: string,
) {
  const { setBtnLoading, defaultOnError } = uiUtil;
  const button = dialog.widget.querySelector<HTMLElement>('.ok-button');
  const record = thread._commentsByID.get(id);
  if (!record || !setBtnLoading(button, true, we.compact ? '' : busyText, true)) return;
  const { renderToken } = thread;
  const { parentID } = thread.options;
  // Taken before the request, so that the count and the parent are told the state in which the
  // deletion was confirmed, even if the class changes while waiting.
  const stateBeforeDelete = comment.classList.contains('unpublished') ? 'unpublished' : 'published';
  const call = linksStore.performAction(record, 'delete');
  if (!call) return;
  keepOpenWhile(ignoreGone(call), dialog)
    .always(() => setBtnLoading(button, false))
    .done(() => {
      dialog.hide();
      // Unpublished comments are already excluded from the count.
      if (renderToken === thread.renderToken && stateBeforeDelete === 'published') thread.count(-1);
      // The element stays in the document, marked as deleted, so the classes that stand for
      // possible actions have to go.
      comment.classList.remove('can-delete', 'can-publish', 'can-unpublish', 'can-edit');
      comment.classList.add('deleted');
      setLabel(comment, 'deleted');
      Accessibility.hideFromScreenreader(comment);
      // Has to precede `findNeighbor`, which skips inert comments, including those deleted
      // earlier. If the last of three comments is deleted, the second gets the focus; if no other
      // is left, the section does.
      comment.toggleAttribute('inert', true);
      // The menu button is gone, so the dialog cannot return the focus to it.
      const next = findNeighbor(comment);
      // Makes an element focusable by script without adding it to the tab order.
      next?.setAttribute('tabindex', '-1');
      next?.focus({ preventScroll: true });
      thread.notifyParent(thread.options.showActions.delete, parentID, { stateBeforeDelete });
    })
    .fail(defaultOnError);
}
