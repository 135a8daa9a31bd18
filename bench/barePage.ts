/** Prepares `bare/index.html`, the minimal page for comparison. It sends the same request for posts as the app. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import type { Stage } from './stage';

export const bareHeadline = 'article h2';

/** Waits for the app's first request for posts, and returns a storage state that contains it for the bare page. */
export async function copyPostsRequest(
  stage: Stage,
  app: Page,
  feedType: 'dashboard' | 'posts',
): Promise<BrowserContextOptions['storageState']> {
  const request = await app.waitForRequest(new RegExp(`/api/menu/\\w+/${feedType}\\?.*offset=0`));
  const headers = Object.entries(request.headers()).filter(([name]) => /trovane|^accept$/.test(name));
  const value = JSON.stringify({ url: request.url(), headers: Object.fromEntries(headers) });
  return { cookies: [], origins: [{ origin: stage.bareURL, localStorage: [{ name: 'request', value }] }] };
}
