/** The current value of an adapter store; the component renders again when it changes. */
import { useSyncExternalStore } from 'react';
import type { AdapterStore } from './adapterStore';

export function useAdapterStore<T>(store: AdapterStore<T>): [T] {
  const state = useSyncExternalStore(
    changed => store.subscribe(changed),
    () => store.state,
  );
  return [state];
}
