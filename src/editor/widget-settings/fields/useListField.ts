/**
 * Operations on a form field that contains a list. Entries are found by id, so that operations also work after an
 * asynchronous step.
 */
import { moveItem } from '~/ui/widgets/sortable/moveItem';
import { useField } from '../form/useField';

export interface ListEntry {
  /** Unique within the list; not stored. */
  id: string;
}

export function useListField<Entry extends ListEntry>(name: string) {
  const field = useField<Entry[]>(name);
  const change = (getNext: (entries: Entry[]) => Entry[]) => field.setValue(getNext(field.getValue() ?? []));
  const rearrange: typeof change = getNext => {
    // Reset, because the form stores by index which fields were visited.
    field.setTouched(false);
    change(getNext);
  };
  return {
    ...field,
    entries: field.value ?? [],
    push: (...added: Entry[]) => change(entries => [...entries, ...added]),
    /** Does nothing if the entry has been removed meanwhile. */
    update: (id: string, changes: Partial<Entry>) =>
      change(entries => entries.map(entry => (entry.id === id ? { ...entry, ...changes } : entry))),
    remove: (id: string) => rearrange(entries => entries.filter(entry => entry.id !== id)),
    move: (from: number, to: number) => rearrange(entries => moveItem(entries, from, to)),
  };
}

export type ListField<Entry extends ListEntry> = ReturnType<typeof useListField<Entry>>;
