/** Asks whether unsaved changes may go. */
import { zura } from '~/foundation/app/zura';

const DELAY = 50;
const later = (action: unknown) => () => {
  if (typeof action === 'function') setTimeout(() => action(), DELAY);
};

export function confirmChangeDiscard(onOk?: unknown, onCancel?: unknown) {
  const text = (key: string) => we.i18n.get(`dialog.discard.${key}`);
  const open = ({ Dialog }: typeof import('~/ui/widgets/dialog/Dialog')) =>
    new Dialog(
      {
        type: 'confirm',
        cssClass: 'wide',
        headline: text('headline'),
        content: text('content'),
        okButtonText: text('ok'),
        okButtonClass: 'negative',
        cancelButtonText: text('cancel'),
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
