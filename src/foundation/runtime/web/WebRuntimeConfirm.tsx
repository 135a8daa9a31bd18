/** A question with two answers, rendered by the app. */
import { useId } from 'react';
import styled from 'styled-components';
import { Layer, useDialogProps } from './Layer';

interface WebRuntimeConfirmProps {
  title: string;
  description: string;
  confirmButtonTitle: string;
  cancelButtonTitle: string;
  isShown: boolean;
  onSubmit: () => void;
  /** Called when it is dismissed or cancelled. */
  onClose: () => void;
}

/**
 * Question is a separate component so that its hooks run only while the dialog is shown. With
 * isShown false nothing is rendered, not even the Layer.
 */
export function WebRuntimeConfirm({ isShown, ...props }: WebRuntimeConfirmProps) {
  return (
    isShown && (
      <Layer>
        <Question {...props} />
      </Layer>
    )
  );
}

/**
 * Neither button closes the dialog itself. Each only calls its callback, and the owner must then
 * clear isShown or unmount, as showConfirm does. A click on the backdrop counts as a cancel.
 */
function Question(props: Omit<WebRuntimeConfirmProps, 'isShown'>) {
  const { title, description, confirmButtonTitle, cancelButtonTitle, onSubmit, onClose } = props;
  const descriptionId = useId();
  return (
    <>
      <Backdrop onClick={onClose} />
      <Box {...useDialogProps(title, onClose)} aria-describedby={descriptionId}>
        <Title>{title}</Title>
        <p id={descriptionId}>{description}</p>
        <Buttons>
          <button type="button" className="neutral light" onClick={onClose}>
            {cancelButtonTitle}
          </button>
          <button type="button" className="default" onClick={onSubmit}>
            {confirmButtonTitle}
          </button>
        </Buttons>
      </Box>
    </>
  );
}

/**
 * A sibling of Box rather than its parent, so clicks inside the box do not bubble to the
 * backdrop's onClose. It must come before Box, which then paints on top without a z-index.
 */
const Backdrop = styled.div`
  position: absolute;
  inset: 0;
  background: var(--overlay);
  pointer-events: auto;
`;

/**
 * Keeps 20px free on either side: a layer 320px wide gives a box of 280px, one of 1000px gives
 * 400px.
 */
const Box = styled.div`
  position: absolute;
  top: 50%;
  left: 50%;
  width: min(400px, 100% - 40px);
  max-height: calc(100% - 40px);
  overflow-y: auto;
  padding: 20px;
  border-radius: var(--radius-card);
  background: var(--card);
  pointer-events: auto;
  transform: translate(-50%, -50%);

  &:focus {
    outline: none;
    box-shadow: none;
  }
`;

const Title = styled.h2`
  margin-bottom: 8px;
  font: var(--font-card-title);
`;

const Buttons = styled.div`
  display: flex;
  flex-wrap: wrap;
  justify-content: flex-end;
  gap: 8px;
  margin-top: 20px;
`;
