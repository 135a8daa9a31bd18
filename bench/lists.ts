/** Opens the app's long lists, and scrolls through them. */
import type { BrowserContextOptions } from 'playwright-core';
import { menuId } from '../demo/ids';
import { chatPath, goTo, groupID } from '../e2e/support/chat';
import { copyPostsRequest } from './barePage';
import type { Stage, Tab } from './stage';

export interface List {
  /**
   * Handed to the demo backend before the app opens. A list without flags leaves those in force
   * that an earlier list set on the same stage.
   */
  flags?: string;
  /** Matches the URLs from which the list's pages are loaded. */
  pages: RegExp;
  /**
   * Selector of a single entry. `openList` waits until four match, and `scrollThrough` starts at
   * the first match to find the element that scrolls.
   */
  entry: string;
  /** Older entries are loaded at the top. */
  isUpwards?: boolean;
  open(stage: Stage, device: BrowserContextOptions): Promise<Tab>;
}

const openPath = (path: string) => async (stage: Stage, device: BrowserContextOptions) => {
  const tab = await stage.openApp(device);
  await goTo(tab.page, path);
  return tab;
};

/**
 * The event is dispatched directly, so Playwright does not first wait for the element to be
 * visible or uncovered.
 */
const showPosts = ({ page }: Tab) => page.locator('[data-feed-type=posts]').first().dispatchEvent('click');

/**
 * Has no `entry`, because each variant of the feed marks its posts differently and must add its
 * own selector.
 */
const feed = {
  pages: /\/posts\?/,
  async open(stage: Stage, device: BrowserContextOptions) {
    const tab = await stage.openApp(device);
    await showPosts(tab);
    return tab;
  },
};
const directory = {
  pages: /\/users\?/,
  entry: '.user-item',
  open: openPath(`/content/network/${menuId('people')}`),
};

export const conversation: List = {
  pages: /\/messages\?/,
  entry: '.conversation .post',
  isUpwards: true,
  open: openPath(chatPath(groupID('Hangar 2'))),
};

export const lists: { [name: string]: List } = {
  'bare page': {
    ...feed,
    flags: '-quellish_news_feed',
    entry: 'article',
    async open(stage, device) {
      const app = await stage.openApp(device);
      // The wait is set up before the click, as the request could otherwise leave before anything
      // listens for it. The bare page then gets it through the storage state of a new profile.
      const [storageState] = await Promise.all([copyPostsRequest(stage, app.page, 'posts'), showPosts(app)]);
      await app.close();
      const tab = await stage.newTab(await stage.newProfile({ ...device, storageState }));
      await tab.page.goto(stage.bareURL);
      return tab;
    },
  },
  'older feed': { ...feed, flags: '-quellish_news_feed', entry: '.feed-type-posts .feed-post' },
  'virtualised feed': { ...feed, flags: '+quellish_news_feed', entry: '[role=feed] .news-feed-post' },
  conversation,
  'directory with filters': { ...directory, flags: '+new_employee_dir' },
  'plain directory': { ...directory, flags: '-new_employee_dir' },
};

export async function openList(stage: Stage, list: List, device: BrowserContextOptions): Promise<Tab> {
  if (list.flags) stage.demo.control({ flags: list.flags });
  const tab = await list.open(stage, device);
  // The index starts at 0, so this waits for the fourth entry, which need not be visible.
  await tab.page.locator(list.entry).nth(3).waitFor({ state: 'attached' });
  await tab.page.waitForTimeout(1000);
  return tab;
}

export interface Frames {
  shown: number;
  dropped: number;
}

/** Scrolls by `step` pixels per frame until `count` more entries have been loaded. */
export async function scrollThrough({ page }: Tab, list: List, count: number, step: number): Promise<Frames> {
  // A handle, not a copy: the loop goes on in the page and updates this object while the benchmark
  // waits for responses.
  const scrolling = await page.evaluateHandle(
    ([selector, distance]) => {
      const entry = document.querySelector(selector);
      let scroller = entry?.parentElement;
      // Climbs to the nearest ancestor that can scroll vertically. If there is none, or it is the
      // root or the body, the window is scrolled instead.
      while (scroller && !/auto|scroll/.test(getComputedStyle(scroller).overflowY))
        scroller = scroller.parentElement;
      const target = !scroller || scroller.matches('html, body') ? window : scroller;
      const state = { shown: 0, dropped: 0, isOn: true };
      let last: number | undefined;
      const onFrame = (now: number) => {
        if (!state.isOn) return;
        state.shown += 1;
        // A gap of 50 ms is three frames of 16.7 ms, so two were dropped. The first frame has no
        // predecessor: its gap is 0, and `Math.max` turns the resulting -1 into 0.
        state.dropped += Math.max(0, Math.round((now - (last ?? now)) / (1000 / 60)) - 1);
        last = now;
        target.scrollBy(0, distance);
        requestAnimationFrame(onFrame);
      };
      requestAnimationFrame(onFrame);
      return state;
    },
    [list.entry, list.isUpwards ? -step : step] as const,
  );
  let loaded = 0;
  await page.waitForResponse(
    async response => {
      // Counts only what arrives after the scrolling began, in whole pages: for 100 entries in
      // pages of 15, it stops at 105.
      if (list.pages.test(response.url())) loaded += (await response.json()).data.length;
      return loaded >= count;
    },
    { timeout: 600_000 },
  );
  // Clearing `isOn` makes the next frame return without requesting another, which ends the loop.
  // The same call hands back the counts.
  return scrolling.evaluate(state => Object.assign(state, { isOn: false }));
}
