/** Shows a legal document in a dialog above the sign-in page, so that typed input is not lost. */
import { domUtil } from '~/foundation/app/domUtil';
import uiUtil from '~/ui/util/ui';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { closeOnBack } from './closeOnBack';
import { getDocumentTexts, getDocumentTitle, getLegalDocument } from './documents';
import './legal.css';

interface DialogTexts {
  title: string;
  content: string;
}

export class LegalDocumentDialog {
  readonly dialog: Dialog;

  constructor({ title, content }: DialogTexts) {
    const element = domUtil.createEl('div', 'legal-content');
    // The title is inserted as plain text, while the content is sanitized and inserted as HTML.
    domUtil.createEl('h3', null, null, null, element).textContent = title;
    // The `tabindex` makes the text focusable, so that it can be scrolled with the keyboard.
    const text = domUtil.createEl(
      'div',
      'scrollable innerScroll',
      uiUtil.sanitize(content),
      { tabindex: 0 },
      element,
    );
    // `onHide` refers to `this.dialog` inside a callback, because the field is not yet assigned
    // while these options are built.
    this.dialog = new Dialog({
      type: 'alert',
      content: element,
      ariaLabel: title,
      okButtonText: we.i18n.get('legal.confirmation.back'),
      cssClass: 'legal-document',
      nativeUI: false,
      submitByButton: true,
      fullCoverWithLogo: !we.authMgr.isAdminPanel(),
      onHide: closeOnBack(() => this.dialog.hide()),
    });
    // Returns the text to its beginning 150ms after the dialog is created.
    setTimeout(() => {
      text.scrollTop = 0;
    }, 150);
  }
}

/**
 * An unknown id opens nothing. A document without texts still opens, with empty content.
 */
export function openLegalDocumentAsDialog({ id }: { id: string }) {
  const document = getLegalDocument({ id });
  if (!document) return;
  const texts = getDocumentTexts(document);
  new LegalDocumentDialog({ title: getDocumentTitle(texts), content: texts?.content ?? '' });
}
