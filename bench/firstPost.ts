/** Times one page load, from the navigation to the first readable post, and lists what the network did meanwhile. */
import { brotliCompressSync } from 'node:zlib';
import { amount, type Row } from './report';
import type { Tab } from './stage';

/** What must be on the screen together. */
export interface FirstScreen {
  headline: string;
  header?: string;
  iconFont?: string;
}

declare global {
  /** Milliseconds since the navigation began. */
  var firstPostTime: Promise<number>;
}

/** Runs in the page before its own scripts. */
function watch({ headline, header, iconFont }: FirstScreen) {
  const isShown = (selector: string) =>
    [...document.querySelectorAll<HTMLElement>(selector)].some(
      element =>
        element.textContent &&
        element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
        element.offsetHeight > 0 &&
        element.getBoundingClientRect().top < innerHeight,
    );
  const hasIcons = () => {
    const faces = [...document.fonts];
    return (
      faces.some(({ family, status }) => family === iconFont && status === 'loaded') &&
      !faces.some(({ status }) => status === 'loading')
    );
  };
  globalThis.firstPostTime = new Promise((resolve, reject) => {
    const look = () => {
      const isReady = isShown(headline) && (!header || isShown(header)) && (!iconFont || hasIcons());
      if (!isReady) requestAnimationFrame(look);
      // The task after a frame's callbacks runs when that frame has been painted.
      else void scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' });
    };
    requestAnimationFrame(look);
    setTimeout(reject, 30_000, new Error('No post with header and icons within 30 s'));
  });
}

export interface Load {
  milliseconds: number;
  /** Compressed, of all scripts that had arrived by then, the inline ones included. */
  scriptBytes: number;
  requests: Row[];
}

export async function loadFirstPost({ page }: Tab, url: string, screen: FirstScreen): Promise<Load> {
  await page.addInitScript(watch, screen);
  // The page knows when each response ended, but not the size of those from other origins.
  const sizes = new Map<string, Promise<{ responseBodySize: number } | undefined>>();
  page.on('response', response => {
    if (sizes.has(response.url())) return;
    const size = response.request().sizes();
    sizes.set(
      response.url(),
      size.catch(() => undefined),
    );
  });
  const startPage = await page.goto(url, { waitUntil: 'commit' });
  const { milliseconds, entries } = await page.evaluate(async () => {
    const milliseconds = await firstPostTime;
    const entries = (performance.getEntries() as PerformanceResourceTiming[])
      .filter(({ responseEnd }) => responseEnd <= milliseconds)
      .map(({ name, startTime, responseEnd }) => ({ name, startTime, responseEnd }));
    return { milliseconds, entries };
  });

  const inline = (await startPage?.text())?.match(/<script>.*?<\/script>/gs)?.join('') ?? '';
  const load: Load = { milliseconds, scriptBytes: brotliCompressSync(inline).length, requests: [] };
  for (const { name, startTime, responseEnd } of entries) {
    const { pathname, search } = new URL(name);
    const bytes = Math.max(0, (await sizes.get(name))?.responseBodySize ?? 0);
    if (/\.m?js$/.test(pathname)) load.scriptBytes += bytes;
    load.requests.push({
      from: amount(startTime, 'ms'),
      to: amount(responseEnd, 'ms'),
      size: amount(bytes / 1000, 'kB', 1),
      request: (pathname + search).slice(0, 90),
    });
  }
  return load;
}
