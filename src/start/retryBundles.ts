/**
 * A bundle that does not arrive is asked for three more times, past every cache. Only then does its import fail,
 * with an error by which callers recognise a lost bundle: its message begins with "Loading chunk".
 */
interface BundlerRuntime {
  /** Loads the bundle with that number. */
  e(id: string | number): Promise<unknown>;
  /** The file name of a script bundle, and of a style bundle. */
  u(id: string | number): string;
  miniCssF?(id: string | number): string;
}
declare const __webpack_require__: BundlerRuntime;

const retries = 3;

export interface LostBundleError extends Error {
  type: 'error' | 'missing' | 'timeout';
  request: string;
}

export function retryLostBundles(runtime: BundlerRuntime = __webpack_require__) {
  const attempts = new Map<string | number, number>();
  const load = runtime.e.bind(runtime);
  const withAttempt = (fileName: ((id: string | number) => string) | undefined) =>
    fileName &&
    ((id: string | number) => {
      const attempt = attempts.get(id);
      return fileName(id) + (attempt ? `?cache-bust=true&retry-attempt=${attempt}` : '');
    });
  runtime.u = withAttempt(runtime.u) as BundlerRuntime['u'];
  runtime.miniCssF = withAttempt(runtime.miniCssF);

  runtime.e = async id => {
    for (let attempt = 0; ; attempt += 1) {
      if (attempt) attempts.set(id, attempt);
      try {
        const loaded = await load(id);
        attempts.delete(id);
        return loaded;
      } catch (cause) {
        if (attempt < retries) continue;
        attempts.delete(id);
        throw lostBundle(id, cause as Partial<LostBundleError>);
      }
    }
  };
}

function lostBundle(id: string | number, { type = 'error', request = '' }: Partial<LostBundleError>) {
  const message = `Loading chunk ${id} failed after ${retries} retries.\n(${type}: ${request})`;
  return Object.assign(new Error(message), { name: 'ChunkLoadError', type, request }) as LostBundleError;
}
