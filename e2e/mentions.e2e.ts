/** Mentions in comments that are written in the rich-text editor. */
import { expect, test } from 'vitest';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { startAs } from './support/editor';

/**
 * Types into the real editor and compares what the page shows with the comments that the demo
 * backend has stored. `openComments` starts a page as one user, opens the article of the first
 * stored comment and puts the caret into the editor, so that the tests can type at once through
 * `page.keyboard`. Storing and rendering lag behind the keys, so results that may come late are
 * read through `poll`.
 */
const app = appForFile({ flags: '+quellish_mentions_poc' });

const poll = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 });
/**
 * A Map keeps insertion order, so `at(-1)` on this copy is the comment added last.
 */
const getComments = () => [...app.demo.backend.state.comments.values()];

async function openComments(options = desktop) {
  const page = await startAs(app, options, 'ada.brandt');
  const url = `${app.demo.url}/content/news/article/${getComments()[0].postID}`;
  await page.goto(url);
  const form = page.locator('.feed-styling > .comments-section > .comment-form');
  await form.locator('.editor-field-richtext').waitFor();
  // The editor body lives in an iframe; the click moves the keyboard focus into it.
  const text = form.frameLocator('iframe').locator('body');
  await text.click();
  return { page, url, form, text, send: () => form.locator('.save-comment').click() };
}

test('a mention is chosen by keyboard, survives a reload as a draft, and is sent', async () => {
  const { page, url, form, text, send } = await openComments();
  await page.keyboard.type('Thanks @jonas web');
  await poll(() => form.getByRole('option').count()).toBe(1);
  expect(await findAccessibilityViolations(page, '.comment-form')).toEqual([]);
  await page.keyboard.press('Enter');
  await page.keyboard.type('see @');
  await form.getByRole('listbox').waitFor();
  // A space right after the sign ends the mention, so "@ noon" stays ordinary text.
  await page.keyboard.type(' noon');
  await poll(() => form.getByRole('listbox').count()).toBe(0);

  // Nothing has been sent yet, so after this load the text can come only from the draft.
  await page.goto(url);
  await text.getByText('noon').waitFor();
  await send();
  await page.locator('.comment', { hasText: 'Thanks @Jonas Weber see @ noon' }).waitFor();
  expect(getComments().at(-1)?.text).toMatch(
    /<mention-block [^>]*user-id="\w+"[^>]*>@Jonas Weber<\/mention-block>/,
  );
  await poll(() => text.textContent()).toBe('');
});

test('an on-screen keyboard starts a mention too, and pasted formatting is dropped', async () => {
  const { page, form, text, send } = await openComments(phone);
  // `insertText` raises an input event without key events, so a mention cannot depend on
  // `keydown`.
  await page.keyboard.insertText('@');
  await page.keyboard.insertText('jonas');
  await form.getByRole('option', { name: 'Jonas Weber' }).tap();
  await text.evaluate(body => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', '<h1>Big</h1><p><b>bold</b></p>');
    // The browser inserts nothing for a scripted paste event; the text has to come from the
    // editor's own handler.
    body.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  await send();
  await poll(() => getComments().at(-1)?.text).toMatch(/<\/mention-block>(&nbsp;| )Big bold<\/p>$/);
});

test('an email address is not a mention, and an old plain-text comment keeps its lines', async () => {
  const { page, url, form, text, send } = await openComments();
  await page.keyboard.type('ada@tides.example');
  // Enter would choose somebody who matches the first letters.
  await form.locator('.mentions-blank-slate').waitFor();
  await page.keyboard.press('Enter');
  await page.keyboard.type('Thanks');
  await poll(() => text.locator('p').allTextContents()).toEqual(['ada@tides.example', 'Thanks']);
  await send();
  await page.locator('.comment', { hasText: 'Thanks' }).last().waitFor();

  const comment = getComments().at(-1)!;
  // Puts a line break into the stored text; editing must turn it into `<br>` and place the caret
  // at the end, where the "!" lands.
  comment.text = 'Gate 4\nopens at 6';
  await page.goto(url);
  const item = page.locator('.comment', { hasText: comment.text });
  await item.locator('.comment-actions').click();
  await page.getByText('Edit comment').click();
  await item.frameLocator('iframe').getByText('Gate 4').waitFor();
  await page.keyboard.type('!');
  await item.locator('.save-comment').click();
  await poll(() => comment.text).toBe('<p>Gate 4<br>opens at 6!</p>');
});
