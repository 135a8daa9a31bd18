/** Shows in the editor that it cannot save yet, is saving, or has saved. */
import { App } from '~/foundation/app/App';
import { createTextEl } from '~/ui/util/elements';
import uiUtil from '~/ui/util/ui';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { EditorSaveAction } from './planSave';

/**
 * The functions cover successive moments of a save and share no state; the button itself carries
 * the blocked and loading states. Blocking can be repeated with the same value. Whoever starts the
 * loading state must call the returned function, after a failure too, because the mobile notice is
 * sticky and stays until then.
 */
export function showBlocked(button: HTMLElement, isBlocked: boolean) {
  button.toggleAttribute('disabled', isBlocked);
  if (App.isMobile) return;
  button.classList.toggle('tooltip-parent', isBlocked);
  const tooltip = button.querySelector('.tooltip');
  // The existing tooltip is looked up first, so blocking twice in a row does not add a second one.
  if (!isBlocked) tooltip?.remove();
  else if (!tooltip) {
    const text = we.i18n.get('editor.pending-operation');
    button.append(createTextEl('p', 'tooltip left', text, { 'aria-hidden': true }));
  }
}

/** Returns a function that ends the loading state. */
export function showSaving(button: HTMLElement | null, isNew: boolean): () => void {
  setBtnLoading(button, true, `${button?.textContent} ...`, true);
  let notice: HTMLElement | undefined;
  if (App.isMobile) {
    const text = isNew ? we.i18n.get('publish.loading') : we.i18n.get('save.loading');
    notice = new Growl(text, { type: 'light with-loader', sticky: true, hideOnClick: false });
    new Spinner({ parent: notice.querySelector('.growl-inner') ?? notice });
    uiUtil.blur();
  }
  return () => {
    setBtnLoading(button, false);
    notice?.remove();
  };
}

export function showSuccess(action: EditorSaveAction | 'save-unpublished') {
  // Only a deletion by a user with access to the trash gets the trash message; otherwise the
  // action's name completes the key, as in editor.action.success.delete.
  const isTrashed = action === 'delete' && we.authMgr.canAccessTrash();
  new Growl(we.i18n.get(isTrashed ? 'trash.done' : `editor.action.success.${action}`), { type: 'success' });
}
