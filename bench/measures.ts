/** What is measured on a page: the way to the first post, a long scroll, and what many page changes leave behind. */
import type { MeasuredPage } from './pages';

/** From the navigation to the frame that shows the first headline, and the scripts that came until then. */
export async function measureFirstPost(
  { page, devtools, url, headline }: MeasuredPage,
  cache: 'cold' | 'warm',
) {
  // The type of a request is known when its response starts, but its size only when it has
  // finished, so the ids of scripts are kept to connect the two events.
  const scripts = new Set<string>();
  let scriptBytes = 0;
  const onResponse = ({ requestId, type }: { requestId: string; type: string }) => {
    if (type === 'Script') scripts.add(requestId);
  };
  const onFinished = ({ requestId, encodedDataLength }: { requestId: string; encodedDataLength: number }) => {
    if (scripts.has(requestId)) scriptBytes += encodedDataLength;
  };
  // Leaves the previous page before the listeners are added, so its scripts are not counted.
  await page.goto('about:blank');
  await devtools.send('Network.enable');
  if (cache === 'cold') await devtools.send('Network.clearBrowserCache');
  devtools.on('Network.responseReceived', onResponse);
  devtools.on('Network.loadingFinished', onFinished);
  // Returns as soon as the new document is committed, so that the search for the headline starts
  // while the page is still loading.
  await page.goto(url, { waitUntil: 'commit' });
  const milliseconds = await page.evaluate(
    selector =>
      new Promise<number>(resolve => {
        const look = () => {
          const shown = document.querySelector<HTMLElement>(selector);
          if (shown?.textContent && shown.offsetHeight)
            requestAnimationFrame(() => resolve(performance.now()));
          else requestAnimationFrame(look);
        };
        look();
      }),
    headline,
  );
  devtools.off('Network.responseReceived', onResponse);
  devtools.off('Network.loadingFinished', onFinished);
  return { milliseconds, scriptBytes };
}

/** Scrolls as fast as a flicking thumb until the list ends or 1,000 posts have passed. */
export async function measureScrolling({ page, showList }: MeasuredPage) {
  let posts = 0;
  // Registered before `showList`, so that posts loaded by opening the list count too. An answer
  // that is not JSON adds none.
  page.on('response', async response => {
    if (!/\/posts\?/.test(response.url())) return;
    const answer = await response.json().catch(() => undefined);
    posts += answer?.data?.length ?? 0;
  });
  await showList();
  const begin = Date.now();
  let droppedFrames = 0;
  // Both limits are checked only between batches of 60 frames, so a run can go somewhat beyond
  // 1,000 posts or 120 s.
  while (posts < 1000 && Date.now() - begin < 120_000) {
    droppedFrames += await page.evaluate(
      () =>
        new Promise<number>(resolve => {
          // Takes the first container whose content really overflows, by more than one pixel;
          // otherwise the document scrolls.
          const scroller = [...document.querySelectorAll<HTMLElement>('.scrolling')].find(
            element => element.scrollHeight > element.clientHeight + 1,
          );
          const target = scroller ?? document.scrollingElement ?? document.body;
          const length = 1000 / 60;
          let frames = 0;
          let dropped = 0;
          let last = performance.now();
          const step = (now: number) => {
            // A gap of 33 ms rounds to two frames, so one was dropped. `Math.max` also covers a
            // first frame whose timestamp lies before `last`.
            dropped += Math.max(0, Math.round((now - last) / length) - 1);
            last = now;
            target.scrollBy(0, 400);
            frames += 1;
            if (frames < 60) requestAnimationFrame(step);
            else resolve(dropped);
          };
          requestAnimationFrame(step);
        }),
    );
  }
  return { posts, seconds: (Date.now() - begin) / 1000, droppedFrames };
}

/** The script memory in use before and after, with the garbage collected. */
export async function countPageChanges({ page, devtools, url }: MeasuredPage, changes: number) {
  await page.goto(url);
  const used = async () => {
    // Collecting first leaves out objects that are merely waiting to be freed, so the two readings
    // can be compared.
    await devtools.send('HeapProfiler.collectGarbage');
    return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1e6;
  };
  const change = async () => {
    // Four page changes that end where the next round begins. The loop below therefore counts in
    // fours and rounds up: 10 changes become 12.
    for (const path of ['/content/page', '/', '/about', '/']) {
      await page.evaluate(target => NavigationMgr.goTo(target === '/' ? we.getHomeLink() : target), path);
      await page.waitForTimeout(120);
    }
  };
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.getPage());
  await page.waitForTimeout(2000);
  // Unmeasured rounds, so that what the first visits load and keep is already part of `before`.
  for (let warmUp = 0; warmUp < 2; warmUp += 1) await change();
  const before = await used();
  for (let done = 0; done < changes; done += 4) await change();
  return { before, after: await used() };
}
