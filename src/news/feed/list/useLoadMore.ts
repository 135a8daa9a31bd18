/** The state of a list's request for its next page. Only one runs at a time. */
import { useRef, useState } from 'react';

export function useLoadMore(loadMore: () => Promise<unknown>) {
  const [status, setStatus] = useState<'idle' | 'loading' | 'failed'>('idle');
  const isPending = useRef(false);
  const load = async () => {
    if (isPending.current) return;
    isPending.current = true;
    setStatus('loading');
    // The owner of `loadMore` reports its failure.
    const next = await loadMore().then(
      () => 'idle' as const,
      () => 'failed' as const,
    );
    isPending.current = false;
    setStatus(next);
  };
  return { status, load };
}
