/** The plain-text field for comments. */
import { type ComponentPropsWithRef, type RefObject, useRef } from 'react';
import styled from 'styled-components';
import { useAutoHeight } from './useAutoHeight';

interface CommentTextareaProps extends Omit<ComponentPropsWithRef<'textarea'>, 'ref'> {
  /**
   * Narrowed to ref objects, since the height hook needs one to reach the element; callback refs
   * are not accepted.
   */
  ref?: RefObject<HTMLTextAreaElement | null>;
  /** Initial height in pixels; the field grows with its text. */
  defaultHeight?: number;
  maxHeight?: number;
}

export function CommentTextarea({ ref, defaultHeight, maxHeight, ...props }: CommentTextareaProps) {
  const ownRef = useRef<HTMLTextAreaElement>(null);
  // The caller and the height hook have to share one element, so the own ref serves only if none
  // was passed.
  const field = ref ?? ownRef;
  const { style, onInput } = useAutoHeight(field, defaultHeight, maxHeight);
  // `style` and `onInput` follow the spread props and therefore replace those of a caller. Moving
  // them before the spread would let a caller switch off the automatic height.
  return (
    <TextAreaWrapper>
      <NoResizeTextarea {...props} ref={field} style={style} onInput={onInput} />
    </TextAreaWrapper>
  );
}

const TextAreaWrapper = styled.div`
  position: relative;
`;

const Textarea = styled.textarea`
  display: block;
  width: 100%;
  padding: 8px 12px;
  border: 1px solid var(--border);
  border-radius: var(--radius-field);
  background: var(--card);
  line-height: 22px;

  &:focus {
    border-color: var(--branch-mark);
    outline: none;
    box-shadow: 0 0 0 3px var(--branch-tint);
  }

  &:read-only {
    color: var(--text-tertiary);
  }
`;

const NoResizeTextarea = styled(Textarea)`
  resize: none;
`;
