/** Asks whether unsaved changes may go. */
import { zura } from '~/foundation/app/zura';

const DELAY = 50;
const later = (action: unknown) => () => {
  if (typeof action === 'function') setTimeout(() => action(), DELAY);
};

export function confirmChangeDiscard(onOk?: unknown, onCancel?: unknown) {
  const open = ({ Dialog }: typeof import('~/ui/widgets/dialog/Dialog')) =>
    new Dialog(
      {
        type: 'confirm',
        cssClass: 'wide',
        headline: we.i18n.get('dialog.discard.headline'),
        content: we.i18n.get('dialog.discard.content'),
        okButtonText: we.i18n.get('dialog.discard.ok'),
        okButtonClass: 'negative',
        cancelButtonText: we.i18n.get('dialog.discard.cancel'),
      },
      later(onOk),
      later(onCancel),
    );
  // Without the dialog nobody can be asked, and nothing is lost.
  zura
    .loadJS(import('~/ui/widgets/dialog/Dialog'))
    .done(([dialog]) => setTimeout(open, DELAY, dialog))
    .fail(later(onCancel));
}
