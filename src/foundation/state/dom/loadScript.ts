/** Adds external scripts to the page: plugins, blocks and micro-frontends that are built separately from the app. */

export class ScriptLoadError extends Error {
  override name = 'ScriptLoadError';

  constructor(readonly url: string) {
    super(`The script ${url} could not be loaded.`);
  }
}

const scripts = new Map<string, Promise<void>>();

/** Resolves when the script has run. Each URL is loaded once; after a failure it can be requested again. */
export function loadScript(url: string): Promise<void> {
  const known = scripts.get(url);
  if (known) return known;
  const script = document.createElement('script');
  const loading = new Promise<void>((resolve, reject) => {
    script.onload = () => resolve();
    script.onerror = () => {
      scripts.delete(url);
      script.remove();
      reject(new ScriptLoadError(url));
    };
  });
  scripts.set(url, loading);
  script.src = url;
  document.head.append(script);
  return loading;
}

/** Lets a script that has run without success be loaded again. */
export const forgetScript = (url: string) => void scripts.delete(url);
