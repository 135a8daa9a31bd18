/**
 * Measures the app's start: the time to the first readable post, compared with the bare page, and the size of the
 * scripts that are loaded until then.
 */
import type { BrowserContextOptions } from 'playwright-core';
import { desktop, phone } from '../e2e/support/app';
import { bareHeadline, copyPostsRequest } from './barePage';
import { type FirstScreen, type Load, loadFirstPost } from './firstPost';
import { amount, atMost, median, printTable, type Row, runs } from './report';
import { type Link, linkNames, type Stage } from './stage';

/** A page to load, in a profile that already has the page's storage. */
interface Visit {
  url: string;
  device: BrowserContextOptions;
  screen: FirstScreen;
}

const caches = ['cached', 'nothing cached'] as const;
type Loads = { [cache in (typeof caches)[number]]: Load };
const ratioGoals = { cached: 1.35, 'nothing cached': 3.5 };

/**
 * Signs in and starts the app a second time. After that, the storage is that of a returning user, and the demo backend
 * has rendered its pictures.
 */
async function prepare(stage: Stage, device: BrowserContextOptions, header: string) {
  const url = `${stage.demo.url}/`;
  const tab = await stage.openApp(device);
  await tab.page.goto('about:blank');
  const [bareStorage] = await Promise.all([
    copyPostsRequest(stage, tab.page, 'dashboard'),
    tab.page.goto(url, { waitUntil: 'networkidle' }),
  ]);
  const storageState = await tab.page.context().storageState();
  await tab.close();
  const app: Visit = {
    url,
    device: { ...device, storageState },
    screen: { headline: '.headline-text', header, iconFont: 'trovane-icons' },
  };
  const bare: Visit = {
    url: stage.bareURL,
    device: { ...device, storageState: bareStorage },
    screen: { headline: bareHeadline },
  };
  return { app, bare };
}

/** Measures the first and the third load in a new profile. The browser only reuses compiled code from the third on. */
async function loadInNewProfile(stage: Stage, { url, device, screen }: Visit, link: Link): Promise<Loads> {
  const profile = await stage.newDiskProfile(device);
  const load = async (over: Link, settle = 0) => {
    const tab = await stage.newTab(profile);
    await tab.setLink(over);
    const result = await loadFirstPost(tab, url, screen);
    await tab.page.waitForTimeout(settle);
    await tab.page.close();
    return result;
  };
  const first = await load(link);
  await load('no limit', 500);
  const third = await load(link);
  await profile.close();
  return { 'nothing cached': first, cached: third };
}

function printRequests(title: string, loads: Loads) {
  if (!process.env.REQUESTS) return;
  for (const cache of caches) {
    const { milliseconds, requests } = loads[cache];
    printTable(`${title}, ${cache}: first post after ${amount(milliseconds, 'ms')}`, requests);
  }
}

function scriptRow(what: string, loads: Loads[], goal: number): Row {
  const kilobytes = median(loads.map(load => load['nothing cached'].scriptBytes)) / 1000;
  return {
    what: `compressed script until then, ${what}`,
    link: "phone's link",
    app: amount(kilobytes, 'kB', 1),
    goal: atMost(kilobytes, goal, 'kB'),
  };
}

export async function measureStart(stage: Stage) {
  const count = runs(5);
  const rows: Row[] = [];
  const scriptRows: Row[] = [];

  stage.demo.control({ flags: '-accessibility_header' });
  const visits = await prepare(stage, phone, '.page-header');
  for (const link of linkNames) {
    const isLimited = link === "phone's link";
    const loads = { app: [] as Loads[], bare: [] as Loads[] };
    // Alternately, so that other load on the machine affects both equally.
    for (let run = 0; run < count; run += 1)
      for (const kind of ['app', 'bare'] as const)
        loads[kind].push(await loadInNewProfile(stage, visits[kind], link));
    for (const cache of caches) {
      const [app, bare] = [loads.app, loads.bare].map(all =>
        median(all.map(load => load[cache].milliseconds)),
      );
      rows.push({
        what: `first readable post, ${cache}`,
        link,
        app: amount(app, 'ms'),
        'bare page': amount(bare, 'ms'),
        ratio: amount(app / bare, '×', 2),
        goal: isLimited ? atMost(app / bare, ratioGoals[cache], '×') : '',
      });
    }
    if (!isLimited) continue;
    scriptRows.push(scriptRow('phone', loads.app, 130));
    printRequests('Phone', loads.app[0]);
    printRequests('Bare page', loads.bare[0]);
  }

  for (const [what, flags, device, header] of [
    ['phone with "accessibility_header"', '+accessibility_header', phone, '.page-header-wrapper'],
    ['desktop', '-accessibility_header', desktop, '#header'],
  ] as const) {
    stage.demo.control({ flags });
    const loads = await loadInNewProfile(stage, (await prepare(stage, device, header)).app, "phone's link");
    scriptRows.push(scriptRow(what, [loads], 200));
    printRequests(what, loads);
  }

  printTable(`The start on a phone, signed in, with header and icons; medians of ${count} runs`, [
    ...rows,
    ...scriptRows,
  ]);
}
