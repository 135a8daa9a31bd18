/** The filters on phones: an overlay with all filters, and a second one with the values of the open filter. */
import { useState } from 'react';
import { styled } from 'styled-components';
import { BadgeNumber } from '~/search/parts/BadgeNumber';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { FilterOverlay } from './FilterOverlay';
import type { FilterItem, FiltersProps } from './FiltersProps';
import { FilterValueList } from './FilterValueList';
import { FilterSwitch } from './filterControls';
import { isEmptySelection, withValues } from './selection';

/**
 * Stacks up to two overlays that edit the same selection. Choosing a filter in the first one opens
 * the second with its values, and each change goes straight to `onChange`, so closing an overlay
 * discards nothing. Going back from the values returns to the list of filters, whereas the confirm
 * button there calls `onClose` for the whole component.
 */
interface Props extends FiltersProps {
  confirmTitle: string;
  onClose: () => void;
}

/**
 * "Clear all" has a different scope in each overlay. The first passes an empty selection but
 * leaves the switches alone; the second removes just the open filter's slug. For `{ city:
 * ['Rome'], team: ['A'] }` with `city` open, the second leaves `{ team: ['A'] }`. As `withValues`
 * drops the emptied slug, the button is then disabled.
 */
export function MobileFilters({ filters, switches, selection, onChange, confirmTitle, onClose }: Props) {
  // Null while the list of filters is in front. It holds the filter alone; the ticked values are
  // read from `selection`.
  const [visibleFilter, setVisibleFilter] = useState<FilterItem | null>(null);
  return (
    <>
      <FilterOverlay
        title={we.i18n.get('network.filters')}
        confirmTitle={confirmTitle}
        clearAll={isEmptySelection(selection) ? undefined : () => onChange({})}
        onClose={onClose}
      >
        {switches.map(item => (
          <FilterSwitch key={item.title} {...item} />
        ))}
        <Controls>
          {filters.map(filter => (
            <Control key={filter.id} type="button" onClick={() => setVisibleFilter(filter)}>
              <BadgeNumber amount={selection[filter.id]?.length}>{filter.title}</BadgeNumber>
              <Icon char={IconChar.rightArrow} />
            </Control>
          ))}
        </Controls>
      </FilterOverlay>
      {visibleFilter && (
        <FilterOverlay
          title={visibleFilter.title}
          confirmTitle={confirmTitle}
          clearAll={
            selection[visibleFilter.id] && (() => onChange(withValues(selection, visibleFilter.id, [])))
          }
          onClose={() => setVisibleFilter(null)}
          onConfirm={onClose}
        >
          <FilterValueList
            filter={visibleFilter}
            selection={selection}
            onChange={onChange}
            placeholder={we.i18n.get('Search.placeholder')}
          />
        </FilterOverlay>
      )}
    </>
  );
}

/**
 * Takes the height left by the switches and scrolls within it, which keeps the confirm button in
 * view.
 */
const Controls = styled.div`
  flex: 1;
  min-height: 0;
  overflow-y: auto;
`;

const Control = styled.button`
  display: flex;
  align-items: center;
  gap: 10px;
  width: 100%;
  min-height: 50px;
  padding: 8px 16px;
  border-top: 1px solid var(--hairline);
  font-size: 16px;
  text-align: start;

  > :last-child {
    margin-left: auto;
    color: var(--text-tertiary);
  }
`;
