/** The environment of a measurement: a demo backend on three origins, a browser, and a throttled connection. */
import { setTimeout } from 'node:timers/promises';
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  type CDPSession,
  chromium,
  type Page,
} from 'playwright-core';
import { present } from '../demo/present';
import { type Demo, startDemo } from '../demo/server';
import { signIn } from '../e2e/support/signIn';
import { getLaunchOptions } from '../scripts/chromium';

export const links = {
  "phone's link": { latency: 150, downloadThroughput: 1_600_000 / 8, uploadThroughput: 750_000 / 8 },
  'no limit': { latency: 0, downloadThroughput: -1, uploadThroughput: -1 },
};
export type Link = keyof typeof links;
export const linkNames = Object.keys(links) as Link[];

export interface Tab {
  page: Page;
  devtools: CDPSession;
  setLink(link: Link): Promise<void>;
  /** The CPU time of the page's main thread in milliseconds. Hardly affected by other load on the machine. */
  getCpuTime(): Promise<number>;
  /** Also closes the tab's profile. */
  close(): Promise<void>;
}

async function setUp(profile: BrowserContext): Promise<BrowserContext> {
  // esbuild inserts calls of this helper into functions, also into those that Playwright runs in the page.
  await profile.addInitScript('globalThis.__name = value => value');
  profile.setDefaultTimeout(60_000);
  return profile;
}

export class Stage {
  /** The connection of the newest tab. Only one tab is measured at a time. */
  private link: Link = 'no limit';

  static async start(): Promise<Stage> {
    const demo = await startDemo({ splitOrigins: true, distDir: process.env.DIST_DIR ?? 'dist' });
    // Served by a demo backend, too, so that compression and cache headers are the same as for the app.
    const bareServer = await startDemo({ splitOrigins: true, distDir: 'bench/bare', policy: '' });
    demo.backend.state.settings.appOrigins.push(bareServer.url);
    return new Stage(demo, bareServer, await chromium.launch(getLaunchOptions()));
  }

  private constructor(
    readonly demo: Demo,
    private readonly bareServer: Demo,
    readonly browser: Browser,
  ) {
    // The browser does not throttle preflight requests, so the backend delays them.
    const { fetch } = demo.backend;
    demo.backend.fetch = async request => {
      if (request.method === 'OPTIONS') await setTimeout(links[this.link].latency);
      return fetch(request);
    };
  }

  get bareURL() {
    return this.bareServer.url;
  }

  /** Creates a profile without cached files, preflights or connections. */
  async newProfile(device: BrowserContextOptions): Promise<BrowserContext> {
    return setUp(await this.browser.newContext({ locale: 'en-US', ...device }));
  }

  /**
   * Creates a profile on disk, in a separate browser. The other profiles are private windows, for which the browser
   * does not cache compiled code.
   */
  async newDiskProfile({ storageState, ...device }: BrowserContextOptions): Promise<BrowserContext> {
    const options = { ...getLaunchOptions(), locale: 'en-US', ...device };
    // An empty path means a temporary folder.
    const profile = await chromium.launchPersistentContext('', options);
    if (storageState) await profile.setStorageState(storageState);
    return setUp(profile);
  }

  /** Opens a page of the same site first, so that the start of the tab's process is not measured. */
  async newTab(profile: BrowserContext): Promise<Tab> {
    const page = await profile.newPage();
    const devtools = await profile.newCDPSession(page);
    this.link = 'no limit';
    await page.goto(this.bareServer.mediaURL);
    return {
      page,
      devtools,
      setLink: async link => {
        this.link = link;
        // With buffers, the inspector would copy and decode each response on the page's main thread.
        await devtools.send('Network.enable', { maxTotalBufferSize: 0, maxResourceBufferSize: 0 });
        await devtools.send('Network.emulateNetworkConditions', { offline: false, ...links[link] });
      },
      async getCpuTime() {
        await devtools.send('Performance.enable');
        const { metrics } = await devtools.send('Performance.getMetrics');
        return 1000 * present(metrics.find(({ name }) => name === 'ThreadTime')).value;
      },
      close: () => profile.close(),
    };
  }

  /** Opens the app in a new profile, signs a user in, and waits until the start is complete. */
  async openApp(device: BrowserContextOptions, userName?: string): Promise<Tab> {
    const tab = await this.newTab(await this.newProfile(device));
    await tab.page.goto(this.demo.url);
    await signIn(tab.page, userName);
    await tab.page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
    return tab;
  }

  async close() {
    await this.browser.close();
    await Promise.all([this.demo.close(), this.bareServer.close()]);
  }
}
