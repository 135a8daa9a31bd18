/** The post toolbar's administration mode and the bulk operations, in the gallery. */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { findAccessibilityViolations } from './support/accessibility';
import { appForFile } from './support/appForFile';

/**
 * The tests share this app, but not its data or their page: both are renewed before each test, so
 * the tests do not depend on their order.
 */
const app = appForFile();
let page: Page;
beforeEach(async () => {
  app.demo.control({ reset: true });
  // With a fixed time zone, a time entered in the form equals the one in the saved UTC timestamp.
  page = await app.open('/gallery.html?section=post-administration', { timezoneId: 'UTC' });
});
// The page is undefined if the very first one could not be opened, and the cleanup must not hide
// that error.
afterEach(() => page?.context().close());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const inDialog = (name: string) => page.locator('.dialog.open').getByRole('button', { name, exact: true });
const bulk = (name: string) =>
  page.getByRole('group', { name: 'Selected posts' }).getByText(name, { exact: true });
/**
 * Matches a part of the text regardless of case, so 'good quarter' finds the post before and after
 * its title is changed.
 */
const row = (title: string) => page.getByRole('listitem').filter({ hasText: title });

/** Runs an action that saves a post, and returns the saved post from the response. */
async function saved(action: () => Promise<void>, path = /\/api\/(posts\/\w+|channels\/\w+\/articles)$/) {
  // Waiting starts before the action, or a fast response could be missed. The pattern is anchored
  // at the end, so requests to addresses below a post, such as its acknowledgements, do not count
  // as saving.
  const response = page.waitForResponse(
    found => found.request().method() === 'POST' && path.test(found.url()),
  );
  await action();
  return (await response).json();
}

async function expectAccessibleDialog() {
  expect(await findAccessibilityViolations(page, '.dialog.open')).toEqual([]);
}

test('an imported page is scheduled in a campaign, and the schedule is cancelled', async () => {
  // Keeps the demo's real answer, such as title and address, and replaces only the teaser and the
  // content.
  await page.route('**/api/embed?*', async route => {
    const response = await route.fetch();
    // Errors pass through unchanged, because the dialog has to show a message for the ftp address.
    if (!response.ok()) return route.fulfill({ response });
    const content = '<p>Text<img src="x" onerror="alert(1)"></p><p>R&amp;D</p><script>alert(2)</script>';
    await route.fulfill({ response, json: { ...(await response.json()), teaser: '', content } });
  });
  await button('Import webpage content').click();
  await page.getByLabel('Import url').fill('ftp://www.example.com');
  await page.getByText('The provided url could not be processed.').waitFor();
  expect(await inDialog('Import').isDisabled()).toBe(true);
  await page.getByLabel('Import url').fill('https://www.example.com/story');
  await page.getByText('A page of www.example.com').waitFor();
  // The preview is plain text: paragraphs are separated by a space, &amp; is decoded, and the
  // script leaves nothing behind.
  await page.getByText('Text R&D', { exact: true }).waitFor();
  await expectAccessibleDialog();
  await inDialog('Import').click();

  await page.locator('.campaigns').click();
  // Other lists on the page may have options too, so only those inside the campaign field count.
  // The entry for no campaign is skipped, since a campaignId is expected below.
  await page
    .getByRole('option')
    .filter({ hasNotText: 'No campaign' })
    .and(page.locator('.campaigns *'))
    .first()
    .click();
  await page.getByRole('switch', { name: 'Publish: Scheduled', exact: true }).press('Space');
  const start = page.locator('.plan-publish');
  // Day 15 of the next month lies in the future whatever today's date is, which scheduling needs.
  await start.locator('.react-datepicker__navigation--next').click();
  await start.locator('.react-datepicker__day--015').click();
  await start.getByLabel('Time').fill('07:45');
  expect(await findAccessibilityViolations(page, '.editor-toolbar')).toEqual([]);

  // 07:45 comes back unchanged because the page runs in UTC. In the content the image stays, but
  // its handler and the script element must be gone.
  expect(await saved(() => button(/^Schedule and notify readers by push/).click())).toMatchObject({
    published: expect.stringMatching(/-15T07:45:00.000Z$/),
    notificationChannels: ['push'],
    campaignId: expect.any(String),
    source: { name: 'A page of www.example.com', externalLink: 'https://www.example.com/story' },
    contents: {
      en_US: { title: 'A page of www.example.com', content: '<p>Text<img src="x"></p><p>R&amp;D</p>' },
    },
  });
  await page.getByText('Readers will be notified by push notification.').waitFor();
  await button('Cancel scheduling').click();
  await row('A page of').getByText('Draft').waitFor();
}, 60_000);

test('a published post shows its figures and exports who acknowledged it', async () => {
  await button(/^Please read/).click();
  const count = Number(await page.locator('.row-acknowledgements .value').textContent());
  await page.locator('.row-reach svg').waitFor();

  // Fails just one request, so the same button works when it is clicked again below.
  app.demo.control({ failures: [{ path: '/acknowledgements', method: 'GET', status: 500, times: 1 }] });
  await button('Export acknowledgements').click();
  await page.locator('.growl.error').waitFor();
  // After the failure the dialog must close by itself, or it would cover the button for the second
  // attempt.
  await page.locator('.dialog').waitFor({ state: 'detached' });

  await button('Export acknowledgements').click();
  await page.locator('.export-status .meta').waitFor();
  await expectAccessibleDialog();
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    page.getByText('Download CSV file').click(),
  ]);
  expect(download.suggestedFilename()).toMatch(/^k-vor_acknowledgements_export_\d{4}-\d\d-\d\d\.csv$/);
  const csv = await readFile(await download.path(), 'utf8');
  // The file starts with a byte order mark, by which spreadsheet programs recognise UTF-8. The dot
  // does not match line breaks, so the column names must be in the first line.
  expect(csv).toMatch(/^\uFEFF.*First name,Last name,/);
  // One line for each acknowledgement plus the header: a count of 12 needs 13 lines. Trimming
  // removes the final line break, which would otherwise count as one more.
  expect(csv.trimEnd().split('\n')).toHaveLength(count + 1);
  await inDialog('Close').click();
}, 60_000);

test('a copy carries unsaved changes, and a move saves them first', async () => {
  await button(/^A good quarter/).click();
  await page.getByLabel('Title').fill('A very good quarter');
  await button('Copy post').click();
  await expectAccessibleDialog();
  const copy = await saved(() => inDialog('Copy').click());
  // The copy has the title that was typed but not saved, and is a draft although the original is
  // published.
  expect([copy.contents.en_US.title, copy.published]).toEqual(['A very good quarter', undefined]);

  await button('Move post').click();
  await page.locator('.dialog.open select').selectOption({ label: 'Plant South' });
  // Moving first saves the text and then changes the channel, so the second request is recognised
  // by the channelID in its body.
  const moved = page.waitForResponse(response => !!response.request().postData()?.includes('channelID'));
  await inDialog('Move').click();
  expect(await (await moved).json()).toMatchObject({
    published: expect.any(String),
    contents: { en_US: { title: 'A very good quarter' } },
    channel: { config: { localization: { en_US: { title: 'Plant South' } } } },
  });
  await row('good quarter').waitFor({ state: 'detached' });
}, 60_000);

test('several posts are unpublished, published and, after a failure, deleted', async () => {
  const rows = [row('The new pass road'), row('Seven minutes')];
  for (const entry of rows) await entry.getByRole('checkbox').check();
  // The order matters, because the posts are published at the start and must be drafts before they
  // can be published again.
  for (const [operation, status] of [
    ['Unpublish', 'Draft'],
    ['Publish', 'Published'],
  ]) {
    await bulk(operation).click();
    await expectAccessibleDialog();
    await inDialog(operation).click();
    for (const entry of rows) await entry.getByText(status).waitFor();
  }

  // Two posts are deleted, but only one request fails, so the operation succeeds in part.
  app.demo.control({ failures: [{ path: '/api/posts/', method: 'DELETE', status: 500, times: 1 }] });
  await bulk('Delete').click();
  await inDialog('Move to trash').click();
  await page.locator('.growl.error').waitFor();
  // The dialog has stayed open after the error, and the same button repeats the deletion for what
  // is left.
  await inDialog('Move to trash').click();
  await page.getByText('Moved to trash').waitFor();
  for (const entry of rows) await entry.waitFor({ state: 'detached' });
}, 60_000);
