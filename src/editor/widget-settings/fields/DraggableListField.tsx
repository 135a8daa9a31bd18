/** An ordered list in a settings form, whose entries can be added, removed and sorted. */
import { nanoid } from 'nanoid';
import { type ButtonHTMLAttributes, type ReactNode, useEffect, useRef } from 'react';
import { styled } from 'styled-components';
import { AddItemIcon } from '~/ui/icons/InlineIcons/editing';
import { keepFocus } from '../layout/ConfigDialogFooter';
import { DraggableList } from './DraggableList';
import { ErrorLine } from './FieldErrorMessage';
import { type ListEntry, useListField } from './useListField';

interface DraggableListFieldProps<Entry> {
  name: string;
  addItemLabel: ReactNode;
  /** Renders the entry's fields, whose names start with `${name}.${index}`. */
  renderItem: (entry: Entry, index: number) => ReactNode;
  itemHeight?: number;
  /**
   * Multiplied by `itemHeight` to get the maximum height: by default 72 * 6 = 432px. Rows that are
   * taller than `itemHeight` make the list scroll earlier.
   */
  maxItemsBeforeScroll?: number;
}

/** A new entry only has an `id`. */
export function DraggableListField<Entry extends ListEntry>({
  name,
  addItemLabel,
  renderItem,
  itemHeight = 72,
  maxItemsBeforeScroll = 6,
}: DraggableListFieldProps<Entry>) {
  const list = useListField<Entry>(name);
  const wrapper = useRef<HTMLDivElement>(null);
  // The id of an entry that was added but whose row has not received the focus yet.
  const addedId = useRef<string>(undefined);

  // This runs after every render, because the new row appears some time after `push`. It waits
  // until the last entry has the remembered id.
  useEffect(() => {
    if (!addedId.current || list.entries.at(-1)?.id !== addedId.current) return;
    // Cleared so that later renders do not take the focus away from where the user has moved it.
    addedId.current = undefined;
    // Finds the first named text input of the new row. If `renderItem` renders none, the focus
    // stays where it is.
    wrapper.current?.querySelector<HTMLElement>('li:last-child input[type="text"][name]')?.focus();
  });

  // The id is remembered before the entry is pushed, so that the effect can recognise it. The cast
  // hides that all other properties are missing, so `renderItem` has to cope with undefined ones.
  const add = () => {
    addedId.current = nanoid();
    list.push({ id: addedId.current } as Entry);
  };

  return (
    <Wrapper ref={wrapper}>
      <DraggableList list={list} renderItem={renderItem} maxHeight={itemHeight * maxItemsBeforeScroll} />
      <ErrorLine {...list} />
      <AddItemButton onClick={add}>{addItemLabel}</AddItemButton>
    </Wrapper>
  );
}

/**
 * DraggableList looks for `data-add-item` to place the focus after the last entry was removed. It
 * searches the parent of its scroll area, so the button has to be rendered inside that parent.
 */
export const AddItemButton = ({ children, ...props }: ButtonHTMLAttributes<HTMLButtonElement>) => (
  <AddButton type="button" data-add-item onMouseDown={keepFocus} {...props}>
    <AddItemIcon width={22} height={22} aria-hidden />
    {children}
  </AddButton>
);

const Wrapper = styled.div`
  width: 100%;
`;

const AddButton = styled.button`
  display: flex;
  align-items: center;
  gap: 4px;
  min-height: 40px;
  margin: 0 auto;
  padding: 0 16px;
  border-radius: 20px;
  color: var(--branch-dark);
  font-weight: 600;

  &:hover {
    background: var(--branch-tint);
  }

  .accent-stroke {
    stroke: currentColor;
  }
`;
