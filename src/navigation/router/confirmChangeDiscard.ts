/** Asks whether unsaved changes may go. */

const DELAY = 50;
const later = (action: unknown) => () => {
  if (typeof action === 'function') setTimeout(() => action(), DELAY);
};

export async function confirmChangeDiscard(onOk?: unknown, onCancel?: unknown) {
  const { Dialog } = await import('../../ui/widgets/dialog/Dialog');
  const text = (key: string) => we.i18n.get(`dialog.discard.${key}`);
  const open = () =>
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
  setTimeout(open, DELAY);
}
