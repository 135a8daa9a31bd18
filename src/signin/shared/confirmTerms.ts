/** Asks users to accept the branch's terms before they sign in or sign up. */
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import type { TermsConfirmation } from '../legal/legalConfirmation';

/** `onAccept` receives a function that closes the confirmation, and the click event. */
export function confirmTerms(
  { content, accept, cancel }: TermsConfirmation,
  onAccept: (close: () => void, event?: Event) => unknown,
) {
  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      ariaLabel: we.i18n.get('legal.confirmation.title'),
      content,
      okButtonText: we.i18n.getMarkup(accept),
      cancelButtonText: we.i18n.getMarkup(cancel),
      nativeUI: false,
      autoHide: false,
      cssClass: 'terms-confirmation',
    },
    event => onAccept(dialog.hide, event),
    () => dialog.hide(),
  );
}
