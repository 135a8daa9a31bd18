/** A form field that holds a list. Entries are found by id, so an operation is still right after waiting. */
import { moveItem } from '~/ui/widgets/sortable/moveItem';
import { useField } from '../form/useField';

export interface ListEntry {
  /** Unique within the list, and not stored. */
  id: string;
}

export function useListField<Entry extends ListEntry>(name: string) {
  const field = useField<Entry[]>(name);
  const change = (getNext: (entries: Entry[]) => Entry[]) => field.setValue(getNext(field.getValue() ?? []));
  const rearrange: typeof change = getNext => {
    // Which fields were visited is kept by index.
    field.setTouched(false);
    change(getNext);
  };
  return {
    ...field,
    entries: field.value ?? [],
    push: (...added: Entry[]) => change(entries => [...entries, ...added]),
    /** Does nothing for an entry that was removed meanwhile. */
    update: (id: string, changes: Partial<Entry>) =>
      change(entries => entries.map(entry => (entry.id === id ? { ...entry, ...changes } : entry))),
    remove: (id: string) => rearrange(entries => entries.filter(entry => entry.id !== id)),
    move: (from: number, to: number) => rearrange(entries => moveItem(entries, from, to)),
  };
}

export type ListField<Entry extends ListEntry> = ReturnType<typeof useListField<Entry>>;
