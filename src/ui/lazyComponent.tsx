/**
 * A component whose bundle loads when it is first rendered; it needs no `Suspense`. If the bundle cannot be loaded,
 * the connection message is shown and the components around it stay mounted. Mounting again retries, and so does
 * coming back online. `const Inbox = lazyComponent(async () => (await import('./Inbox')).Inbox);`
 */
import { type ComponentType, type ReactNode, useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { ErrorBoundary } from './ErrorBoundary';

type Status = 'loading' | 'loaded' | 'failed' | 'retrying';

interface LazyOptions {
  /** Rendered while the component loads. */
  placeholder?: ReactNode;
  /** Rendered if the bundle cannot be loaded; by default nothing. */
  renderFailure?: (retry: () => void) => ReactNode;
}

export function lazyComponent<P extends object>(
  load: () => Promise<ComponentType<P>>,
  { placeholder, renderFailure }: LazyOptions = {},
): ComponentType<P> {
  let Loaded: ComponentType<P> | undefined;

  // biome-ignore lint/correctness/noComponentHookFactories: called once per component, at module level
  return function LazyComponent(props: P) {
    const [status, setStatus] = useState<Status>(Loaded ? 'loaded' : 'loading');
    const retry = useCallback(() => setStatus('retrying'), []);

    // With the layout: as soon as the failure is visible, the connection may be back.
    useLayoutEffect(() => {
      if (status !== 'failed') return;
      window.addEventListener('online', retry);
      return () => window.removeEventListener('online', retry);
    }, [status, retry]);

    useEffect(() => {
      if (status === 'failed' || status === 'loaded') return;
      load().then(
        component => {
          Loaded = component;
          setStatus('loaded');
        },
        error => {
          reportLoadFailure(error);
          setStatus('failed');
        },
      );
    }, [status]);

    // The failure stays rendered during a retry, so that its button keeps the focus and a drop-down does not treat the
    // click as outside.
    if (!Loaded) return status === 'loading' ? placeholder : renderFailure?.(retry);
    return (
      <ErrorBoundary>
        <Loaded {...props} />
      </ErrorBoundary>
    );
  };
}
