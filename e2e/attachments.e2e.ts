/** Pictures and files of a post, from a separate media host and from the app's origin. */
import { expect, onTestFinished, test } from 'vitest';
import { phone, startApp } from './support/app';
import { signIn } from './support/signIn';

/**
 * Leaves the page on the article with its PDF attachment shown, which both tests start from.
 */
async function openPostWithFile(splitOrigins: boolean) {
  const app = await startApp({ splitOrigins });
  // Registered right after the start, so the app is closed even if a later step of the setup
  // fails.
  onTestFinished(() => app.close());
  // Searches the serialized posts for the file name, so it works wherever in the post the
  // attachment is stored.
  const post = [...app.demo.backend.state.posts.values()].find(stored =>
    JSON.stringify(stored).includes('Shuttle-timetable.pdf'),
  );
  const page = await app.open('/', phone);
  await signIn(page);
  // `void` discards what `goTo` returns, so `evaluate` does not wait for it. The wait for the
  // attachment below is what shows that the article has opened.
  await page.evaluate(id => void NavigationMgr.goTo(`/content/news/article/${id}`), post?.id);
  await page.locator('.page.post .attachment.pdf').waitFor();
  return { app, page };
}

test("pictures from the branch's media host are requested in the size that the screen needs", async () => {
  const { app, page } = await openPostWithFile(true);
  // Matches only images whose address starts with the media host and contains a transformation, so
  // an unscaled picture would not count.
  const resized = `.feed-post img[src^="${app.demo.mediaURL}/"][src*="b_rgb:"]`;
  // Polls because the images are added after the page has opened, and a single count could come
  // too early.
  await expect.poll(() => page.locator(resized).count(), { timeout: 10_000 }).toBeGreaterThan(0);
});

test.each([
  ['its own', true],
  ["the app's", false],
])('an attachment on %s origin opens, and the post stays', async (_origin, splitOrigins) => {
  const { page } = await openPostWithFile(splitOrigins);
  // Starts listening before the click, as the request could otherwise be over before anyone waits
  // for it. Listening on the context also catches a request made by a new tab.
  const file = page.context().waitForEvent('request', request => request.url().includes('timetable.pdf'));
  await page.locator('.page.post .attachment.pdf').click();
  await file;
  // Checks that opening the file has not navigated the app away from the post.
  expect(await page.locator('.page.post').count()).toBe(1);
});
