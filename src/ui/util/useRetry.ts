/** Loads again what has failed, as soon as it may succeed. */
import { useEffect, useEffectEvent } from 'react';
import { onRetry } from '~/foundation/runtime/retryLoads';

export function useRetry(hasFailed: boolean, load: () => unknown) {
  const retry = useEffectEvent(load);
  useEffect(() => (hasFailed ? onRetry(() => retry()) : undefined), [hasFailed]);
}
