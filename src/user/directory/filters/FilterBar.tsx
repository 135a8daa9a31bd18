/** The filters on a desktop: a row of controls, each with a drop-down of its values. */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { BadgeNumber } from '~/search/parts/BadgeNumber';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { useEscape } from '~/ui/widgets/dialog/useEscape';
import type { FilterItem, FiltersProps } from './FiltersProps';
import { FilterValueList } from './FilterValueList';
import { ClearAllButton, FilterSwitch } from './filterControls';
import { isEmptySelection, withValues } from './selection';

const DROPDOWN_WIDTH = 400;

export function FilterBar({ filters, switches, selection, onChange }: FiltersProps) {
  const [visibleFilter, setVisibleFilter] = useState<string | null>(null);
  if (!filters.length) return null;
  return (
    <Bar>
      {filters.map(filter => (
        <FilterControl
          key={filter.id}
          filter={filter}
          selection={selection}
          onChange={onChange}
          isOpen={visibleFilter === filter.id}
          setVisibleFilter={setVisibleFilter}
        />
      ))}
      <ClearAllButton onClick={isEmptySelection(selection) ? undefined : () => onChange({})} />
      <Switches>
        {switches.map(item => (
          <FilterSwitch key={item.title} {...item} />
        ))}
      </Switches>
    </Bar>
  );
}

interface ControlProps extends Pick<FiltersProps, 'selection' | 'onChange'> {
  filter: FilterItem;
  isOpen: boolean;
  setVisibleFilter: (id: string | null) => void;
}

function FilterControl({ filter, selection, onChange, isOpen, setVisibleFilter }: ControlProps) {
  const { id, title } = filter;
  const wrapper = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const [left, setLeft] = useState(0);
  const amount = selection[id]?.length ?? 0;

  useLayoutEffect(() => {
    if (isOpen) setLeft(wrapper.current?.offsetLeft ?? 0);
  }, [isOpen]);

  useEffect(() => {
    if (!isOpen) return;
    const closeOutside = ({ target }: Event) => {
      // If an ancestor gets the focus, the user has clicked on an empty area inside the drop-down.
      const isAncestor = target instanceof Node && target.contains(wrapper.current);
      if (!isAncestor) closeOnPress({ target });
    };
    const closeOnPress = ({ target }: Pick<Event, 'target'>) => {
      if (!wrapper.current?.contains(target as Node)) setVisibleFilter(null);
    };
    document.addEventListener('mousedown', closeOnPress);
    document.addEventListener('focusin', closeOutside);
    return () => {
      document.removeEventListener('mousedown', closeOnPress);
      document.removeEventListener('focusin', closeOutside);
    };
  }, [isOpen, setVisibleFilter]);

  useEscape(isOpen, () => {
    setVisibleFilter(null);
    button.current?.focus();
  });

  return (
    <Wrapper ref={wrapper}>
      <Control
        ref={button}
        type="button"
        aria-expanded={isOpen}
        $isActive={amount > 0}
        onClick={() => setVisibleFilter(isOpen ? null : id)}
      >
        <BadgeNumber amount={amount}>
          <Title>{title}</Title>
        </BadgeNumber>
        <Arrow char={isOpen ? IconChar.upArrow : IconChar.down} />
      </Control>
      {isOpen && (
        <Dropdown style={{ left: `min(${left}px, 100% - min(100%, ${DROPDOWN_WIDTH}px))` }}>
          <FilterValueList
            filter={filter}
            selection={selection}
            onChange={onChange}
            placeholder={we.i18n.get('search.placeholder', title)}
          >
            <ClearAllButton onClick={amount ? () => onChange(withValues(selection, id, [])) : undefined} />
          </FilterValueList>
        </Dropdown>
      )}
    </Wrapper>
  );
}

const Bar = styled.div`
  display: flex;
  position: relative;
  flex-wrap: wrap;
  column-gap: 16px;
  margin: 8px 0 -8px;
`;

/** Not positioned, so that its drop-down is positioned relative to the bar. */
const Wrapper = styled.div`
  max-width: 100%;
`;

const Switches = styled.div`
  display: flex;
  gap: 16px;
  margin-left: auto;
`;

const Title = styled.span`
  overflow: hidden;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

const Arrow = styled(Icon)`
  margin-left: 6px;
  font-size: 14px;
`;

const Control = styled.button<{ $isActive: boolean }>`
  display: flex;
  align-items: center;
  max-width: 100%;
  height: 40px;
  color: ${({ $isActive }) => ($isActive ? 'var(--branch-dark)' : 'var(--text)')};
  font-weight: 500;

  &[aria-expanded='true'] ${Title}, &:hover ${Title} {
    text-decoration: underline;
  }
`;

const Dropdown = styled.div`
  display: flex;
  position: absolute;
  z-index: 2;
  flex-direction: column;
  width: min(100%, ${DROPDOWN_WIDTH}px);
  height: 300px;
  overflow: hidden;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow-raised);
  /* Visible only in contrast themes, which have no shadows. */
  outline: 1px solid transparent;
`;
