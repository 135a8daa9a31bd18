/** Asks for confirmation before a save notifies the readers of a channel. */
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import type { PushSetting } from './toolbar/PostSettings';

export function confirmNotification(push: Exclude<PushSetting, ''>, onConfirm: () => void) {
  // The combined value `push, email` becomes `both`, while a single channel is used as it is. So
  // `push` reads the text `editor.notification.confirm.push`, and `push, email` reads
  // `editor.notification.confirm.both`. Each result needs a translation.
  const kind = push === 'push, email' ? 'both' : push;
  new Dialog(
    {
      type: 'confirm',
      cssClass: we.minimalUI ? 'bottom-dialog' : undefined,
      headline: we.i18n.get('editor.notification.title'),
      content: we.i18n.get(`editor.notification.confirm.${kind}`),
      cancelButtonText: we.i18n.get('editor.notification.cancel'),
      okButtonText: we.i18n.get('editor.notification.confirm.send'),
    },
    onConfirm,
  );
}
