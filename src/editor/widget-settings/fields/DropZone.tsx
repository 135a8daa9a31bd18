/** A drop zone for files. Use `b` for its message and `small` for a hint. */
import { styled } from 'styled-components';

export const DropZone = styled.div<{ $isActive: boolean }>`
  display: grid;
  place-content: center;
  height: 125px;
  padding: 0 16px;
  border: 2px dashed var(${({ $isActive }) => ($isActive ? '--branch-mark' : '--border')});
  border-radius: var(--radius-field);
  background: var(${({ $isActive }) => ($isActive ? '--branch-tint' : '--card')});
  text-align: center;
  cursor: pointer;

  &:hover {
    border-color: var(--branch-mark);
  }

  b {
    font: 600 17px / 24px var(--font);
  }

  small {
    color: var(--text-secondary);
    font: var(--font-meta);
  }
`;
