/** Calls a handler whenever the app is resumed or paused. */
import { useEffect, useEffectEvent } from 'react';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';

export function useAppVisibility(kind: 'resume' | 'pause', handler: () => unknown) {
  const handle = useEffectEvent(handler);
  useEffect(() => {
    const id = AppVisibility.subscribe(kind, () => handle());
    return () => void AppVisibility.unsubscribe(id);
  }, [kind]);
}
