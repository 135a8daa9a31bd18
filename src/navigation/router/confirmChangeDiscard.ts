/** Asks whether to discard unsaved changes. */
import { zura } from '~/foundation/app/zura';
import type { Dialog } from '~/ui/widgets/dialog/Dialog';

const DELAY = 50;

/** The open question. A later one, for example from a tapped push notification, replaces it. */
let question: Dialog | undefined;

const later = (action: unknown) => () => {
  question = undefined;
  if (typeof action === 'function') setTimeout(() => action(), DELAY);
};

export function confirmChangeDiscard(onOk?: unknown, onCancel?: unknown) {
  const open = ({ Dialog }: typeof import('~/ui/widgets/dialog/Dialog')) => {
    question?.cancel();
    question = new Dialog(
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
  };
  // If the dialog cannot be loaded, the changes are kept.
  zura
    .loadJS(import('~/ui/widgets/dialog/Dialog'))
    .done(([dialog]) => setTimeout(open, DELAY, dialog))
    .fail(later(onCancel));
}

/** Call it when the changes were saved while the question was open: confirms it. Returns false if there is none. */
export function answerOpenQuestion(): boolean {
  if (!question) return false;
  question._positive();
  return true;
}
