/**
 * What every browser test starts from: the built app in front of its own demo backend, and a browser. Each test file
 * has its own backend, so that tests can switch flags, failures and people without disturbing each other. App
 * (`demo.url`), API (`demo.apiURL`) and media (`demo.mediaURL`) are three origins, as they are at a customer.
 */
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from 'playwright-core';
import { type Demo, startDemo } from '../../demo/server';
import { getLaunchOptions } from '../../scripts/chromium';

export const phone: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  userAgent:
    'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Mobile Safari/537.36',
};
export const desktop: BrowserContextOptions = { viewport: { width: 1440, height: 900 } };

export interface TestApp {
  demo: Demo;
  browser: Browser;
  /** A fresh visitor; errors of the page fail the test at `close`. */
  open(
    path?: string,
    options?: BrowserContextOptions & { before?(context: BrowserContext): Promise<void> },
  ): Promise<Page>;
  close(): Promise<void>;
}

export async function startApp({ splitOrigins = true } = {}): Promise<TestApp> {
  const demo = await startDemo({ splitOrigins, distDir: process.env.DIST_DIR ?? '.cache/e2e' });
  const browser = await chromium.launch(getLaunchOptions());
  const failures: string[] = [];
  return {
    demo,
    browser,
    async open(path = '/', { before, ...options } = {}) {
      const context = await browser.newContext({ locale: 'en-US', ...desktop, ...options });
      await before?.(context);
      const page = await context.newPage();
      page.on('pageerror', error => failures.push(`${path}: ${error.stack ?? error.message}`));
      await page.goto(new URL(path, demo.url).href);
      return page;
    },
    async close() {
      await browser.close();
      await demo.close();
      if (failures.length) throw new Error(`Errors escaped the page:\n${failures.join('\n')}`);
    },
  };
}
