/** The dialog in which an editor selects a language to add. It stays open until the language has been added. */
import { createRef } from 'react';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import {
  AddLanguageDialogContent,
  type AddLanguageHandle,
  type AddLanguageProps,
} from './AddLanguageDialogContent';

/**
 * Connects an imperative dialog to the React form inside it. `show` renders the form into a
 * detached div, which becomes the dialog's content, and the ref gives the buttons access to the
 * form's handle. OK runs `submit`, which waits for the form and hides the dialog only if the
 * language was added. Hiding aborts the signal and unmounts the form; an aborted signal cannot be
 * reset, so one object serves one opening.
 */
export class AddLanguageDialog {
  private readonly container = document.createElement('div');
  private readonly content = createRef<AddLanguageHandle>();
  /** Aborted when the dialog closes, so that a translation which arrives later adds nothing. */
  private readonly aborter = new AbortController();
  private dialog?: Dialog;

  constructor(private readonly props: AddLanguageProps) {}

  show() {
    mount(
      this.container,
      <AppProviders>
        <AddLanguageDialogContent {...this.props} ref={this.content} />
      </AppProviders>,
    );
    this.dialog = new Dialog(
      {
        type: 'confirm',
        cssClass: 'add-language-dialog',
        headline: we.i18n.get('TranslationSwitcher.add.headline'),
        content: this.container,
        okButtonText: we.i18n.get('TranslationSwitcher.add.okay'),
        cancelButtonText: we.i18n.get('TranslationSwitcher.add.cancel'),
        autoHide: false,
        noAnimations: true,
        onHide: () => {
          this.aborter.abort();
          unmount(this.container);
        },
      },
      () => this.submit(),
      () => this.close(),
    );
    // With no language left to add, the form shows just a message, so OK is disabled.
    this.setIsSubmittable(this.props.availableLanguages.length > 0);
  }

  setIsSubmittable(isSubmittable: boolean) {
    this.okButton?.toggleAttribute('disabled', !isSubmittable);
  }

  private get okButton() {
    return this.dialog?.widget.querySelector<HTMLElement>('.ok-button');
  }

  private async submit() {
    const { okButton } = this;
    const { signal } = this.aborter;
    setBtnLoading(okButton, true, okButton?.textContent, true);
    // A missing handle counts as added, so the dialog closes instead of getting stuck.
    const isAdded = (await this.content.current?.submit(signal)) ?? true;
    // The dialog was hidden during the wait, so its button and the focus are left alone.
    if (signal.aborted) return;
    setBtnLoading(okButton, false);
    if (isAdded) this.dialog?.hide();
    else okButton?.focus();
  }

  private async close() {
    // Only an explicit false keeps the dialog open; a missing handle gives undefined, which closes
    // it.
    if ((await this.content.current?.close()) !== false) this.dialog?.hide();
  }
}
