/** Loads again what has failed, as soon as it may succeed. */
import { useEffectEvent, useLayoutEffect } from 'react';
import { onRetry } from '~/foundation/runtime/retryLoads';

export function useRetry(hasFailed: boolean, load: () => unknown) {
  const retry = useEffectEvent(load);
  // With the layout: as soon as the failure is visible, the connection may be back.
  useLayoutEffect(() => (hasFailed ? onRetry(() => retry()) : undefined), [hasFailed]);
}
