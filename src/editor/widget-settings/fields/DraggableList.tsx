/** The rows of a list field, each with a drag handle and a remove button. */
import { type ReactNode, useEffect, useRef } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { useSortableList } from '~/ui/widgets/sortable/useSortableList';
import { keepFocus } from '../layout/ConfigDialogFooter';
import type { ListEntry, ListField } from './useListField';

interface DraggableListProps<Entry extends ListEntry> {
  list: ListField<Entry>;
  renderItem: (entry: Entry, index: number) => ReactNode;
  /** Above this height, the list scrolls. */
  maxHeight: number;
}

/**
 * The component keeps no copy of the entries: moving and removing go through `list`, whose new
 * entries are then rendered. The ids have to be unique and stable, because they are the rows' keys
 * and identify the entry to remove.
 */
export function DraggableList<Entry extends ListEntry>({
  list,
  renderItem,
  maxHeight,
}: DraggableListProps<Entry>) {
  const area = useRef<HTMLDivElement>(null);
  // These selectors refer to the elements and data attributes rendered below, so both have to be
  // changed together.
  const sortableRef = useSortableList({
    items: 'li',
    handle: '[data-drag-handle]',
    dropArea: '[data-drop-area]',
    onMove: list.move,
  });
  const count = list.entries.length;
  const previousCount = useRef(count);

  // Scrolls to the end when an entry was added, for example when the count goes from 6 to 7.
  // Removing or moving entries leaves the scroll position alone, and so does the first render,
  // because the previous count starts with the current one.
  useEffect(() => {
    if (area.current && count > previousCount.current) area.current.scrollTop = area.current.scrollHeight;
    previousCount.current = count;
  }, [count]);

  // The focus has to move before the entry is removed, while the row and its neighbours are still
  // in the document. With three rows, removing the second focuses the remove button of the third,
  // and removing the third focuses that of the second.
  const remove = (id: string, row: Element | null) => {
    // The removed row had the focus, which would otherwise be lost.
    const neighbour = row?.nextElementSibling ?? row?.previousElementSibling;
    // The child combinator skips buttons inside the entry's own fields and finds the remove
    // button, which has to stay the last child of the row.
    const next = neighbour?.querySelector<HTMLElement>(':scope > button:last-child');
    // When the last remaining row is removed, the focus goes to the add button. That is rendered
    // by the parent component next to this area, hence the search from `parentElement`.
    (next ?? area.current?.parentElement?.querySelector<HTMLElement>('[data-add-item]'))?.focus();
    list.remove(id);
  };

  return (
    <Area ref={area} data-drop-area style={{ maxHeight }}>
      <Rows ref={sortableRef}>
        {list.entries.map((entry, index) => (
          <DraggableListItem key={entry.id}>
            <Handle
              type="button"
              data-drag-handle
              aria-label={we.i18n.get('widgets.config.list.move-item', index + 1)}
            >
              <Grip />
            </Handle>
            <Controls>{renderItem(entry, index)}</Controls>
            <Remove
              type="button"
              aria-label={we.i18n.get('widgets.config.list.remove-item', index + 1)}
              onMouseDown={keepFocus}
              onClick={({ currentTarget }) => remove(entry.id, currentTarget.closest('li'))}
            >
              <Icon name="trash" />
            </Remove>
          </DraggableListItem>
        ))}
      </Rows>
    </Area>
  );
}

/**
 * Each `h0` is a line of zero length, which the round caps turn into a dot 2.4 units wide: two
 * columns of three dots.
 */
const Grip = () => (
  <svg
    width="20"
    height="20"
    viewBox="0 0 20 20"
    stroke="currentColor"
    strokeLinecap="round"
    aria-hidden="true"
  >
    <path d="M7 4.5h0M13 4.5h0M7 10h0M13 10h0M7 15.5h0M13 15.5h0" strokeWidth="2.4" />
  </svg>
);

/**
 * The scroll area clips whatever sticks out at its sides. The padding leaves 4px for outlines
 * there, and the negative margin keeps the rows aligned with the rest of the form.
 */
const Area = styled.div`
  margin: 15px -4px 0;
  padding: 0 4px;
  overflow-y: auto;
`;

const Rows = styled.ul`
  margin: 0;
  padding: 0;
  list-style: none;
`;

/**
 * The minimum height equals the default `itemHeight` of DraggableListField, which calculates the
 * list's maximum height from it.
 */
const DraggableListItem = styled.li`
  display: flex;
  align-items: flex-start;
  min-height: 72px;
  padding: 2px 0;
  border-radius: var(--radius-field);
  background: var(--card);
`;

const Controls = styled.div`
  display: flex;
  flex: 1;
  align-items: flex-start;
  gap: 5px;
  min-width: 0;
  padding: 0 5px;
`;

const Handle = styled.button`
  display: grid;
  place-items: center;
  flex: none;
  width: 30px;
  height: 48px;
  border-radius: var(--radius-field);
  color: var(--text-tertiary);
  font-size: 20px;
  line-height: 1;

  @media (pointer: coarse) {
    width: 40px;
  }
`;

const Remove = styled(Handle)`
  width: 40px;

  &:hover {
    color: var(--red);
  }
`;
