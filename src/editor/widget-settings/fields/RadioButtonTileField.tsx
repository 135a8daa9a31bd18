/** A radio button as a large tile with icon, title and text. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import { CheckmarkIcon } from '~/ui/icons/InlineIcons/editing';
import { useRadioField } from './ConfigRadioField';
import { SelectionInput } from './SelectionInput';

/**
 * Draws one choice of a radio group as a tile. useRadioField ties it to a form field by name and
 * value, and the result is spread onto SelectionInput, whose invisible input covers the whole
 * tile. The checked state shows twice: as a checkmark rendered from radio.checked and as a thicker
 * border that CSS derives from the input.
 */
interface RadioButtonTileFieldProps {
  name: string;
  value: string;
  icon?: ReactNode;
  title: string;
  text?: string;
  children?: ReactNode;
}

export function RadioButtonTileField({
  name,
  value,
  icon,
  title,
  text,
  children,
}: RadioButtonTileFieldProps) {
  const radio = useRadioField(name, value);
  return (
    <RadioButtonTile {...radio}>
      {radio.checked && <Check aria-hidden />}
      {icon}
      <Title>{title}</Title>
      {text && <Text>{text}</Text>}
      {children}
    </RadioButtonTile>
  );
}

/**
 * :has(> :checked) needs the input to be a direct child of the label, as SelectionInput renders
 * it. The border is an inset shadow, so its change from 1px to 2px does not move the content.
 */
const RadioButtonTile = styled(SelectionInput)`
  flex: 1;
  flex-direction: column;
  align-self: stretch;
  justify-content: center;
  gap: 6px;
  min-width: 0;
  padding: 20px 12px;
  box-shadow: inset 0 0 0 1px var(--border);
  text-align: center;

  &:has(> :checked) {
    box-shadow: inset 0 0 0 2px var(--branch-mark);
  }
`;

/**
 * Placed relative to the label, which SelectionInput gives position: relative.
 */
const Check = styled(CheckmarkIcon)`
  position: absolute;
  top: 16px;
  right: 16px;
  color: var(--branch-mark);
`;

const Title = styled.span`
  font-weight: 600;
`;

const Text = styled.span`
  color: var(--text-secondary);
  font: var(--font-meta);
`;
