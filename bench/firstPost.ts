/** Times one page load, from the navigation to the first readable post, and lists what the network did meanwhile. */
import { brotliCompressSync } from 'node:zlib';
import type { Request } from 'playwright-core';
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
  const findShown = (selector: string) =>
    [...document.querySelectorAll<HTMLElement>(selector)].find(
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
  /** Called in a frame's callbacks; returns when that frame was painted. */
  const getPaintTime = async (title: HTMLElement) => {
    title.closest('h2, h3')?.setAttribute('elementtiming', 'headline');
    const reported = new Promise<number | undefined>(resolve => {
      new PerformanceObserver(list => {
        const [entry] = list.getEntries() as { paintTime?: number }[];
        resolve(entry.paintTime);
      }).observe({ type: 'element' });
      setTimeout(resolve, 1000);
    });
    // There is no report if the headline came before header or icons. Other tasks may run before this one.
    const afterFrame = await scheduler.postTask(() => performance.now(), { priority: 'user-blocking' });
    return (await reported) ?? afterFrame;
  };
  globalThis.firstPostTime = new Promise((resolve, reject) => {
    const look = () => {
      const title = findShown(headline);
      if (title && (!header || findShown(header)) && (!iconFont || hasIcons())) resolve(getPaintTime(title));
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
    setTimeout(reject, 30_000, new Error('No post with header and icons within 30 s'));
  });
  void firstPostTime.finally(() => console.debug('measured'));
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
  const requests = new Map<string, Request>();
  page.on('requestfinished', request => {
    if (!requests.has(request.url())) requests.set(request.url(), request);
  });
  // Nothing is asked of the page meanwhile: the bare page would answer while it waits, the app in place of its work.
  const [startPage] = await Promise.all([
    page.goto(url, { waitUntil: 'commit' }),
    page.waitForEvent('console', message => message.text() === 'measured'),
  ]);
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
    const sizes = await requests.get(name)?.sizes();
    const bytes = Math.max(0, sizes?.responseBodySize ?? 0);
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
