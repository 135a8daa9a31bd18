/**
 * The comment field with mentions: an editor form with one rich-text field. The editor's code loads late, so this
 * holds the text, the focus and the read-only state until it is there.
 */
import type { Form } from '~/editor/form/Form';
import type { RichTextField } from '~/editor/richtext/RichTextField';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { createTextEl } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';
import type { CommentInputProps } from './CommentInput';

/** A comment has no language, but the form works by locale. */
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

  /** HTML; empty when it holds nothing but blanks. */
  get value(): string {
    const html = this.form ? String(this.form.getContents()[LOCALE]?.content ?? '') : this.startText;
    return parseInert(html).textContent.trim() ? html : '';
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
      // The field would focus late, and never on a phone.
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
