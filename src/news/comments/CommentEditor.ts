/**
 * The rich-text field for comments, with mentions: an editor form with a single field. While the editor's code is
 * loading, this class stores the text, focus and read-only state.
 */
import type { Form } from '~/editor/form/Form';
import type { RichTextField } from '~/editor/richtext/RichTextField';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import type { CommentInputProps } from './CommentInput';

/** Comments are not localised, but the form requires a locale. */
const LOCALE = 'en_US';

export const getPseudoLocalizedContent = (text?: string) => ({ [LOCALE]: { content: text ?? '' } });

export class CommentEditor {
  private form?: Form;
  private isDisposed = false;
  private isReadonly = false;
  private wantsFocus: boolean;

  constructor(
    private readonly parent: HTMLElement,
    private readonly props: CommentInputProps,
    private startText: string,
  ) {
    this.wantsFocus = !!props.autoFocus;
    void this.load();
  }

  /** HTML; empty if there is only white space. */
  get value(): string {
    const html = this.form ? String(this.form.getContents()[LOCALE]?.content ?? '') : this.startText;
    return toPlainText(html) ? html : '';
  }

  set value(text: string) {
    this.startText = text;
    this.form?.refreshContents(getPseudoLocalizedContent(text));
  }

  focus() {
    this.wantsFocus = !this.field?._initDone;
    if (!this.wantsFocus) this.field?.focus();
  }

  readonly(isOn: boolean) {
    this.isReadonly = isOn;
    this.field?.setReadonly(isOn);
  }

  dispose() {
    this.isDisposed = true;
    this.form?.dispose();
    this.parent.replaceChildren();
  }

  private get field() {
    return this.form?.getField('content') as RichTextField | undefined;
  }

  private async load() {
    const module = await import('~/editor/form/Form').catch(reportLoadFailure);
    if (this.isDisposed) return;
    if (!module) return this.offerRetry();
    const { props } = this;
    this.form = new module.Form({
      contentType: 'comment',
      contents: getPseudoLocalizedContent(this.startText),
      parent: this.parent,
      disableMultiLang: true,
      minRichTextHeight: props.defaultHeight,
      // The editor's own autofocus is late, and does not work on phones.
      autoFocusRichText: false,
      richTextPlaceholder: props.placeholder,
      onRichTextFocus: props.onFocus,
      accessor: props.accessorLink,
      onBlockStateChange: isBlocked => !isBlocked && this.wantsFocus && this.focus(),
    });
    this.readonly(this.isReadonly);
  }

  private offerRetry() {
    const button = createTextEl('button', 'light neutral', we.i18n.get('error.page.button'), {
      type: 'button',
    });
    button.addEventListener('click', () => {
      button.remove();
      void this.load();
    });
    this.parent.append(button);
  }
}
