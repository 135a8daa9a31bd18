/** A question with two answers, drawn by the app itself. */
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
  /** Dismissed or cancelled. */
  onClose: () => void;
}

export function WebRuntimeConfirm({ isShown, ...props }: WebRuntimeConfirmProps) {
  return (
    isShown && (
      <Layer>
        <Question {...props} />
      </Layer>
    )
  );
}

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
          <Button type="button" onClick={onClose}>
            {cancelButtonTitle}
          </Button>
          <Button type="button" $isMain onClick={onSubmit}>
            {confirmButtonTitle}
          </Button>
        </Buttons>
      </Box>
    </>
  );
}

const Backdrop = styled.div`
  position: absolute;
  inset: 0;
  background: rgb(22 32 44 / 45%);
  pointer-events: auto;
`;

const Box = styled.div`
  position: absolute;
  top: 50%;
  left: 50%;
  box-sizing: border-box;
  width: min(400px, 100% - 40px);
  max-height: calc(100% - 40px);
  overflow-y: auto;
  padding: 20px;
  border-radius: 12px;
  background: white;
  outline: none;
  pointer-events: auto;
  transform: translate(-50%, -50%);
`;

const Title = styled.h2`
  margin: 0 0 8px;
  font-size: 17px;
  line-height: 24px;
  font-weight: 650;
`;

const Buttons = styled.div`
  display: flex;
  flex-wrap: wrap;
  justify-content: flex-end;
  gap: 8px;
  margin-top: 20px;
`;

const Button = styled.button<{ $isMain?: boolean }>`
  min-height: 40px;
  padding: 0 16px;
  border: 0;
  border-radius: 8px;
  background: ${({ $isMain, theme }) => ($isMain ? (theme.bgColor ?? '#16202c') : '#eceff4')};
  color: ${({ $isMain, theme }) => ($isMain ? (theme.textColor ?? 'white') : 'inherit')};
  font: inherit;
  font-weight: 500;
  cursor: pointer;
`;
