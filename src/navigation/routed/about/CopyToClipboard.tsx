/** An icon that copies a text. It is used inside buttons, so it is not a button itself. */
import type { MouseEvent } from 'react';
import { styled } from 'styled-components';
import { writeToClipboard } from '~/ui/util/writeToClipboard';

/**
 * Writes the text to the clipboard on a click and reports the outcome through the optional
 * callbacks.
 */
interface CopyToClipboardProps {
  text: string;
  onSuccess?: () => void;
  onError?: () => void;
}

export function CopyToClipboard({ text, onSuccess, onError }: CopyToClipboardProps) {
  const onClick = (event: MouseEvent) => {
    // Otherwise the click would also reach the surrounding button, where the version row would
    // count it as a tap.
    event.stopPropagation();
    // The failure callback gets no reason, and it does not run for an exception thrown by
    // onSuccess.
    writeToClipboard(text).then(onSuccess, () => onError?.());
  };
  return (
    <CopyToClipboardWrapper
      className="clickable"
      data-testid="copyButton"
      data-clipboard-text={text}
      onClick={onClick}
    >
      <CopyIcon />
    </CopyToClipboardWrapper>
  );
}

const CopyIcon = () => (
  <svg width="16" height="16" viewBox="0 0 16 16" fill="none" stroke="currentColor" aria-hidden>
    <rect x="5.5" y="5.5" width="9" height="9" rx="1.5" />
    <path d="M10.5 5.5V3A1.5 1.5 0 0 0 9 1.5H3A1.5 1.5 0 0 0 1.5 3v6A1.5 1.5 0 0 0 3 10.5h2.5" />
  </svg>
);

/**
 * The 32px box gives the 16px icon a larger target, and it does not shrink beside a long text.
 */
const CopyToClipboardWrapper = styled.span`
  display: inline-flex;
  flex: none;
  align-items: center;
  justify-content: center;
  width: 32px;
  height: 32px;
`;
