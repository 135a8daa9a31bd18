/** Comments and replies. Ada is a reader, Jonas is also a moderator of the channel. */
import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { findAccessibilityViolations } from './support/accessibility';
import { phone } from './support/app';
import { appForFile, openForTests } from './support/appForFile';
import { becomes } from './support/becomes';
import { signIn } from './support/signIn';

/**
 * The pages of Ada and Jonas are opened once and used by several tests, so what one test writes is
 * still there in the next.
 */
const app = appForFile();
let ada: Page;
let jonas: Page;
openForTests(app, async () => {
  [ada, jonas] = await Promise.all([openThread('ada.brandt'), openThread('jonas.weber')]);
});

/** Returns the post with the most comments. */
function getPostID(): string {
  const counts = new Map<string, number>();
  // Counted anew at each call, as the tests add comments to this very post. On a tie the earlier
  // entry wins, because only a greater count replaces it: of 3, 5 and 5, the first 5 is taken.
  // Without any comments, `reduce` throws.
  for (const { postID } of app.demo.backend.state.comments.values())
    counts.set(postID, (counts.get(postID) ?? 0) + 1);
  return [...counts].reduce((most, entry) => (entry[1] > most[1] ? entry : most))[0];
}

async function openThread(userName: string, options?: BrowserContextOptions): Promise<Page> {
  const page = await app.open('/', options);
  // Set before signing in, so it covers the first load too, when several pages open at the same
  // time.
  page.setDefaultTimeout(25_000);
  await signIn(page, userName);
  await openPost(page);
  return page;
}

async function openPost(page: Page) {
  await page.goto(`${app.demo.url}/content/news/article/${getPostID()}`);
  // Waits for a comment, so this function is of no use where comments are meant to fail. The last
  // test therefore goes to the post by itself.
  await page.locator('.comment').first().waitFor();
}

const thread = '.feed-styling > .comments-section';
/**
 * Matches part of the text, so tests need wording that occurs in no other comment. A reply is not
 * inside the comment it answers: a search for its text finds one element.
 */
const find = (page: Page, text: string) => page.locator('.comment', { hasText: text });
const compose = (page: Page) => page.getByLabel('Write a comment ...');
const choose = async (comment: Locator, action: string) => {
  await comment.getByRole('button', { name: 'Comment options' }).click();
  // The action is searched for on the whole page, since the menu need not be inside the comment.
  await comment.page().getByRole('button', { name: action }).click();
};
const hasFocus = (element: Locator) => element.evaluate(node => node === document.activeElement);

async function write(page: Page, text: string) {
  await compose(page).fill(text);
  await page.locator(`${thread} > form .save-comment`).click();
  // Looks for the first line only, so the search does not depend on how line breaks and links are
  // displayed.
  await find(page, text.split('\n')[0]).waitFor();
}

test('two people write comments and replies', async () => {
  // The markup has to appear as plain text. If it became an element, its error handler would set
  // the title to "1", which the end of the test rules out. The address follows it directly and
  // still has to become a link.
  await write(ada, 'Who has a seat free?\n<img src=x onerror="document.title=1">https://k-vor.example/map');
  await becomes(() => compose(ada).inputValue(), '');
  const address = find(ada, 'Who has a seat free?').locator('p a');
  expect(await address.getAttribute('href')).toBe('https://k-vor.example/map');

  await openPost(jonas);
  const question = find(jonas, 'Who has a seat free?');
  // At its upper edge, which the text above could cover.
  await question.getByRole('button', { name: 'Like' }).click({ position: { x: 8, y: 2 } });
  await question.getByText('1', { exact: true }).waitFor();
  await question.getByRole('button', { name: 'Reply' }).click();
  // Typed without a click into the field, so the button must have moved the focus there.
  await jonas.keyboard.type('I have.');
  await jonas.locator('.comment-replies .save-comment:visible').click();
  await becomes(() => hasFocus(find(jonas, 'I have.')), true);

  await openPost(ada);
  await find(ada, 'I have.').waitFor();
  await choose(find(ada, 'Who has a seat free?'), 'Edit comment');
  const field = ada.getByLabel('Edit comment');
  expect(await field.inputValue()).toContain('\n<img');
  // The caret has to be at the end of the existing text, or the addition would land in front of
  // it.
  await ada.keyboard.type(' Anybody?');
  expect(await field.inputValue()).toMatch(/ Anybody\?$/);
  await field.fill('Found one, thank you!');
  expect(await findAccessibilityViolations(ada)).toEqual([]);
  await ada.getByRole('button', { name: 'Save' }).click();
  // Editing must keep the like that Jonas gave, and the reply below it.
  await find(ada, 'Found one, thank you!').getByText('1', { exact: true }).waitFor();
  expect(await find(ada, 'I have.').count()).toBe(1);
  expect(await ada.title()).not.toBe('1');
});

test('a comment is translated, hidden, shown again and deleted with the keyboard alone', async () => {
  const id = await find(jonas, 'Ich biete gern Norwegisch an.').first().getAttribute('data-comment-id');
  // Found by ID from here on, because translating and hiding change the text that was searched
  // for.
  const comment = jonas.locator(`[data-comment-id="${id}"]`);
  const text = comment.locator('p');
  await comment.getByRole('button', { name: 'See translation' }).press('Enter');
  // The button that was pressed is replaced by another. The focus has to move to it, or the next
  // Enter would go nowhere.
  await becomes(() => hasFocus(comment.getByRole('button', { name: 'See original' })), true);
  expect(await text.textContent()).not.toBe('Ich biete gern Norwegisch an.');
  await jonas.keyboard.press('Enter');
  await becomes(() => text.textContent(), 'Ich biete gern Norwegisch an.');

  const chooseByKey = async (...actions: string[]) => {
    await comment.getByRole('button', { name: 'Comment options' }).press('Enter');
    // Takes the last match, because a dialog that opens later can contain a button with the same
    // name as one below it.
    for (const name of actions) await jonas.getByRole('button', { name }).last().press('Enter');
    await becomes(() => jonas.locator('.dialog').count(), 0);
    return comment.getAttribute('aria-label');
  };
  expect(await chooseByKey('Hide comment')).toBe('Hidden comment by Birgit Sandvik');
  expect(await findAccessibilityViolations(jonas)).toEqual([]);
  expect(await chooseByKey('Show comment again')).toBe('Comment by Birgit Sandvik');
  // The response to the first attempt is lost.
  app.demo.control({ failures: [{ path: `/comments/${id}`, method: 'DELETE', proxy: 'closed', times: 1 }] });
  // The second "Move to trash" repeats the attempt whose response was lost. It has to end with a
  // deleted comment, even if the first request had already done its work.
  expect(await chooseByKey('Delete', 'Move to trash', 'Move to trash')).toBe(
    'Deleted comment by Birgit Sandvik',
  );
  await becomes(() => jonas.locator('.comment:focus').count(), 1);
});

test('a picture is attached, opened full screen, and removed again', async () => {
  // Waiting starts before the click, since the event would otherwise be missed.
  const picking = ada.waitForEvent('filechooser');
  await ada.locator(`${thread} > form`).getByRole('button', { name: 'Add image' }).click();
  await (await picking).setFiles('public/img/shared/favicon-192x192.png');
  await ada.locator('form .comment-image').waitFor();
  await write(ada, 'Look at this');
  await becomes(() => ada.locator('form .comment-image').count(), 0);

  const comment = find(ada, 'Look at this');
  await comment.getByRole('button', { name: 'An image' }).press('Enter');
  await ada.locator('.pswp').waitFor();
  // Called again until the viewer is gone, so Escape is repeated in case it comes too early, while
  // the viewer is still opening.
  const closeViewer = async () => {
    await ada.keyboard.press('Escape');
    return ada.locator('.pswp').count();
  };
  await becomes(closeViewer, 0);

  await choose(comment, 'Edit comment');
  await comment.getByRole('button', { name: 'Remove image' }).click();
  await comment.getByRole('button', { name: 'Save' }).click();
  await becomes(() => comment.locator('form, .comment-image').count(), 0);
});

test('on a phone, loading comments does not scroll, and a draft survives errors and rotation', async () => {
  const page = await openThread('ada.brandt', phone);
  const comments = page.locator(`${thread} > .comments-list > .comment`);
  // A handle stays with this element. A locator would find the first comment anew and, after
  // loading, return an older one above it.
  const first = await comments.first().elementHandle();
  const button = page.getByRole('button', { name: 'Show older comments' });
  await button.scrollIntoViewIfNeeded();
  const before = await first?.boundingBox();
  await button.press('Enter');
  await becomes(() => comments.count(), 15);
  // With 0 digits, a shift of less than half a pixel is accepted. The older comments are inserted
  // above, so the page has to make up for their height.
  expect((await first?.boundingBox())?.y).toBeCloseTo(before?.y ?? 0, 0);
  await becomes(() => hasFocus(button), true);

  // 419 characters, enough to fill many lines on a narrow screen.
  const text = 'A long text about the way to work. '.repeat(12).trim();
  const send = page.locator(`${thread} > form .save-comment`);
  await compose(page).fill(text);
  await page.context().setOffline(true);
  await send.click();
  await page.locator('.growl').waitFor();
  await page.context().setOffline(false);
  expect(await compose(page).inputValue()).toBe(text);

  await page.setViewportSize({ width: 844, height: 390 });
  // Loads the page again in landscape, so the draft must come from storage and not from the field.
  await openPost(page);
  await becomes(() => compose(page).inputValue(), text);
  await page.setViewportSize({ width: 390, height: 844 });
  // Turning back makes the lines shorter and the text higher. The field has to grow with it, or
  // part of the draft would be hidden.
  const isCut = () => compose(page).evaluate(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight);
  await becomes(isCut, false);
  expect(await findAccessibilityViolations(page, '.page.post')).toEqual([]);
  await send.click();
  await find(page, text).waitFor();
  await becomes(() => compose(page).inputValue(), '');
}, 60_000);

test('comments that did not load appear once the connection is back', async () => {
  await ada.route(/\/comments\?/, route => route.abort());
  await ada.goto(`${app.demo.url}/content/news/article/${getPostID()}`);
  await ada.locator('.growl').waitFor();
  expect(await ada.locator('.comment').count()).toBe(0);
  // The route has to be gone before the event, or the new attempt would fail like the first.
  await ada.unrouteAll({ behavior: 'wait' });
  // The requests were merely aborted and the browser was never offline, so it sends no such event
  // by itself.
  await ada.evaluate(() => window.dispatchEvent(new Event('online')));
  await ada.locator('.comment').first().waitFor();
});
