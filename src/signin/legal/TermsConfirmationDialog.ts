/** Asks users to accept the branch's legal terms. Loaded on first use. */

import { authMgr } from '~/foundation/server/session/authMgr';
import type { TextKey } from '~/foundation/state/i18n/TextKey';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import './TermsConfirmationDialog.css';

interface TermsConfirmationOptions {
  /** Declining signs the user out. */
  needsLogout?: boolean;
  /** Receives the function that closes the dialog. */
  onAccept: (close: () => void) => void;
  onDeny: () => void;
  /** The text with its links, and the text key of the accept button. */
  termsConfirmation: { content: HTMLElement; accept: TextKey };
}

export class TermsConfirmationDialog {
  readonly dialog: Dialog;

  constructor({ needsLogout, onAccept, onDeny, termsConfirmation }: TermsConfirmationOptions) {
    this.dialog = new Dialog(
      {
        type: 'confirm',
        ariaLabel: we.i18n.get('legal.confirmation.title'),
        content: termsConfirmation.content,
        okButtonText: we.i18n.getMarkup(termsConfirmation.accept),
        cancelButtonText: we.i18n.get(
          needsLogout ? 'legal.confirmation.logout' : 'legal.confirmation.cancel',
        ),
        cssClass: 'terms-confirmation clean',
        nativeUI: false,
        submitByButton: true,
        autoHide: false,
        keepOnNavigation: true,
        fullCoverWithLogo: !authMgr.isAdminPanel(),
      },
      () => onAccept(this.dialog.hide),
      // Only the button declines: Escape, Back and the app itself close a dialog without a click.
      click => {
        if (!click) return;
        onDeny();
        this.dialog.hide();
      },
    );
    this.dialog._inner.classList.add('clean');
    setTimeout(() => {
      this.dialog.widget.querySelector('.scrollable')?.scrollTo(0, 0);
    }, 250);
  }
}
