/** Pages with content blocks and the widgets that wrap them, for readers and in the editor. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId, menuId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { closeButton, editorOf, openPageInEditor, richText, save, startAs } from './support/editor';

const app = appForFile({ flags: '-third_party_widgets_mobile' });

/**
 * Vitest gives expect.poll one second by default, too short for state that changes after a
 * request. The reader is called again until the matcher passes or ten seconds are over.
 */
const poll = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 });
/**
 * Goes through the router of the running app, so the page is not reloaded and keeps what it has
 * set up. The arrow function runs in the browser, which cannot see menuId, so the id is worked out
 * here and handed over as an argument.
 */
const goTo = (page: Page, slug: string) =>
  page.evaluate(id => NavigationMgr.goTo(`/content/page/${id}`), menuId(slug));
const button = (page: Page, name: string) => page.getByRole('button', { name });

async function open(slug: string, options = desktop) {
  const page = await startAs(app, options, 'ada.brandt');
  await goTo(page, slug);
  return page;
}

test('an accordion opens by keyboard and shows the widgets inside it', async () => {
  const page = await open('pay');
  const answer = page.getByText('On the 28th, Ada,');
  await answer.waitFor();
  await page.getByRole('link', { name: /Hannah Schreiber/ }).waitFor();
  expect(await findAccessibilityViolations(page, '.rich-text')).toEqual([]);

  // press focuses the button itself before it sends the key, so no click is involved. The answer
  // was visible until now, so Space has to hide it.
  await button(page, 'Who checks my shift allowances?').press('Space');
  await answer.waitFor({ state: 'hidden' });
  await page.getByRole('link', { name: /David Cohen/ }).click();
  await page.waitForURL(/\/profile\//);
});

test('joining a group shows what only members see; a failure changes nothing', async () => {
  const page = await open('clubs', phone);
  // Only the first POST fails. The second tap below goes through without the failure being taken
  // back.
  app.demo.control({ failures: [{ path: '/api/groups/', method: 'POST', status: 503, times: 1 }] });
  await button(page, 'Sing with us').tap();
  await page.getByText('This group is unavailable.').first().waitFor();
  // count does not wait, so it comes after the error message. Before that, a zero would only mean
  // that the answer had not arrived.
  expect(await page.locator('infobox-block, valley-departures').count()).toBe(0);

  await button(page, 'Sing with us').tap();
  await page.getByText('Welcome to the choir').waitFor();
  // The focus may move later than the text appears, hence the poll.
  await poll(() => page.evaluate(() => document.activeElement?.textContent)).toContain('Leave the choir');
  expect(await findAccessibilityViolations(page, '.rich-text')).toEqual([]);
});

test('an outside block renders; an animation ends with its page and respects reduced motion', async () => {
  const page = await open('clubs');
  await page.getByText('From Plant Nord, for you, Ada').waitFor();
  await page.getByRole('link', { name: 'Next up: our anniversary' }).click();
  await page.locator('.animation-wrapper svg path').first().waitFor({ state: 'attached' });
  await goTo(page, 'pay');
  await page.locator('.animation-wrapper').waitFor({ state: 'detached', timeout: 3000 });

  // The media setting and the fake clock have to be in place before the page opens. The play
  // button then proves that the page is rendered, and runFor fires the timers of 1.5 seconds at
  // once, so a zero afterwards does not just come from looking too early.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.clock.install();
  await goTo(page, 'anniversary');
  await page.locator('.video-block .play').waitFor();
  await page.clock.runFor(1500);
  expect(await page.locator('.animation-wrapper').count()).toBe(0);
});

test('in the editor rendering is no edit, a change is one undo step, and only stored markup is saved', async () => {
  const getStored = () =>
    app.demo.backend.state.installations.get(installationId('clubs'))!.contents!.en_US!.content!;
  const before = getStored();
  const page = await startAs(app);
  const text = richText(page);
  const openEditor = async () => {
    await openPageInEditor(page, menuId('clubs'));
    await text.getByRole('heading', { name: 'Shuttle departures' }).waitFor();
    await text.getByText('The last one leaves').click();
  };
  // The first round changes nothing, so closing has to remove the editor without a further answer.
  await openEditor();
  await closeButton(page).click();
  await editorOf(page).waitFor({ state: 'detached' });

  await openEditor();
  const countSheets = () =>
    text.evaluate(body => body.ownerDocument.querySelectorAll('[data-styled]').length);
  // Toggling writes on-card="false", and a single Undo has to remove the attribute altogether, not
  // set it to another value.
  await text.locator('> file-list-block .context-action-toggle-card').click();
  await text.locator('> file-list-block[on-card="false"]').waitFor();
  await editorOf(page).getByRole('button', { name: 'Undo' }).click();
  await text.locator('> file-list-block:not([on-card]) .widget-card').waitFor();
  expect(await countSheets()).toBe(1);
  await text.getByText('Running group').click();
  await page.keyboard.press('End');
  await page.keyboard.type('!');
  await save(page);

  // Turns markup into one entry per element with its name, attributes and own text, so that the
  // order of attributes and the style of quotes do not matter. For example, <p b='2' a='1'>Hi</p>
  // becomes ['p', { a: '1', b: '2' }, 'Hi']. Child elements have a null nodeValue, which join
  // turns into nothing.
  const normalize = (html: string) =>
    page.evaluate(markup => {
      // A parsed document does not upgrade custom elements, so the blocks stay as they were stored
      // and add no rendered content to the comparison.
      const { body } = new DOMParser().parseFromString(markup, 'text/html');
      return [...body.querySelectorAll('*')].map(({ localName, attributes, childNodes }) => [
        localName,
        Object.fromEntries([...attributes].map(({ name, value }) => [name, value])),
        [...childNodes].map(({ nodeValue }) => nodeValue).join(''),
      ]);
    }, html);
  // The editor adds a paragraph to the edited region.
  const expected = before.replace('Running group', '<p>Running group!</p>');
  expect(await normalize(getStored())).toEqual(await normalize(expected));
});
