/** What every measurement runs on: a demo backend of its own on three origins, a browser, and a link between them. */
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
  /** Milliseconds of work on the page's main thread so far. Other load on the machine hardly changes it. */
  getCpuTime(): Promise<number>;
  /** With its profile. */
  close(): Promise<void>;
}

async function setUp(profile: BrowserContext): Promise<BrowserContext> {
  // Functions that run in the page were compiled with a helper that the page does not have.
  await profile.addInitScript('globalThis.__name = value => value');
  profile.setDefaultTimeout(60_000);
  return profile;
}

export class Stage {
  /** Of the newest tab; one is measured at a time. */
  private link: Link = 'no limit';

  static async start(): Promise<Stage> {
    const demo = await startDemo({ splitOrigins: true, distDir: process.env.DIST_DIR ?? 'dist' });
    // Served by the same code as the app's start page, so with the same compression and cache rules.
    const bareServer = await startDemo({ splitOrigins: true, distDir: 'bench/bare' });
    demo.backend.state.settings.appOrigins.push(bareServer.url);
    return new Stage(demo, bareServer, await chromium.launch(getLaunchOptions()));
  }

  private constructor(
    readonly demo: Demo,
    private readonly bareServer: Demo,
    readonly browser: Browser,
  ) {
    // The browser's throttling leaves preflights out, so the backend holds them back itself.
    const { fetch } = demo.backend;
    demo.backend.fetch = async request => {
      if (request.method === 'OPTIONS') await setTimeout(links[this.link].latency);
      return fetch(request);
    };
  }

  get bareURL() {
    return this.bareServer.url;
  }

  /** With no cached file, preflight or connection. */
  async newProfile(device: BrowserContextOptions): Promise<BrowserContext> {
    return setUp(await this.browser.newContext({ locale: 'en-US', ...device }));
  }

  /**
   * The same in a browser of its own, with the profile on disk as people have it. The others are private windows, for
   * which the browser keeps no compiled code.
   */
  async newDiskProfile({ storageState, ...device }: BrowserContextOptions): Promise<BrowserContext> {
    const options = { ...getLaunchOptions(), locale: 'en-US', ...device };
    // Without a name the folder is a temporary one.
    const profile = await chromium.launchPersistentContext('', options);
    if (storageState) await profile.setStorageState(storageState);
    return setUp(profile);
  }

  /** Its process is already running (for an empty page of the same site), so the browser's own start is not measured. */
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
        // Without buffers: the inspector would copy and decode every response on the page's main thread.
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

  /** The app with somebody signed in and its start finished. */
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
