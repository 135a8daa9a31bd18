/** Sets up the page that the app is compared with (`bare/index.html`): it repeats the app's own request for the posts. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import type { Stage } from './stage';

export const bareHeadline = 'article h2';

/** Waits for the app to ask for its first posts; returns the storage with which the bare page asks for the same. */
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
