/** Asks for confirmation before leaving or deleting a conversation, or removing a participant. */
import type { ApiCall } from '~/foundation/server/api/call';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { keepOpenWhile } from '~/ui/widgets/dialog/keepOpenWhile';

/**
 * Each value is part of the text keys: 'leave' reads group-settings.leave.headline, .descr, .ok
 * and .cancel. A new value needs these four texts.
 */
type Question = 'leave' | 'delete' | 'member.remove';

/** The dialog stays open while the request runs, and after a failure. */
export function confirmAction(question: Question, request: () => ApiCall<unknown>, onCancel?: () => void) {
  // Kept in a variable because the loading label is built from the same text.
  const okButtonText = we.i18n.get(`widget.chat.group-settings.${question}.ok`);
  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      headline: we.i18n.get(`widget.chat.group-settings.${question}.headline`),
      content: we.i18n.get(`widget.chat.group-settings.${question}.descr`),
      okButtonText,
      okButtonClass: 'negative',
      cancelButtonText: we.i18n.get(`widget.chat.group-settings.${question}.cancel`),
      autoHide: false,
    },
    () => {
      const button = dialog.widget.querySelector<HTMLElement>('.ok-button');
      // A falsy result ends the handler before request() is called, so nothing is sent. Removal
      // puts a space before the dots: "X" becomes "X ...", for the other questions "X...".
      if (!setBtnLoading(button, true, `${okButtonText}${question === 'member.remove' ? ' ' : ''}...`))
        return;
      // The request is created only now, after confirmation. Loading ends on success and failure
      // alike, but only success hides the dialog, so the user can try again.
      keepOpenWhile(request(), dialog)
        .always(() => setBtnLoading(button, false))
        .done(dialog.hide);
    },
    () => {
      onCancel?.();
      dialog.hide();
    },
  );
}

/**
 * Offers nothing but an OK button and takes no callback, so no request can follow from it.
 */
export function showLastAdminAlert() {
  new Dialog({
    type: 'alert',
    headline: we.i18n.get('widget.chat.group-settings.leave.headline'),
    content: we.i18n.get('widget.chat.group-settings.leave.descr.last-admin'),
    okButtonText: we.i18n.get('widget.chat.group-settings.leave.ok.last-admin'),
    okButtonClass: 'neutral',
  });
}
