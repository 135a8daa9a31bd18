/** A row of icon buttons below the editor's toolbar. */
import type { ReactNode } from 'react';
import { css, styled } from 'styled-components';
import { IconBox } from './IconBox';

export interface EditorBarButton {
  label?: string;
  ariaLabel: string;
  icon: ReactNode;
  onClick: () => void;
}

interface EditorBarButtonsProps {
  buttons: EditorBarButton[];
  showSeparators?: boolean;
  className?: string;
}

export const EditorBarButtons = ({ buttons, showSeparators, className }: EditorBarButtonsProps) => (
  <Row className={className}>
    {buttons.map(({ label, ariaLabel, icon, onClick }) => (
      <Entry
        key={ariaLabel}
        type="button"
        title={label ? undefined : ariaLabel}
        aria-label={ariaLabel}
        $hasSeparators={showSeparators}
        onClick={() => onClick()}
      >
        <IconBox aria-hidden>{icon}</IconBox>
        {label && <span aria-hidden>{label}</span>}
      </Entry>
    ))}
  </Row>
);

const Row = styled.div`
  display: flex;
  flex: 1;
  gap: 15px;
  height: 60px;
`;

const separators = css`
  border-radius: 0;

  &:not(:first-child) {
    border-left: 1px solid var(--border);
  }

  &:last-child {
    border-right: 1px solid var(--border);
  }
`;

const Entry = styled.button<{ $hasSeparators?: boolean }>`
  --accent: var(--text-secondary);

  display: flex;
  flex-direction: column;
  align-items: center;
  justify-content: center;
  min-width: 60px;
  max-width: 100px;
  border-radius: var(--radius-field);
  font: var(--font-meta);
  cursor: pointer;
  ${({ $hasSeparators }) => $hasSeparators && separators}

  * {
    cursor: inherit;
  }

  &:hover {
    --accent: var(--branch-mark);

    background: var(--hover);
    color: var(--branch-dark);
  }
`;
