/**
 * Measures the first visit of the page "Start", until the posts of its news stage are readable. The limit is the time
 * with cached code, plus one round trip, plus the time to transfer the code.
 */
import type { BrowserContext, BrowserContextOptions } from 'playwright-core';
import { menuId } from '../demo/ids';
import { phone } from '../e2e/support/app';
import { amount, atMost, median, printTable, type Row, runs } from './report';
import { links, type Stage } from './stage';

const LINK = "phone's link";
const PATH = `/content/page/${menuId('start')}`;
/** The last element that is loaded when the app starts with the feed. */
const LATE_PART = '#sidebar .notification-bell';
const STAGE = '.page.staticPage .news-stage-wrapper .news-feed-post-headline';

interface Visit {
  milliseconds: number;
  /** The compressed size of the scripts and style sheets that were transferred until then. */
  codeBytes: number;
  requests: Row[];
}

/** Runs in the page. */
async function openPage([path, stage]: string[]) {
  const start = performance.now();
  NavigationMgr.goTo(path);
  const isReadable = () =>
    document.querySelector<HTMLElement>(stage)?.checkVisibility({ opacityProperty: true });
  while (!isReadable()) {
    if (performance.now() > start + 30_000) throw new Error('No readable post within 30 s');
    await new Promise(requestAnimationFrame);
  }
  await scheduler.postTask(() => {}, { priority: 'user-blocking' });
  const milliseconds = performance.now() - start;
  const entries = (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
    .filter(entry => entry.startTime >= start)
    .map(({ name, startTime, responseEnd, transferSize, encodedBodySize }) => ({
      path: new URL(name).pathname,
      from: startTime - start,
      to: responseEnd - start,
      // `transferSize` is 0 for cached files.
      bytes: transferSize && encodedBodySize,
    }));
  return { milliseconds, entries };
}

/** Visits the page from the feed, after the feed has loaded completely. */
async function visit(stage: Stage, profile: BrowserContext, hasPictures = true): Promise<Visit> {
  const tab = await stage.newTab(profile);
  await tab.devtools.send('Network.setBlockedURLs', { urls: hasPictures ? [] : ['*/media/image/*'] });
  await tab.page.goto(stage.demo.url);
  await tab.page.locator(LATE_PART).waitFor({ state: 'attached' });
  await tab.page.waitForLoadState('networkidle');
  await tab.setLink(LINK);
  const { milliseconds, entries } = await tab.page.evaluate(openPage, [PATH, STAGE]);
  await tab.setLink('no limit');
  await tab.page.waitForTimeout(1000);
  await tab.page.close();
  const code = entries.filter(({ path, to }) => /\.(js|css)$/.test(path) && to <= milliseconds);
  return {
    milliseconds,
    codeBytes: code.reduce((sum, { bytes }) => sum + bytes, 0),
    requests: entries.map(({ path, from, to, bytes }) => ({
      from: amount(from, 'ms'),
      to: amount(to, 'ms'),
      size: amount(bytes / 1000, 'kB', 1),
      request: path.slice(0, 90),
    })),
  };
}

/** The earlier visits load the page's code, but not its pictures, so only the code is cached. */
async function visitInNewProfile(stage: Stage, device: BrowserContextOptions, visitsBefore: number) {
  const profile = await stage.newDiskProfile(device);
  for (let count = 0; count < visitsBefore; count += 1) await visit(stage, profile, false);
  const result = await visit(stage, profile);
  await profile.close();
  return result;
}

export async function measurePageVisit(stage: Stage) {
  const count = runs(5);
  const signedIn = await stage.openApp(phone);
  // An unmeasured visit, after which the demo backend has rendered its pictures.
  await signedIn.page.evaluate(openPage, [PATH, STAGE]);
  const device = { ...phone, storageState: await signedIn.page.context().storageState() };
  await signedIn.close();

  const visits: { first: Visit; later: Visit }[] = [];
  for (let run = 0; run < count; run += 1) {
    const first = await visitInNewProfile(stage, device, 0);
    // Two earlier visits, because the browser only caches compiled code when it is used again.
    visits.push({ first, later: await visitInNewProfile(stage, device, 2) });
  }
  if (process.env.REQUESTS) printTable('Start page, first visit', visits[0].first.requests);
  if (process.env.REQUESTS) printTable('Start page, later visit', visits[0].later.requests);

  const first = median(visits.map(visit => visit.first.milliseconds));
  const later = median(visits.map(visit => visit.later.milliseconds));
  const codeBytes = median(visits.map(visit => visit.first.codeBytes));
  const { latency, downloadThroughput } = links[LINK];
  const limit = later + latency + (1000 * codeBytes) / downloadThroughput;
  printTable(`The news stage of the page "Start", on a phone and its link; medians of ${count} runs`, [
    {
      'first visit': amount(first, 'ms'),
      'code cached': amount(later, 'ms'),
      code: amount(codeBytes / 1000, 'kB'),
      limit: amount(limit, 'ms'),
      ratio: amount(first / limit, '×', 2),
      goal: atMost(first / limit, 1.4, '×'),
    },
  ]);
}
