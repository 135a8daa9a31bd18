/** State of a list's request for the next page. Only one request runs at a time. */
import { useRef, useState } from 'react';

export function useNextFeedPage(loadMore: () => Promise<unknown>) {
  const [status, setStatus] = useState<'idle' | 'loading' | 'failed'>('idle');
  const isPending = useRef(false);
  const load = async () => {
    if (isPending.current) return;
    isPending.current = true;
    setStatus('loading');
    // `loadMore` reports its errors itself.
    const next = await loadMore().then(
      () => 'idle' as const,
      () => 'failed' as const,
    );
    isPending.current = false;
    setStatus(next);
  };
  return { status, load };
}
