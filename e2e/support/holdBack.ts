import type { Page } from 'playwright-core';

/** Returns a promise with which tests delay requests, and the function that resolves it. */
export function createGate() {
  let release = () => {};
  const released = new Promise<void>(resolve => {
    release = resolve;
  });
  return { released, release };
}

/** Delays the requests until the returned function is called. */
export async function holdBack(page: Page, url: string | RegExp) {
  const { released, release } = createGate();
  // If the user has left meanwhile, the request has been aborted.
  await page.route(url, route => released.then(() => route.continue()).catch(() => {}));
  return release;
}
