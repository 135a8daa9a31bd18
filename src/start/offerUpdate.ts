/** In the phone shell: tells once about each new version of the app, and offers to download it. */
import { whenTypingPauses } from '~/foundation/runtime/userActivity';
import { openUpdate } from '~/ui/util/ui/openUpdate';
import { Dialog } from '~/ui/widgets/dialog/Dialog';

export async function offerUpdate() {
  await whenTypingPauses();
  const { authMgr } = we;
  const link = authMgr.getCustomDownloadLink();
  const version = authMgr.getUpdateVersion();
  if (!link || !version || authMgr.hasSeenUpdateNotification(version)) return;

  const dialog = new Dialog(
    {
      type: 'confirm',
      headline: we.i18n.get('update.recommended.title'),
      content: we.i18n.getMarkup('update.recommended.content', [we.i18n.get('app.title')]),
      okButtonText: we.i18n.get('update.recommended.install'),
      okButtonLink: link,
      cancelButtonText: we.i18n.get('update.recommended.cancel'),
      cssClass: 'update-notification',
      autoHide: false,
      // The user may already have asked for another page, which is only just arriving.
      keepOnNavigation: true,
      isUnasked: true,
    },
    openUpdate,
    () => dialog.hide(),
  );
  authMgr.markUpdateNotificationSeen(version);
}
