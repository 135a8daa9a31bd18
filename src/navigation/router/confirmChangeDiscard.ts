/** Asks whether unsaved changes may go. */
import { zura } from '~/foundation/app/zura';
import type { Dialog } from '~/ui/widgets/dialog/Dialog';

const DELAY = 50;

/** A later question, such as that of a tapped push, takes the place of an open one. */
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
  // Without the dialog nobody can be asked, and nothing is lost.
  zura
    .loadJS(import('~/ui/widgets/dialog/Dialog'))
    .done(([dialog]) => setTimeout(open, DELAY, dialog))
    .fail(later(onCancel));
}

/** For changes that were saved while the question stood open: goes on as if they may go. False without a question. */
export function answerOpenQuestion(): boolean {
  if (!question) return false;
  question._positive();
  return true;
}
