/** Searching in the desktop's header, on the results page, on phones, and within a page. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { menuId } from '../demo/data/installations';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { openNewPost, richText, save, startAs, textInput } from './support/editor';
import { holdBack } from './support/holdBack';
import { signIn } from './support/signIn';

/**
 * Several tests leave flags, delays or posts changed at their end, so no test may count on the
 * state that another one left.
 */
const app = appForFile({ isolate: true });

const getPath = (page: Page) => page.evaluate(() => location.pathname + location.search);
/**
 * The `.page` in front leaves out the rows of the flyout, which sits in the header and uses the
 * same class.
 */
const rows = (page: Page) => page.locator('.page .search-result-item');
/**
 * On desktops the header and the results page both have a search box. The landmarks tell them
 * apart.
 */
const headerField = (page: Page) => page.getByRole('banner').getByRole('searchbox');
const pageField = (page: Page) => page.getByRole('main').getByRole('searchbox');

/**
 * Signs in first and navigates afterwards within the app. Without a path it stays on the page that
 * follows the sign-in.
 */
async function start(path?: string, device = desktop) {
  const page = await app.open('/', device);
  await signIn(page);
  if (path) await page.evaluate(path => NavigationMgr.goTo(path), path);
  return page;
}

async function openPhoneSearch() {
  const page = await start(undefined, phone);
  await page.evaluate(() => NavigationMgr.openSidebar());
  const field = page.locator('.sidebar-search input');
  await field.waitFor();
  // Holds back the scripts that are loaded on demand, which creates the moment in which the user
  // types but the search is not there yet.
  const release = await holdBack(page, '**/js/async/**');
  await field.tap();
  await page.keyboard.type('m');
  // The menu stops moving before the search has loaded.
  await page.locator('#sidebar.open').waitFor();
  await page.keyboard.type('a');
  release();
  // The pauses spread these letters over the time in which the search appears. All four must end
  // up in the real field, in order, and with the focus in it: "m" and "a" from before, "ra" from
  // during or after the change.
  await page.keyboard.type('ra', { delay: 100 });
  await becomes(() => page.locator('#app-search-input:focus').inputValue(), 'mara');
  return page;
}

test('the flyout shows the newest term, and opens a colleague by keyboard', async () => {
  const page = await start();
  const flyout = page.locator('.search-results-main-container');
  // The first search gets no response; the second must cancel it.
  await page.route('**/api/search/multi', () => {}, { times: 1 });
  // The wait is registered together with the typing, so that the request cannot be missed.
  const [first] = await Promise.all([
    page.waitForRequest('**/api/search/multi'),
    headerField(page).fill('hangar'),
  ]);
  await headerField(page).fill('ingrid bauer');
  await flyout.getByText('Users (1 result)').waitFor();
  // This is how Chromium reports a request that the page itself has cancelled. If the first search
  // were merely ignored, there would be no failure.
  await becomes(async () => first.failure()?.errorText, 'net::ERR_ABORTED');
  expect(await findAccessibilityViolations(page, '#header')).toEqual([]);

  const row = flyout.locator('.search-result-item').first();
  expect(await row.textContent()).toContain('Ingrid Bauer');
  await row.press('Enter');
  await expect.poll(() => getPath(page)).toMatch(/^\/profile\/\w+$/);
  expect(await flyout.count()).toBe(0);
});

test('after Enter the flyout opens again by keyboard, and says when a search has failed', async () => {
  const page = await start();
  const flyout = page.locator('.search-results-main-container');
  await headerField(page).fill('hangar');
  await headerField(page).press('Enter');
  await rows(page).first().waitFor();
  // Opens the search by its button. The keys after it go to whatever has the focus, so the field
  // must have taken it.
  await page.getByRole('banner').locator('form[role="search"] button').first().click();
  await page.keyboard.type('hangar');
  await flyout.locator('.search-result-item').first().waitFor();
  // Without `times` the failure lasts until the list is replaced by an empty one further down.
  app.demo.control({ failures: [{ path: '/api/search', status: 403 }] });
  await headerField(page).fill('crane');
  await flyout.getByRole('button', { name: 'Try again' }).waitFor();
  // The message must not stand beside results of the previous term, nor show raw markup from the
  // response.
  expect(await flyout.textContent()).not.toMatch(/hangar|</i);
  app.demo.control({ failures: [] });
  await flyout.getByRole('button', { name: 'Try again' }).press('Enter');
  await flyout.getByRole('link', { name: /crane/i }).first().waitFor();
  await page.keyboard.press('Escape');
  await flyout.waitFor({ state: 'detached' });
  await page.getByRole('banner').locator('form[role="search"] button').first().click();
  await flyout.getByRole('link', { name: /crane/i }).first().waitFor();
  await page.keyboard.press('Escape');

  // The focus leaves before the pause in typing is over.
  await headerField(page).pressSequentially('s');
  // Registered before the focus leaves, since the search for "s" is sent only after the pause. Its
  // late answer must not open a flyout that the user has already left.
  const response = page.waitForResponse('**/api/search/multi');
  for (const key of ['Tab', 'Tab']) await page.keyboard.press(key);
  await response;
  expect(await flyout.count()).toBe(0);
});

test('the results page filters and sorts, and keeps the filters for the next term', async () => {
  const page = await start('/search/hangar');
  await page.getByRole('button', { name: 'View all users results' }).click();
  await page.getByRole('combobox').press('ArrowDown');
  await page.getByRole('option', { name: 'Alphabetically' }).click();
  const names = () => rows(page).locator('[id^=aria-]').allTextContents();
  // The expected order is worked out once, from the names shown at this moment, and the list is
  // then polled until it matches. Sorting must therefore keep the same rows and only move them.
  await becomes(names, (await names()).toSorted());

  await page.getByRole('tab', { name: 'News' }).click();
  // The number of news without any filter, which the steps below return to.
  const total = await rows(page).count();
  await page.getByRole('button', { name: 'Filters' }).click();
  await page.getByRole('checkbox', { name: 'Sailing & Sport' }).waitFor();
  const channel = page.getByRole('checkbox', { name: 'Plant Nord' });
  await channel.click();
  await expect.poll(() => rows(page).count()).toBeLessThan(total);
  await page.getByPlaceholder('From').click();
  await page.getByRole('button', { name: 'Next month' }).click();
  // Waits until the results are no longer being loaded, so that the accessibility check sees a
  // finished page.
  await page.getByRole('tabpanel', { name: 'News' }).and(page.locator('[aria-busy=false]')).waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // The 15th of next month lies in the future, so no news can be that recent and the tab counts 0.
  // Only the date is cleared afterwards; the channel stays chosen.
  await page.locator('.react-datepicker__day--015').click();
  await page.getByRole('tab', { name: 'News (0)' }).waitFor();
  await page.getByRole('button', { name: 'Clear date: From' }).click();

  // Without results, the tabs are hidden. They must reappear with the next results, and the filter must still apply.
  const entries = await page.evaluate(() => history.length);
  await pageField(page).fill('zzzz');
  await pageField(page).press('Enter');
  await page.getByText('your search for zzzz').waitFor();
  await pageField(page).fill('hangar');
  await page.getByRole('main').getByRole('button', { name: 'Search', exact: true }).click();
  await page.getByRole('tab', { name: 'News' }).click();
  // That this button is there shows that the channel filter has survived two new terms. Once it is
  // pressed, the full number must return.
  await page.getByRole('button', { name: 'Clear filters' }).click();
  await becomes(() => rows(page).count(), total);
  await pageField(page).fill('two words');
  await becomes(() => getPath(page), '/search/two%20words');
  // Typing alone already changes the URL, but the rows stay those of the last search. The history
  // is as long as before "zzzz", so new terms replace the entry instead of adding one, and Back
  // still leaves the search.
  expect([await rows(page).count(), await page.evaluate(() => history.length)]).toEqual([total, entries]);
});

test('Back gives a result the focus again, and arrow keys move between the tabs', async () => {
  const page = await start('/search/hangar');
  // Tries the first row and one further down the list, which has to be there again before it can
  // take the focus.
  for (const index of [0, 7]) {
    const row = rows(page).nth(index);
    const id = await row.getAttribute('data-result-id');
    await row.press('Enter');
    // Makes sure that the results are gone. Otherwise going back could be checked on a page that
    // was never left.
    await becomes(() => rows(page).count(), 0);
    await page.goBack();
    await page.locator(`.search-result-item[data-result-id="${id}"]:focus`).waitFor();
  }
  // In a narrow window not all tabs fit.
  await page.setViewportSize({ width: 700, height: 900 });
  await page.getByRole('tab').first().focus();
  // Four steps to the right and four to the left end on the first tab again. The strip must scroll
  // along with the focus, back to 0.
  for (const key of ['ArrowRight', 'ArrowLeft']) for (let i = 0; i < 4; i++) await page.keyboard.press(key);
  await becomes(() => page.getByRole('tablist').evaluate(strip => strip.scrollLeft), 0);
  // The arrow only moves the focus, and Enter selects. The second tab is "Content".
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  const contentTab = page.getByRole('tab', { name: 'Content', selected: true });
  await contentTab.waitFor();
  // The second time, the user leaves before the results are up to date.
  app.demo.control({ delays: { '/api/search': 1000 } });
  for (const _ of [1, 2]) {
    await rows(page).first().press('Enter');
    await becomes(() => rows(page).count(), 0);
    await page.goBack();
    await contentTab.waitFor();
  }
  // A new term starts with all results, while Back returns to the earlier term along with the tab
  // chosen there.
  await page.evaluate(() => NavigationMgr.goTo('/search/the'));
  await page.getByRole('tab', { name: 'All Results', selected: true }).waitFor();
  await page.goBack();
  await contentTab.waitFor();
});

test('a post that was just published is found', async () => {
  const page = await startAs(app);
  await openNewPost(page);
  await textInput(page, 'title').fill('Wombats & numbats');
  await richText(page).fill('Besuch aus Übersee');
  await save(page);
  // Typed without the umlaut and in lower case, it must match "Übersee". The post must also be
  // found right after saving, with its title showing a plain "&".
  await headerField(page).fill('ubersee');
  await page.locator('.search-entries-container').getByRole('link', { name: 'Wombats & numbats' }).click();
  await page.locator('.page.post').getByText('Besuch aus Übersee').waitFor();
});

test('odd terms are searched and shown as typed, in any language of a post', async () => {
  const post = [...app.demo.backend.state.posts.values()].find(({ contents }) =>
    contents.en_US?.title?.startsWith('Second hangar'),
  )!;
  // The term is in the German title only, where the ampersand is stored as an entity. Searching
  // "r&d/prufung 100%" must decode it and ignore case and the umlaut; the row still shows the
  // English title.
  post.contents = { ...post.contents, de_DE: { title: 'R&amp;D/Prüfung zu 100%' } };
  const page = await start();
  // Quotes, `#`, `?`, `/`, `%` and a backslash have a meaning in URLs or markup, so each term must
  // make the way through the address and back unchanged. The thousand letters without a space test
  // the layout.
  for (const term of ['"it\'s" a < b?#\\', 'overlay', 'x'.repeat(1000), 'r&d/prufung 100%']) {
    await headerField(page).click();
    await headerField(page).fill(term);
    await headerField(page).press('Enter');
    await becomes(() => pageField(page).inputValue(), term);
    await page.locator('.search-no-results, .page .search-result-item').first().waitFor();
    // The page must not become wider than the window, whatever the length of the term.
    expect(await page.evaluate(() => document.documentElement.scrollWidth <= innerWidth)).toBe(true);
  }
  await rows(page).getByText('Second hangar').waitFor();
  // A lone percent sign is no valid escape sequence, and `decodeURIComponent` throws on it. The
  // path must still be understood as the term "50%".
  await page.evaluate(() => NavigationMgr.goTo('/search/50%'));
  await becomes(() => pageField(page).inputValue(), '50%');
});

test('Enter in the bar searches, also when the URL already names the term', async () => {
  const page = await start('/search/ma');
  await rows(page).first().waitFor();
  // Resolves only if Enter really sends a request. The wait is set up first, so that a quick
  // request is not missed.
  const searchInBar = async () => {
    const request = page.waitForRequest(/\/api\/search/);
    await headerField(page).click();
    await headerField(page).fill('crane');
    await headerField(page).press('Enter');
    await request;
  };
  // Typing here moves the URL to "crane" before the bar is used. Enter in the bar then changes
  // nothing in the address, so a search that depended on a change of path would not start.
  await pageField(page).fill('crane');
  await becomes(() => getPath(page), '/search/crane');
  app.demo.control({ failures: [{ path: '/api/search', status: 403 }] });
  await searchInBar();
  await page.locator('.growl').waitFor();
  app.demo.control({ failures: [] });
  // Repeats the same term after a failure, which must send a new request rather than keep the
  // failed state.
  await searchInBar();
  await rows(page).filter({ hasText: /crane/i }).first().waitFor();
});

test('without tabs both sections load more at once, and failures can be retried', async () => {
  // Fails the next search request only, so a retry succeeds without any further change.
  const fail = () => app.demo.control({ failures: [{ path: '/api/search', status: 503, times: 1 }] });
  app.demo.control({ flags: '-search_results_content_tabs_view' });
  // Set before the page is opened, so that it hits the very first search.
  fail();
  const page = await start('/search/e');
  await page.locator('.growl').waitFor();
  await page.getByRole('main').getByRole('button', { name: 'Try again' }).click();
  await becomes(() => rows(page).count(), 11 + 31);
  const more = (name: string) =>
    page.getByRole('region', { name }).getByRole('button', { name: 'More Results' });
  fail();
  await more('Users').press('Enter');
  await page.getByRole('main').getByRole('alert').waitFor();
  // After the failed attempt the focus must still be on the button, so that a keyboard user can
  // simply press it again.
  await more('Users').and(page.locator(':focus')).waitFor();

  // The delay makes the two requests below overlap. Neither may undo the other: users grow from 11
  // to 21 rows and content from 31 to 61.
  app.demo.control({ delays: { '/api/search': 300 } });
  await more('Users').click();
  await more('Content').click();
  await becomes(() => rows(page).count(), 21 + 61);
  await rows(page).last().getByRole('link').last().click();
  await expect.poll(() => getPath(page)).not.toContain('/search');
  await page.goBack();
  await becomes(() => rows(page).count(), 21 + 61);
  expect(await findAccessibilityViolations(page, '.page')).toEqual([]);

  await more('Users').press('Enter');
  // Rows are counted from 0 and users come first. The 21 users shown before have the indices 0 to
  // 20, so 21 is the first one added, and it gets the focus.
  await becomes(() => rows(page).evaluateAll(all => all.findIndex(row => row.matches(':focus'))), 21);
});

test.each(['+', '-'])('a word is found in a closed accordion (%spages rework)', async sign => {
  app.demo.control({ flags: `${sign}quellish_client_pages_rework` });
  const { installations } = app.demo.backend.state;
  const panel = '<div data-panel><div data-title>Pets</div><div data-content>Another Quokka.</div></div>';
  const installation = [...installations.values()].find(({ contents }) =>
    contents?.en_US?.content?.includes('Whether you bend metal'),
  )!;
  // The word occurs twice, once in plain sight and once in the closed panel. The tall paragraph
  // between them moves the panel out of the window, so that reaching it takes scrolling too.
  const content = `<p>One quokka.</p><p style="height: 2000px"></p><accordion-block>${panel}</accordion-block>`;
  installation.contents = { en_US: { ...installation.contents!.en_US, content } };
  const page = await start();
  await headerField(page).fill('quokka');
  await page.locator('.search-entries-container .search-result-item').click();
  await page.getByRole('button', { name: 'Pets', expanded: false }).waitFor();
  const bar = page.getByRole('region', { name: 'On Page Search' });
  await bar.getByRole('button', { name: 'Show Results' }).click();
  // The hit in the closed panel is counted although it cannot be seen yet.
  await bar.getByText('1/2').waitFor();
  // Going back from the first hit wraps round to the last, 2 of 2, which has to open its panel.
  await bar.getByRole('button', { name: 'Previous Result' }).click();
  await page.getByRole('button', { name: 'Pets', expanded: true }).waitFor();
  const selected = page.locator('mark.selected');
  expect(await selected.textContent()).toBe('Quokka');
  // Polled because of the scrolling. The mark has to end above the lowest 80 pixels of the window.
  await becomes(
    () => selected.evaluate(mark => mark.getBoundingClientRect().bottom < innerHeight - 80),
    true,
  );
  expect(await findAccessibilityViolations(page, '.on-page-search')).toEqual([]);

  await bar.getByRole('button', { name: 'Close' }).click();
  await bar.waitFor({ state: 'detached' });
  // Closing the bar removes the marks and takes the term out of the URL, so only the plain path of
  // the page is left.
  expect([await page.locator('mark').count(), await getPath(page)]).toEqual([
    0,
    `/content/page/${menuId('working-here')}`,
  ]);
});

test.each(['+', '-'])('on a phone a result opens above the search (%stabs)', async sign => {
  app.demo.control({ flags: `${sign}mobile_search_tabs_view` });
  const page = await openPhoneSearch();
  const field = page.locator('#app-search-input');
  await page.getByRole('search').getByRole('button', { name: 'Cancel' }).tap();
  // Cancel empties the field but leaves the focus in it, ready for another term.
  await becomes(() => page.locator('#app-search-input:focus').inputValue(), '');
  await field.fill('e');
  // The first part of the list is shorter with tabs: 3 + 31 = 34 rows, against 5 + 31 = 36 without
  // them.
  await becomes(() => rows(page).count(), (sign === '+' ? 3 : 5) + 31);
  expect(await findAccessibilityViolations(page, '.search-page-mobile')).toEqual([]);
  if (sign === '+') {
    await page.getByRole('tab', { name: 'News' }).tap();
    await page.getByRole('button', { name: 'Load more results' }).tap();
    await becomes(() => rows(page).count(), 62);
    // The Content tab stays chosen, so with tabs the two searches below run there.
    await page.getByRole('tab', { name: 'Content' }).tap();
  }

  const names = () => rows(page).locator('[id^=aria-]').allTextContents();
  await field.fill('sailing & sport');
  await becomes(names, ['Sailing & Sport']);
  await field.fill('bend metal');
  await becomes(names, ['Working here']);
  // Tapping requires exactly one row, which the check of the names has just established.
  await rows(page).tap();
  await page.getByRole('button', { name: 'Show Results' }).tap();
  await page.locator('mark.selected').waitFor();
  await page.locator('.staticPage').getByRole('button', { name: 'Back' }).tap();
  await page.locator('.staticPage').waitFor({ state: 'detached' });
  // The page had opened above the search, so the term and its result must be there unchanged once
  // it is closed.
  expect([await field.inputValue(), await rows(page).count()]).toEqual(['bend metal', 1]);

  await page.locator('.search-page-mobile').getByRole('button', { name: 'Back' }).tap();
  await field.waitFor({ state: 'detached' });
  // Opened by its path after being closed, the search starts afresh with its hint and not with
  // "bend metal".
  await page.evaluate(() => NavigationMgr.goTo('/search-mobile'));
  await page.getByText('Search for Users and Content').waitFor();
});
