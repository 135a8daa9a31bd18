/**
 * Retries a bundle that fails to load three times, bypassing caches. Only then does its import fail, with an error that
 * `isChunkLoadError` recognises.
 */
import type { ChunkLoadError } from '~/foundation/app/isChunkLoadError';

type BundleID = string | number;
type NameFile = (id: BundleID) => string;
/** Adds a promise if the bundle has a file of this kind that is not loaded yet. */
type LoadFile = (id: BundleID, promises: Promise<unknown>[]) => void;

/** The bundler's runtime: how it names and loads a bundle's script and style sheet. */
interface BundlerRuntime {
  u: NameFile;
  miniCssF?: NameFile;
  f: { j: LoadFile; miniCss?: LoadFile };
}
declare const __webpack_require__: BundlerRuntime;

const retries = 3;

export function retryLostBundles(runtime: BundlerRuntime = __webpack_require__) {
  const script = withRetries(runtime.u, runtime.f.j);
  runtime.u = script.name;
  runtime.f.j = script.load;
  if (!runtime.miniCssF || !runtime.f.miniCss) return;
  const style = withRetries(runtime.miniCssF, runtime.f.miniCss);
  runtime.miniCssF = style.name;
  runtime.f.miniCss = style.load;
}

function withRetries(nameFile: NameFile, loadFile: LoadFile): { name: NameFile; load: LoadFile } {
  let attempt = 0;

  /** `loadFile` calls `name` synchronously, so `attempt` is set only during that call. */
  const request = (id: BundleID, number = 0): Promise<unknown> | undefined => {
    const promises: Promise<unknown>[] = [];
    attempt = number;
    loadFile(id, promises);
    attempt = 0;
    return promises[0];
  };

  const insist = async (id: BundleID, first: Promise<unknown>) => {
    let loading: Promise<unknown> | undefined = first;
    for (let number = 1; ; number += 1) {
      try {
        return await loading;
      } catch (cause) {
        if (number > retries) throw lostBundle(id, cause as Partial<ChunkLoadError>);
        loading = request(id, number);
      }
    }
  };

  return {
    name: id => nameFile(id) + (attempt ? `?cache-bust=true&retry-attempt=${attempt}` : ''),
    load: (id, promises) => {
      const first = request(id);
      if (first) promises.push(insist(id, first));
    },
  };
}

function lostBundle(id: BundleID, { type = 'error', request = '' }: Partial<ChunkLoadError>) {
  const message = `Loading chunk ${id} failed after ${retries} retries.\n(${type}: ${request})`;
  return Object.assign(new Error(message), { name: 'ChunkLoadError', type, request }) as ChunkLoadError;
}
