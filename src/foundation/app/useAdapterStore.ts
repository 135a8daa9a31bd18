/** The value of an adapter store for components, which render again after each change. */
import { useSyncExternalStore } from 'react';
import type { AdapterStore } from './adapterStore';

export function useAdapterStore<T>(store: AdapterStore<T>): [T] {
  const state = useSyncExternalStore(
    changed => store.subscribe(changed),
    () => store.state,
  );
  return [state];
}
