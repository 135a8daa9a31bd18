/** The text field of all comment forms, which read and set its text through a ref. */
import { Component, createRef } from 'react';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import { CommentEditor, getPseudoLocalizedContent } from './CommentEditor';
import { CommentTextarea } from './CommentTextarea';

export interface CommentInputProps {
  id?: string;
  defaultValue?: string;
  placeholder?: string;
  /** In pixels. */
  defaultHeight?: number;
  autoFocus?: boolean;
  onFocus?: () => void;
  /** Link to the people who can be mentioned. */
  accessorLink?: HypermediaLink | null;
  isReply?: boolean;
  'aria-label'?: string;
  'data-snap-ignore-onfocus'?: boolean;
}

export class CommentInput extends Component<CommentInputProps> {
  static readonly getPseudoLocalizedContent = getPseudoLocalizedContent;

  /** Whether comments are written in the rich-text editor, which supports mentions. */
  static get useTiny() {
    return FlagMgr.has(FeatureFlag.MENTIONS_POC);
  }

  readonly elementRef = createRef<HTMLTextAreaElement>();
  private readonly containerRef = createRef<HTMLDivElement>();
  private editor?: CommentEditor;
  private parentForm?: HTMLFormElement | null;

  override componentDidMount() {
    this.setEditor(this.props.defaultValue ?? '');
    if (this.props.autoFocus) this.focus();
  }

  override componentDidUpdate({ placeholder }: CommentInputProps) {
    // The editor reads its placeholder only when it is created, so a new one is created with the same text.
    if (this.editor && placeholder !== this.props.placeholder) {
      const hadFocus = this.containerRef.current?.contains(document.activeElement);
      this.setEditor(this.editor.value);
      if (hadFocus) this.focus();
    }
    if (this.props.autoFocus) this.focus();
  }

  override componentWillUnmount() {
    this.disposeEditor();
  }

  /** The text as typed, or HTML from the rich-text editor. */
  get value(): string {
    return (this.editor ?? this.elementRef.current)?.value ?? '';
  }

  set value(text: string) {
    const field = this.editor ?? this.elementRef.current;
    if (field) field.value = text;
  }

  focus() {
    const field = this.elementRef.current;
    // Browsers place the caret before the initial text.
    if (field?.selectionEnd === 0 && field !== document.activeElement)
      field.setSelectionRange(field.value.length, field.value.length);
    (this.editor ?? field)?.focus();
  }

  readonly(on: boolean) {
    this.editor?.readonly(on);
    if (on) this.elementRef.current?.setAttribute('readonly', 'true');
    else this.elementRef.current?.removeAttribute('readonly');
  }

  override render() {
    const { accessorLink: _link, isReply: _isReply, autoFocus: _autoFocus, ...props } = this.props;
    if (!CommentInput.useTiny) return <CommentTextarea {...props} ref={this.elementRef} />;
    return (
      <div className="comment-editor" style={{ minHeight: props.defaultHeight }} ref={this.containerRef} />
    );
  }

  private setEditor(text: string) {
    const container = this.containerRef.current;
    if (!container) return;
    this.disposeEditor();
    this.editor = new CommentEditor(container, this.props, text);
    this.parentForm = container.closest('form');
    this.parentForm?.addEventListener('reset', this.clear);
  }

  private disposeEditor() {
    this.parentForm?.removeEventListener('reset', this.clear);
    this.editor?.dispose();
    this.editor = undefined;
  }

  private readonly clear = () => {
    this.value = '';
  };
}
