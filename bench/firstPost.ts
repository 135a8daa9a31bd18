/** Measures the time from the navigation to the first readable post, and lists the requests until then. */
import { brotliCompressSync } from 'node:zlib';
import type { Request } from 'playwright-core';
import { amount, type Row } from './report';
import type { Tab } from './stage';

/** Selectors of the elements, and the name of the icon font, that must all be visible. */
export interface FirstScreen {
  headline: string;
  header?: string;
  iconFont?: string;
}

declare global {
  /** In milliseconds since the start of the navigation. */
  var firstPostTime: Promise<number>;
}

/** Runs in the page, before the page's own scripts. */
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
  /** Must be called in an animation frame. Returns the time at which the frame was painted. */
  const getPaintTime = async (title: HTMLElement) => {
    title.closest('h2, h3')?.setAttribute('elementtiming', 'headline');
    const reported = new Promise<number | undefined>(resolve => {
      new PerformanceObserver(list => {
        const [entry] = list.getEntries() as { paintTime?: number }[];
        resolve(entry.paintTime);
      }).observe({ type: 'element' });
      setTimeout(resolve, 1000);
    });
    // The fallback, if the headline was painted before header or icons. Less exact, as other tasks may run before it.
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
  /** The compressed size of all scripts that were loaded until then, including inline scripts. */
  scriptBytes: number;
  requests: Row[];
}

export async function loadFirstPost({ page }: Tab, url: string, screen: FirstScreen): Promise<Load> {
  await page.addInitScript(watch, screen);
  // The page's own performance entries have no sizes for other origins.
  const requests = new Map<string, Request>();
  page.on('requestfinished', request => {
    if (!requests.has(request.url())) requests.set(request.url(), request);
  });
  // Nothing is evaluated in the page until then, because that would delay the app, but hardly the bare page.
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
