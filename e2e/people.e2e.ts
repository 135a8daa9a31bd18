/** Finding colleagues in the three people directories. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { menuId } from '../demo/data/installations';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { signIn } from './support/signIn';

/**
 * Runs the same tasks, such as searching, scrolling and coming back from a profile, against the
 * different people directories. Flags choose the directory: without any the new one opens, and the
 * tests for the others switch it off. Flags, failures and company size are set through the demo's
 * control before openDirectory, which signs in and navigates to the page. The results are then
 * read from the rendered rows and polled with becomes.
 */
const app = appForFile({ isolate: true });

const DIRECTORY = `/content/network/${menuId('people')}`;
/**
 * Reads the rows that are in the document, which in a long list may be fewer than those loaded.
 */
const names = (page: Page) => page.locator('.user-item h3').allTextContents();
const searchField = (page: Page) => page.locator('.page.network input');
/**
 * A string matches as a part of the name, so "Department" also finds "Department 1". Where several
 * buttons match, the last in the document is used.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();
/**
 * Either the window or the page's content element scrolls, depending on the layout, so both are
 * moved. The browser limits the offset to the real end.
 */
const scrollToEnd = (page: Page) =>
  page.evaluate(() => {
    window.scrollTo(0, 1e7);
    document.querySelector('.page.network .page-content')?.scrollTo(0, 1e7);
  });

async function openDirectory(device = desktop) {
  const page = await app.open('/', device);
  await signIn(page);
  await page.evaluate(path => NavigationMgr.goTo(path), DIRECTORY);
  return page;
}

test('filters and search narrow the list, survive a reload, and lead to a profile and a chat', async () => {
  const page = await openDirectory();
  await button(page, 'Department').click();
  await page.getByRole('checkbox', { name: 'Hangar' }).click();
  await page.getByText('Showing 5 of 5').waitFor();
  // Other departments are still offered while one is chosen, so a filter does not narrow its own
  // values.
  await page.getByRole('checkbox', { name: 'Finance' }).waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.keyboard.press('Escape');
  await searchField(page).fill('ley');
  await becomes(() => names(page), ['Leyla Demir']);

  await page.reload();
  // The number in the label counts the chosen values, so the filter has survived the reload along
  // with the search.
  await button(page, 'Department 1').waitFor();
  await becomes(() => names(page), ['Leyla Demir']);
  // The menu link leads to the unfiltered list, and Back must bring the filter and the search back
  // from the address.
  await page.getByRole('link', { name: 'People', exact: true }).click();
  await page.getByText('Showing 50 of').waitFor();
  await page.goBack();
  await becomes(() => names(page), ['Leyla Demir']);
  await page.getByRole('link', { name: /Leyla Demir/ }).click();
  await button(page, 'Chat with Leyla Demir').click();
  await page.waitForURL(/content\/chat/);

  // The query ends in the middle of a percent-encoded character, which decodeURIComponent would
  // reject, and the filter names an unknown field. Both have to be ignored in favour of the full
  // list.
  await page.goto(`${app.demo.url}${DIRECTORY}?query=%E0%A4%A&filter={"x":1}`);
  await page.getByText('Showing 50 of').waitFor();
});

test('a large company keeps few rows in the document, and Back returns to the same row', async () => {
  app.demo.control({ largeCompany: true });
  const page = await openDirectory();
  for (const count of [50, 100, 150]) {
    // Text is matched in part, so "of 50" fixes only how the total begins. Waiting for each batch
    // before scrolling ensures that one scroll accounts for one batch of 50.
    await page.getByText(`Showing ${count} of 50`).waitFor();
    await scrollToEnd(page);
  }
  await page.getByText('Showing 200 of 50').waitFor();
  // 200 people are loaded but fewer than 50 rows exist, as rows out of view are removed.
  expect((await names(page)).length).toBeLessThan(50);

  // The person is remembered by id, because the sixteenth row is someone else as soon as the
  // rendered part of the list moves.
  const userID = await page.locator('.user-item').nth(15).getAttribute('data-user-id');
  const row = page.locator(`.user-item[data-user-id="${userID}"]`);
  await row.scrollIntoViewIfNeeded();
  const place = await row.boundingBox();
  await row.getByRole('link').click();
  await page.locator('.page.profile .information').waitFor();
  await page.goBack();
  // An equal box means the same scroll position to the pixel, not just the same row somewhere in
  // view.
  await becomes(() => row.boundingBox(), place);

  await button(page, 'Building').click();
  const values = page.getByRole('checkbox');
  // The values of a filter come in portions of 60. Scrolling to the last one adds the next
  // portion.
  await becomes(() => values.count(), 60);
  await values.last().scrollIntoViewIfNeeded();
  await becomes(() => values.count(), 120);
});

test('Back returns to the same place in the plain directory, which goes on loading', async () => {
  app.demo.control({ flags: '-new_employee_dir' });
  const page = await openDirectory();
  const rows = page.locator('.user-item');
  // Scrolls on every attempt until there are more than 30 rows, so that the row with index 25
  // exists and has others below it.
  await becomes(() => scrollToEnd(page).then(() => rows.count().then(count => count > 30)), true);
  // The row is found by its index, so after Back the list has to hold the same rows before it
  // again.
  const row = rows.nth(25);
  await row.scrollIntoViewIfNeeded();
  const place = await row.boundingBox();
  await row.click();
  await page.locator('.page.profile .information').waitFor();
  await page.goBack();
  await becomes(() => row.boundingBox(), place);
  // Counted after the return, so the growth below proves that loading goes on in the restored
  // list.
  const count = await rows.count();
  await becomes(() => scrollToEnd(page).then(() => rows.count().then(now => now > count)), true);
});

test('Back from a colleague returns to the search in the searchable directory', async () => {
  app.demo.control({ flags: '-new_employee_dir,+preview_employee_directory_search_desktop' });
  const page = await openDirectory();
  await searchField(page).fill('Petrova');
  // The length check is needed because every() is true for an empty list, which would let a list
  // that is still loading pass.
  const isFiltered = () =>
    names(page).then(all => all.length > 0 && all.every(name => name.includes('Petrova')));
  await becomes(isFiltered, true);
  await page.locator('.user-item').first().click();
  await page.locator('.page.profile .information').waitFor();
  await page.goBack();
  await becomes(isFiltered, true);
  expect(await searchField(page).inputValue()).toBe('Petrova');
});

test('on a phone filters open in overlays, and a chip removes its value', async () => {
  const page = await openDirectory(phone);
  await button(page, 'Filter').tap();
  // This switch adds the person's own location as a filter, which appears below as the chip "Plant
  // Nord".
  await page.getByRole('switch', { name: 'My Location' }).tap();
  await button(page, 'Department').tap();
  await page.getByRole('checkbox', { name: 'Hangar' }).tap();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // The pattern allows a single digit, so it matches only once both filters have cut the result to
  // fewer than ten.
  await button(page, /^Show \d employees/).tap();
  await becomes(() => page.getByRole('dialog').count(), 0);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await button(page, 'Plant Nord Remove filter').tap();
  await page.getByText('Showing 5 of 5').waitFor();
  // Removing one chip must leave the other filter in force, so exactly one chip remains.
  expect(await page.getByRole('button', { name: /Remove filter$/ }).allInnerTexts()).toEqual([
    expect.stringContaining('Hangar'),
  ]);
});

test.each([
  ['member list', '-new_employee_dir,+preview_employee_directory_search_desktop', desktop],
  ['plain directory', '-new_employee_dir', phone],
])('the %s recovers from a failure, scrolls to its end and searches', async (_name, flags, device) => {
  // The failure has no limit, so it lasts until it is cleared before the button is pressed.
  app.demo.control({ flags, failures: [{ path: '/users', method: 'GET', status: 400 }] });
  const page = await openDirectory(device);
  await page.locator('.page.network .blank-slate').getByText('An error occurred').waitFor();
  app.demo.control({ failures: [] });
  await button(page, 'Reload').click();
  await page.locator('.user-item').first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // Scrolls again on each attempt, since every portion that loads moves the end, until a name from
  // far down the list appears.
  await becomes(async () => {
    await scrollToEnd(page);
    return (await names(page)).includes('Tomasz Wójcik');
  }, true);

  await searchField(page).fill('demir');
  await becomes(() => names(page), ['Leyla Demir']);
  // Characters with a meaning in HTML and in URLs must be searched for as plain text and simply
  // find nobody.
  await searchField(page).fill('"<b>&%');
  await page.getByText('There were no matches').waitFor();
  // Emptying the field has to bring back the full list, otherwise the person clicked next would
  // not be in it.
  await searchField(page).fill('');
  await page.locator('.user-item', { hasText: 'Ada Brandt' }).click();
  await button(page, 'Save profile').waitFor();
});
