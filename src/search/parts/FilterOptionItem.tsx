/** A value of a filter with its checkbox, in the search filters and in the people directory. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { ThemeColors } from '~/ui/theme/palette';
import { toPlainText } from '~/ui/util/text/plainText';

/** Longer titles get a tooltip, as they are probably cut off. */
const MAX_VISIBLE_LENGTH = 42;

interface FilterOptionItemProps {
  /** The stored title. */
  title: string;
  checked: boolean;
  onChange: () => void;
}

export function FilterOptionItem({ title, checked, onChange }: FilterOptionItemProps) {
  const text = toPlainText(title);
  return (
    <li>
      <ListItem type="button" role="checkbox" aria-checked={checked} onClick={onChange}>
        <MultiSelectionIndicator isSelected={checked}>
          <Check char={IconChar.checkmark} />
        </MultiSelectionIndicator>
        <Label title={text.length > MAX_VISIBLE_LENGTH ? text : undefined}>{text}</Label>
      </ListItem>
    </li>
  );
}

export const Label = styled.span`
  overflow: hidden;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

export const Check = styled(Icon)`
  color: var(--branch-text);
  font-size: 13px;
  line-height: 1;
`;

export const MultiSelectionIndicator = styled.span.withConfig({
  shouldForwardProp: name => name !== 'isSelected',
})<{ isSelected: boolean }>`
  display: inline-flex;
  flex: none;
  align-items: center;
  justify-content: center;
  width: 19px;
  height: 19px;
  border: 1px solid ${({ isSelected }) => (isSelected ? 'var(--branch-mark)' : ThemeColors.backgroundLevel4)};
  border-radius: 5px;
  background: ${({ isSelected }) => (isSelected ? 'var(--branch-hover)' : 'var(--ground)')};

  > * {
    visibility: ${({ isSelected }) => (isSelected ? 'inherit' : 'hidden')};
  }
`;

export const ListItem = styled.button`
  display: flex;
  align-items: center;
  gap: 10px;
  width: 100%;
  height: 35px;
  color: var(--text);
  font-size: 14px;
  text-align: left;
  cursor: pointer;

  &[aria-checked='true'] {
    font-weight: 600;
  }

  &:focus-visible {
    outline-offset: -2px;
    box-shadow: none;
  }

  .mobile & {
    height: 44px;
    font-size: 15px;
  }

  .mobile &:active {
    background: ${ThemeColors.pressedState};
  }

  .mouse &:hover ${Label} {
    text-decoration: underline;
  }
`;
