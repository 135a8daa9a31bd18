/** The text field of every form for comments. The forms read and set its text through an instance. */
import { Component, createRef } from 'react';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import { CommentTextarea } from './CommentTextarea';

export interface CommentInputProps {
  id?: string;
  defaultValue?: string;
  placeholder?: string;
  /** In pixels. */
  defaultHeight?: number;
  autoFocus?: boolean;
  onFocus?: () => void;
  /** Finds the people who can be mentioned. */
  accessorLink?: HypermediaLink | null;
  isReply?: boolean;
  'aria-label'?: string;
  'data-snap-ignore-onfocus'?: boolean;
}

export class CommentInput extends Component<CommentInputProps> {
  readonly elementRef = createRef<HTMLTextAreaElement>();

  override componentDidMount() {
    if (this.props.autoFocus) this.focus();
  }

  override componentDidUpdate() {
    if (this.props.autoFocus) this.focus();
  }

  /** As typed. */
  get value(): string {
    return this.elementRef.current?.value ?? '';
  }

  set value(text: string) {
    if (this.elementRef.current) this.elementRef.current.value = text;
  }

  focus() {
    this.elementRef.current?.focus();
  }

  readonly(on: boolean) {
    if (on) this.elementRef.current?.setAttribute('readonly', 'true');
    else this.elementRef.current?.removeAttribute('readonly');
  }

  override render() {
    const { accessorLink: _link, isReply: _isReply, autoFocus: _autoFocus, ...props } = this.props;
    return <CommentTextarea {...props} ref={this.elementRef} />;
  }
}
