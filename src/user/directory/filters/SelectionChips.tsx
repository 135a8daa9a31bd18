/** The selected filter values on phones. Tapping a value removes it. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { toPlainText } from '~/ui/util/text/plainText';
import type { FiltersProps } from './FiltersProps';
import { getValueTitle, toggleValue } from './selection';

/**
 * Flattens the selection into one row of buttons, one for each pair of slug and value. The key
 * contains both, as two fields can share a value. A shown value is selected by definition, so
 * `toggleValue` can only remove it here.
 */
export const SelectionChips = ({ selection, onChange }: Pick<FiltersProps, 'selection' | 'onChange'>) => (
  <Chips>
    {Object.entries(selection).flatMap(([slug, values]) =>
      values.map(value => (
        <Chip
          key={`${slug} ${value}`}
          type="button"
          onClick={() => onChange(toggleValue(selection, slug, value))}
        >
          {toPlainText(getValueTitle(value))}
          <Icon char={IconChar.cancel} label={we.i18n.get('network.remove-filter')} />
        </Chip>
      )),
    )}
  </Chips>
);

/**
 * The negative margin and equal padding let chips scroll to the edges of a parent with 16px
 * padding. Without chips the element has no children, so `:empty` also removes its margin.
 */
const Chips = styled.div`
  display: flex;
  gap: 8px;
  margin: 8px -16px 0;
  padding: 0 16px;
  overflow-x: auto;

  &:empty {
    display: none;
  }
`;

const Chip = styled.button`
  display: flex;
  flex: none;
  align-items: center;
  gap: 8px;
  height: 40px;
  padding: 0 14px;
  border-radius: 20px;
  background: var(--branch-tint);
  color: var(--branch-dark);
  font-size: 14px;
  font-weight: 600;
`;
