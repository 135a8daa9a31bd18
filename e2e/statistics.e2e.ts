/** The statistics of a post, for editors. */
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import type { StoredPost } from '../demo/state';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { startAs } from './support/editor';

/**
 * Checks the statistics of one post against a demo backend, first as a desktop dialog and then as
 * a phone page. Both tests share the app and the post, which is picked once from the backend's
 * state and changed there directly, without a request. Each test signs in, visits the post, waits
 * until that visit is tracked, and only then opens the statistics. Changes made by the first test
 * are still there in the second, which therefore expects no exact figures.
 */
const app = appForFile();
let post: StoredPost;
beforeAll(() => {
  // This hook must be registered after `appForFile`, whose own hook fills `app`; before that,
  // `app.demo` is undefined.
  post = [...app.demo.backend.state.posts.values()].find(({ acknowledgingEnabled }) => acknowledgingEnabled)!;
});

async function visitPost(page: Page) {
  // Waiting starts before the navigation, because a response that arrives earlier would be missed.
  const tracked = page.waitForResponse(response => !!response.request().postData()?.includes('show article'));
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), post.id);
  await tracked;
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
}

/**
 * A click on a locator with several matches throws, hence `last`.
 */
const openStatistics = (page: Page) => page.locator('.statistics-link:visible').last().click();

test('the figures count what people did, and lead to the people', async () => {
  // The visit below adds one to each figure: 9 visits become 10, and 7 visitors become 8.
  Object.assign(post, { visits: 9, visitorIDs: post.likes.slice(0, 7) });
  const page = await startAs(app, desktop, 'mira.okafor');
  await visitPost(page);
  // Others like the post, or no longer like it, while it is open.
  post.likes = post.likes.slice(0, 4);
  await openStatistics(page);
  const dialog = page.getByRole('dialog', { name: 'Statistics' });
  // 4 likes among 8 visitors are 50%. The likes were cut after the post was shown, so this figure
  // can't come from the earlier number.
  await dialog.getByText('50% liked this').waitFor();
  await dialog.getByText(/^8 of \d+ potential visitors$/).waitFor();
  const labels = await dialog.locator('.label').allTextContents();
  expect(labels).toEqual(expect.arrayContaining(['10 Visits', '8 Visitors', '4 Likes']));
  expect(await dialog.locator('.key-likes .label.inside').count()).toBe(0);
  expect(await dialog.locator('.key-acknowledges .label.inside').count()).toBe(1);
  expect(await findAccessibilityViolations(page, '.dialog')).toEqual([]);

  await dialog.getByRole('button', { name: /users who liked/ }).press('Enter');
  await expect.poll(() => page.locator('.user-list-item').count()).toBe(4);
  await page.context().close();
});

test('on a phone a failure is shown, and the next opening works', async () => {
  const page = await startAs(app, phone);
  await visitPost(page);
  // With `times: 1` only the first request fails, so the second opening gets real figures without
  // resetting the demo.
  app.demo.control({ failures: [{ path: '/analytics/posts/stats', method: 'GET', status: 500, times: 1 }] });
  await openStatistics(page);
  const statistics = page.locator('.page.statistics');
  await statistics.getByText('An error occurred while loading the statistics.').waitFor();
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
  await statistics.getByRole('button').first().press('Enter');
  // The locator would also match the failed page, so that page must be gone before the statistics
  // are opened again.
  await statistics.waitFor({ state: 'detached' });

  await openStatistics(page);
  await statistics.getByText('% liked this').waitFor();
  expect(await findAccessibilityViolations(page, '.page.statistics')).toEqual([]);
  await page.context().close();
});
