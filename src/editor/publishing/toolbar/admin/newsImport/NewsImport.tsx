/** A dialog that imports title, teaser and text of a web page into a post. It opens when constructed. */
import type { PageEmbed } from '~/foundation/server/records';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { sanitize } from '~/ui/util/ui/html';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import type { EmbedSource } from '../../PostSettings';
import type { ImportedContents } from '../../ToolbarHost';
import { NewsImportForm } from './NewsImportForm';

interface NewsImportResult {
  contents: ImportedContents;
  source: EmbedSource;
}

export class NewsImport {
  dialog?: Dialog;
  readonly reactWrapper = document.createElement('div');
  /**
   * The page last reported by the form. While it is null, neither the submit handler nor
   * `exportPostData` does anything.
   */
  embedData: PageEmbed | null = null;

  constructor(readonly onDoneCallback: (result: NewsImportResult) => void) {
    this.show();
  }

  show() {
    const dialog = new Dialog(
      {
        type: 'confirm',
        cssClass: 'news-import',
        headline: we.i18n.get('NewsImport.dialog.title'),
        content: this.reactWrapper,
        cancelButtonText: we.i18n.get('cancel'),
        okButtonText: we.i18n.get('NewsImport.dialog.submit'),
        okButtonClass: 'positive',
        autoHide: false,
      },
      () => {
        // Returning before `onClose` keeps the form mounted, so the user can still enter a URL.
        if (!this.embedData) return;
        this.exportPostData();
        this.onClose();
      },
      () => this.onClose(),
    );
    this.dialog = dialog;
    // The button is looked up at each call, and a missing button is simply ignored.
    const enableSubmit = (isEnabled: boolean) =>
      dialog.widget.querySelector('.ok-button')?.toggleAttribute('disabled', !isEnabled);
    // There is no page to import yet. The form enables the button once it has one to preview.
    enableSubmit(false);
    mount(
      this.reactWrapper,
      <AppProviders>
        <NewsImportForm
          onUpdate={embed => {
            this.embedData = embed;
          }}
          recalcPosition={dialog.recalcPos}
          enableSubmit={enableSubmit}
        />
      </AppProviders>,
    );
    // This has to follow `mount`, which puts the input into the wrapper. Touch devices are left
    // out.
    if (!we.touch) this.reactWrapper.querySelector('input')?.focus();
  }

  /**
   * Both dialog buttons end here. Unmounting also runs the form's effect cleanup, which cancels a
   * waiting lookup and makes a running one stale.
   */
  onClose() {
    safeUnmount(this.reactWrapper);
    this.dialog?.hide();
  }

  exportPostData() {
    if (!this.embedData) return;
    const { url, title, teaser, providerName } = this.embedData;
    // Title and teaser are plain text; only the content is markup.
    const content = sanitize(this.embedData.content, 'basic');
    // Empty parts are left out instead of being passed as empty strings: a page with the title "A"
    // and no teaser or content yields just `{ title: 'A' }`. The source's name falls back from the
    // title to the provider and then to the URL.
    this.onDoneCallback({
      contents: { ...(title && { title }), ...(teaser && { teaser }), ...(content && { content }) },
      source: { name: title || providerName || url, externalLink: url },
    });
  }
}
