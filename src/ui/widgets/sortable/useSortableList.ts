/** Makes the keyed children of an element sortable. Put the returned ref on that element; `onMove` updates the state. */
import { useCallback, useLayoutEffect, useRef } from 'react';
import { SortableList, type SortableListOptions } from './SortableList';

export function useSortableList({ items, handle, dropArea, onMove }: SortableListOptions) {
  const list = useRef<SortableList>(undefined);
  const latestOnMove = useRef(onMove);

  useLayoutEffect(() => {
    latestOnMove.current = onMove;
    list.current?.refresh();
  });

  return useCallback(
    (container: HTMLElement | null) => {
      if (!container) return undefined;
      const created = new SortableList(container, {
        items,
        handle,
        dropArea,
        onMove: (from, to) => latestOnMove.current(from, to),
      });
      list.current = created;
      return () => {
        created.destroy();
        list.current = undefined;
      };
    },
    [items, handle, dropArea],
  );
}
