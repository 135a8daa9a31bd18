/** Hosts a separately delivered application: loads its script and calls it with a container and inputs. */
import { useEffect, useRef, useState } from 'react';
import { forgetScript, loadScript, ScriptLoadError } from '~/foundation/state/dom/loadScript';
import { MicroFrontendRegistry } from '~/navigation/routes/MicroFrontendRegistry';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { LoadingBlock } from '~/ui/widgets/spinner/Loader';

type Inputs = Record<string, unknown>;
/** The first call mounts the application and may return a clean-up function; later calls pass changed inputs. */
type Entry = (container: HTMLElement, inputs: Inputs) => unknown;

export interface MicroFrontendProps extends Inputs {
  name: string;
  className?: string;
}

export function MicroFrontend({ name, className, ...inputs }: MicroFrontendProps) {
  const registered = MicroFrontendRegistry.get()?.[name];
  if (!registered) throw new Error(`Micro-frontend ${name} not found`);
  const { frontend, backend } = registered;
  const entryName = frontend.split('#')[1];
  if (!entryName)
    throw new TypeError(
      'MicroFrontend src did not contain valid micro-frontend URL (hash with entry point was missing)',
    );

  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  useEffect(() => {
    if (state !== 'loading') return;
    loadScript(frontend).then(
      () => {
        const isDefined = typeof Reflect.get(window, entryName) === 'function';
        // It has failed, or a proxy has sent another file. The next try loads it again.
        if (!isDefined) forgetScript(frontend);
        setState(isDefined ? 'loaded' : 'failed');
      },
      error => {
        setState('failed');
        if (!(error instanceof ScriptLoadError)) throw error;
        defaultOnError({ type: 'req-abort-bad-connection' });
      },
    );
  }, [frontend, entryName, state]);

  if (state === 'loading') return <LoadingBlock />;
  if (state === 'failed') return <LoadFailure onRetry={() => setState('loading')} />;
  return (
    <Container
      key={`${frontend} ${backend}`}
      className={className ?? 'micro-frontend'}
      entry={Reflect.get(window, entryName)}
      inputs={{ backendUrl: backend, ...inputs }}
    />
  );
}

const isSame = (one: Inputs, other: Inputs) =>
  Object.keys({ ...one, ...other }).every(key => Object.is(one[key], other[key]));

function Container({ className, entry, inputs }: { className: string; entry: Entry; inputs: Inputs }) {
  const container = useRef<HTMLDivElement>(null);
  const mounted = useRef<{ inputs: Inputs; cleanUp: unknown }>(undefined);
  const [rejection, setRejection] = useState<{ error: unknown }>();
  if (rejection) throw rejection.error;
  useEffect(() => {
    const last = mounted.current;
    if (!container.current || (last && isSame(last.inputs, inputs))) return;
    const result = entry(container.current, inputs);
    // A started application stays, with all that is typed in it, whatever happens to changed inputs.
    if (result instanceof Promise)
      result.catch(error => (last ? reportError(error) : setRejection({ error })));
    mounted.current = { inputs, cleanUp: last ? last.cleanUp : result };
  });
  useEffect(
    () => () => {
      const cleanUp = mounted.current?.cleanUp;
      mounted.current = undefined;
      if (typeof cleanUp === 'function') cleanUp();
    },
    [],
  );
  return <div ref={container} className={className} />;
}
