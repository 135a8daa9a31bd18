/**
 * Starts the built app with a demo backend, and a browser. Each test file has its own backend, so that tests can change
 * flags, failures and users without affecting other files. As in production, the app (`demo.url`), the API
 * (`demo.apiURL`) and the media (`demo.mediaURL`) have different origins.
 */
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from 'playwright-core';
import { findUndocumented } from '../../demo/documentedRequests';
import { type Demo, startDemo } from '../../demo/server';
import { getLaunchOptions } from '../../scripts/chromium';
import { watchPolicy } from './policyViolations';

export const phone: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  userAgent:
    'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Mobile Safari/537.36',
};
export const desktop: BrowserContextOptions = { viewport: { width: 1440, height: 900 } };

/** Called with each new browser context. */
export const contextWatchers = new Set<(context: BrowserContext) => Promise<void>>();

export interface TestApp {
  demo: Demo;
  browser: Browser;
  /** Opens a page in a new browser context. Uncaught errors of the page are thrown by `close`. */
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
      watchPolicy(context, violation => failures.push(`${path}: ${violation}`));
      watchRequests(context, demo, request => failures.push(`docs/backend.md does not describe ${request}`));
      for (const watch of contextWatchers) await watch(context);
      await before?.(context);
      const page = await context.newPage();
      page.on('pageerror', error => failures.push(`${path}: ${error.stack ?? error.message}`));
      await page.goto(new URL(path, demo.url).href);
      return page;
    },
    async close() {
      await browser.close();
      await demo.close();
      if (failures.length) throw new Error(`Uncaught errors in the page:\n${failures.join('\n')}`);
    },
  };
}

/** Reports requests to the backend that its document does not describe. */
function watchRequests(context: BrowserContext, demo: Demo, report: (request: string) => void) {
  context.on('request', request => {
    // The browser's own question before a request to another origin, which is seen while a test intercepts requests.
    if (request.method() === 'OPTIONS') return;
    const url = new URL(request.url());
    if (url.origin !== demo.apiURL || !/^\/(api|auth|tracking|redirect)\//.test(url.pathname)) return;
    const missing = findUndocumented(request.method(), url);
    if (missing) report(missing);
  });
}
