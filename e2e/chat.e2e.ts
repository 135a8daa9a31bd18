/** Reading and writing in the chat, on a desktop, on a phone and in the native shell. */
import { readFileSync } from 'node:fs';
import type { Page, Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { personId } from '../demo/data/people';
import { CHAT_ID } from '../demo/ids';
import { nativeBridgeScript } from './fakes/nativeBridge';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import {
  chatPath,
  createGroup,
  directID,
  goTo,
  groupID,
  messageField,
  openChat,
  openGroupSettings,
  post,
  receive,
  row,
  sendButton,
  waitForOverlays,
  write,
} from './support/chat';

/**
 * Both setInputFiles and readFileSync resolve this against the working directory.
 */
const PICTURE = 'public/img/logo_en.png';
/**
 * For messages that arrive only with the next poll of the chat.
 */
const SLOW = { timeout: 15_000 };
/**
 * The ampersand and the angle brackets would come out changed if the title were inserted as markup
 * or escaped twice.
 */
const TITLE = 'Parts&notes <Terminal 2>';

const app = appForFile({ isolate: true });

/** Refreshes the chat without waiting for the next poll, as when the user returns to the app. */
const refresh = (page: Page) => page.evaluate(() => NavigationMgr.refreshTopMostPage('chat'));
const messages = (page: Page) => page.locator('.conversation > .page-content');
/**
 * Zero means scrolled to the very end: with a height of 2000, a visible part of 600 and a
 * scrollTop of 1400, nothing is left. Rounding is needed because scrollTop can be a fraction.
 */
const distanceFromEnd = (page: Page) =>
  messages(page).evaluate(area => Math.round(area.scrollHeight - area.clientHeight - area.scrollTop));
/**
 * Looks at the first part of each message only. A message that holds a file gives undefined there,
 * and an unknown conversation gives undefined instead of a list.
 */
const storedTexts = (id: string) =>
  app.demo.backend.state.conversations.get(id)?.messages.map(({ parts }) => parts[0].body);

test('two people talk: first message, unread count, picture, a group made, renamed and left', async () => {
  const [ada, tim] = await Promise.all([openChat(app, desktop), openChat(app, phone, { user: 'tim.beck' })]);
  await tim.getByText('No conversations available.').waitFor();
  await post(ada, 'long rivets').waitFor();

  await ada.getByRole('button', { name: 'Create a new conversation' }).click();
  await ada.locator('.contacts').getByRole('searchbox').fill('tim b');
  await ada.getByRole('option', { name: 'Tim Beck' }).click();
  await ada.getByText('Break the ice, say hello to Tim Beck.').waitFor();
  await messageField(ada).fill('Do you have the drawing?');
  await ada.keyboard.press('Control+Enter');
  await ada.waitForURL(`**${chatPath(directID('Tim Beck'))}`);
  // The two classes may come in either order. The row has to be at the top of the inbox and
  // selected as well.
  expect(await row(ada, 'Tim Beck').getAttribute('class')).toMatch(/first.*selected|selected.*first/);

  await refresh(tim);
  expect(await row(tim, 'Ada Brandt').locator('.unread-count').innerText()).toBe('1');
  expect(await findAccessibilityViolations(tim)).toEqual([]);
  await row(tim, 'Ada Brandt').tap();
  await post(tim, 'Do you have the drawing?').waitFor();
  // This draft stays unsent until the other person's message has been rendered. It is sent by the
  // button below without being typed again, so it reaches the phone only if the update left the
  // field alone.
  await messageField(ada).fill('No hurry');
  await tim.locator('.compose-area input').setInputFiles(PICTURE);
  await write(tim, 'Here it is');

  // Both receive the other's message by polling, which must not change their drafts.
  await post(ada, 'Here it is').waitFor(SLOW);
  await sendButton(ada).click();
  await ada.locator('.type-image img').click();
  await ada.locator('.pswp').waitFor();
  await post(tim, 'No hurry').waitFor(SLOW);
  // The question, the picture, the text sent with it and the reply make four, since a file and its
  // text become separate posts.
  expect(await tim.locator('.conversation .post').count()).toBe(4);
  expect(await findAccessibilityViolations(tim)).toEqual([]);

  await tim.getByRole('button', { name: 'Back' }).tap();
  await row(tim, 'Ada Brandt').getByText('Ada: No hurry').waitFor();
  await becomes(() => tim.locator('.inbox .unread-count').count(), 0);
  // readUntil is an object whose entry is read again at each poll, while changed keeps its value
  // from this moment. The poll ends when the reader's mark has passed the last change.
  const { readUntil, changed } = app.demo.backend.state.conversations.get(directID('Tim Beck'))!;
  await expect.poll(() => readUntil[personId('Tim Beck')] > changed).toBe(true);

  await ada.keyboard.press('Escape');
  await ada.locator('.pswp').waitFor({ state: 'detached' });
  await createGroup(ada, ['Tim Beck', 'Leyla Demir']);
  await openGroupSettings(ada);
  await ada.getByPlaceholder('Choose a conversation title').fill(TITLE);
  await ada.getByRole('button', { name: 'Save' }).click();
  await row(ada, TITLE).waitFor();
  await write(ada, 'Welcome, both');
  await post(ada, 'Welcome, both').waitFor();

  await refresh(tim);
  await row(tim, TITLE).tap();
  await post(tim, 'Welcome, both').waitFor();
  await openGroupSettings(tim);
  // A participant who did not create the group sees its settings but gets no field, no editing of
  // members and no deletion.
  expect(await tim.locator('.group-settings :is(input, .edit-members, .action-delete)').count()).toBe(0);
  expect(await findAccessibilityViolations(tim)).toEqual([]);
  await tim.getByRole('button', { name: 'Leave conversation' }).tap();
  // Without exact, the name would also match "Leave conversation", and a locator with two matches
  // throws.
  await tim.getByRole('button', { name: 'Leave', exact: true }).tap();
  await tim.locator('.group-settings').waitFor({ state: 'detached' });
  // The remaining row shows that the list is rendered, so the count of zero below means that the
  // group is gone.
  await row(tim, 'Ada Brandt').waitFor();
  expect(await row(tim, TITLE).count()).toBe(0);
  await becomes(() => tim.evaluate(() => NavigationMgr.getAllOverlays().length), 0);

  await openGroupSettings(ada);
  expect(await ada.locator('.member .partner').allInnerTexts()).toEqual(['Ada Brandt', 'Leyla Demir']);
  expect(await ada.getByPlaceholder('Choose a conversation title').inputValue()).toBe(TITLE);
}, 90_000);

test('a long conversation opens at its end; older and new messages leave the reader in place', async () => {
  const id = groupID('Hangar 2');
  const page = await openChat(app, desktop, { path: chatPath(id) });
  // The plus sign asks for the post directly after the separator, so this checks where the unread
  // messages begin.
  await page.locator('.unread-separator + .post', { hasText: 'Boom is down' }).waitFor();
  expect(await distanceFromEnd(page)).toBe(0);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await messageField(page).focus();
  // The lines follow each other without any waiting, so the field has to keep the focus and accept
  // text while earlier messages are still being sent.
  for (const line of ['One', 'Two', 'Three', 'Four']) {
    await page.keyboard.type(line);
    await page.keyboard.press('Enter');
  }
  expect(await distanceFromEnd(page)).toBe(0);

  // Fails the first request for older messages only, so that the button to try again appears and
  // then succeeds.
  await page.route(/\/messages\b.*before=/, route => route.abort(), { times: 1 });
  const posts = page.locator('.conversation .post');
  // A handle stays with this one element. The locator would be resolved again and point to an
  // older post as soon as one is loaded above it.
  const oldest = (await posts.first().elementHandle())!;
  // Scrolling and measuring happen in one call, so no older message can be inserted between them.
  // The result is the position this post has to keep.
  const top = await oldest.evaluate(element => {
    element.closest('.page-content')!.scrollTop = 0;
    return element.getBoundingClientRect().top;
  });
  await page.locator('.conversation').getByRole('button', { name: 'Try again' }).click();
  await expect.poll(() => posts.count()).toBe(40);
  // A precision of 0 allows a difference of less than half a pixel.
  expect((await oldest.boundingBox())!.y).toBeCloseTo(top, 0);

  // More than one page, so there is a gap between the newest page and the loaded messages.
  for (let count = 1; count <= 21; count++) receive(app, id, 'Piet van Dijk', `${count} bolts`);
  // The last of 22 messages, 21 from the loop and this one. Once it is visible, the newest page
  // has been loaded.
  receive(app, id, 'Piet van Dijk', 'Back tomorrow');
  await refresh(page);
  await post(page, 'Back tomorrow').waitFor();
  expect((await oldest.boundingBox())!.y).toBeCloseTo(top, 0);
  await messages(page).evaluate(area => area.scrollTo(0, 0));
  // The 40 posts from before and the 22 received make 62, and 20 older ones bring the number to
  // 82. A gap left open or a post shown twice would change the count.
  await expect.poll(() => posts.count()).toBe(82);

  // The reader is at the top here. A message of one's own, unlike those of others, has to move the
  // view to the end.
  await write(page, 'Thanks');
  await page.locator('.post.by-me:last-child').waitFor();
  expect(await distanceFromEnd(page)).toBe(0);
});

test('a failed message stays with its file, also after leaving; two presses send one', async () => {
  const id = directID('Jonas Weber');
  const page = await openChat(app, desktop, { path: chatPath(id) });
  await post(page, 'The hat is the story.').waitFor();
  // Holds a tag, an entity and a link that runs into a quotation mark. All of it has to be stored
  // and shown as plain text, and the name of the file below repeats the test for attachments.
  const text = '<img src=x onerror=alert(1)> &amp; https://kvor.example/"onclick="alert(1)';
  const file = { name: '<img src=x>.txt', mimeType: 'text/plain', buffer: Buffer.from('hat') };
  const held: Route[] = [];
  // The handler only keeps the route and neither answers nor continues it, so the request stays
  // open until it is aborted below. By then another conversation is on screen.
  await page.route('**/messages', route => void held.push(route), { times: 1 });
  await page.locator('.compose-area input').setInputFiles(file);
  await write(page, text);
  await row(page, 'Leyla Demir').click();
  await expect.poll(() => held.length).toBe(1);
  await held[0].abort();
  await page.locator('.growl').waitFor();
  // The field belongs to the other conversation now, so the text that failed must not turn up
  // here.
  expect(await messageField(page).inputValue()).toBe('');

  await row(page, 'Jonas Weber').click();
  app.demo.control({ failures: [{ path: '/messages', method: 'POST', status: 500, times: 1 }] });
  // The wait for the response is set up together with the click, since a quick answer could
  // otherwise be over before anybody listens.
  await Promise.all([page.waitForResponse(response => response.status() === 500), sendButton(page).click()]);
  // The button is enabled again only after the attempt has ended. Reading the field earlier would
  // not show what the failure does to it.
  await page.locator('.send:enabled').waitFor();
  expect(await messageField(page).inputValue()).toBe(text);

  // Each sending now takes at least 300 milliseconds, so the double click, the shortcut, the
  // refresh and the new typing all fall into the time when it is under way.
  app.demo.control({ delays: { '/messages': 300 } });
  await sendButton(page).dblclick();
  await page.keyboard.press('Control+Enter');
  await refresh(page);
  await page.keyboard.type('And');
  await post(page, text).waitFor();
  // What was sent has to leave the field, but what was typed in the meantime has to stay.
  await expect.poll(() => messageField(page).inputValue()).toBe('And');
  // The conversation starts with three messages. After them come the file, which has no text, and
  // the text, each exactly once in spite of two failures and several presses.
  expect(storedTexts(id)?.slice(3)).toEqual([undefined, text]);
  expect(await page.locator('a.attachment .title').innerText()).toContain(file.name);
  expect(await page.locator('.chat-widget :is(img[src=x], [onclick])').count()).toBe(0);
});

test('while a new message moves the rows of the inbox, they ignore presses', async () => {
  const page = await openChat(app, desktop);
  await row(page, 'Nina Petrova').waitFor();
  const first = await page.locator('.inbox .item').first().getAttribute('data-conversation-id');
  // Runs in the browser. It gives undefined while the former row is still on top, so that
  // waitForFunction goes on, and then a string, because a plain false would count as not finished
  // yet. The point 20 pixels inside the row tells which element would receive a press.
  const isRowPressed = (formerID: string | null) => {
    const item = document.querySelector('.inbox .item');
    if (!item || item.getAttribute('data-conversation-id') === formerID) return undefined;
    const { x, y } = item.getBoundingClientRect();
    return String(!!document.elementFromPoint(x + 20, y + 20)?.closest('.item'));
  };
  receive(app, directID('Nina Petrova'), 'Nina Petrova', 'Is the crane free?');
  // Checks in every animation frame, as the time in which the rows ignore presses could pass
  // between two slower checks.
  const moved = await page.waitForFunction(isRowPressed, first, { polling: 'raf' });
  expect(await moved.jsonValue()).toBe('false');
  await becomes(() => page.evaluate(isRowPressed, first), 'true');
});

test('archiving closes a conversation, and a message brings it back', async () => {
  const page = await openChat(app, desktop, { path: chatPath(directID('Jonas Weber')) });
  await post(page, 'The hat is the story.').waitFor();
  await page.locator('.conversation').getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Archive conversation' }).click();
  await page.waitForURL(`**${chatPath(directID('Leyla Demir'))}`);
  await becomes(() => row(page, 'Jonas Weber').count(), 0);

  // Opens the menu by keyboard and takes the entry that leads to the archive.
  await page.getByRole('button', { name: 'Inbox' }).press('Enter');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await post(page, 'The hat is the story.').waitFor();
  await write(page, 'Keep the hat');
  await row(page, 'Leyla Demir').waitFor();
  // The new message has to put the conversation back at the top of the inbox while it stays open.
  await page.locator('.item.selected.first', { hasText: 'Keep the hat' }).waitFor();
  await post(page, 'Keep the hat').waitFor();
});

test('a link opens a conversation, and an unknown one shows an error', async () => {
  const page = await openChat(app, desktop, { path: chatPath(directID('Hannah Schreiber')) });
  await post(page, 'Up to 60').waitFor();
  await messageField(page).fill('Thank');
  receive(app, directID('Leyla Demir'), 'Leyla Demir', 'Wing closed');
  await refresh(page);
  await row(page, 'Leyla Demir').getByText('Wing closed').waitFor();
  expect(await messageField(page).inputValue()).toBe('Thank');

  await goTo(page, chatPath(groupID('Summer party')));
  await post(page, 'not one sausage').waitFor();
  await row(page, 'David Cohen').waitFor();
  await goTo(page, chatPath('unknown'));
  await page.getByText('This conversation does not exist').waitFor();

  const alone = await openChat(app, phone, { path: '/content/chat/conversation/unknown' });
  await alone.getByText('This conversation does not exist').waitFor();
  // Waits for the overlay to settle, so that the tap does not meet a moving page.
  await waitForOverlays(alone);
  await alone.locator('.blank-slate button').tap();
  await alone.locator('.conversation').waitFor({ state: 'detached' });
});

test('on a phone a chat that was opened by installation id does not break later links', async () => {
  const page = await openChat(app, phone);
  await row(page, 'Hangar 2').waitFor();
  await goTo(page, `/content/chat/${CHAT_ID}/i`);
  await page.locator('.overlay .inbox .item').first().waitFor();
  await waitForOverlays(page);
  await goTo(page, chatPath(directID('Jonas Weber')));
  await post(page, 'The hat is the story.').waitFor();
  // The overlay opened by installation id must not stay in the history. The link has to leave the
  // chat with one conversation above it.
  await expect
    .poll(() => page.evaluate(() => NavigationMgr.history.map(({ id }) => id)))
    .toEqual(['chat', 'conversation']);
});

test('a list or conversation that fails to load can be retried', async () => {
  // Starts outside the chat, so that the failure can be set up before the list is requested for
  // the first time.
  const page = await openChat(app, phone, { path: '/settings' });
  const failOnce = () => app.demo.control({ failures: [{ path: '/conversations', status: 500, times: 1 }] });
  failOnce();
  await goTo(page, chatPath());
  await page.getByRole('button', { name: 'Reload' }).tap();
  await row(page, 'Hannah Schreiber').waitFor();
  failOnce();
  await row(page, 'Jonas Weber').tap();
  await page.getByRole('button', { name: 'Reload' }).tap();
  await post(page, 'The hat is the story.').waitFor();
});

test('on a phone the conversation of a link opens once the connection is back', async () => {
  const page = await openChat(app, phone, { path: '/settings' });
  app.demo.control({ failures: [{ path: '/conversations', status: 500, times: 2 }] });
  await goTo(page, chatPath(directID('Jonas Weber')));
  await page.getByRole('button', { name: 'Reload' }).waitFor();
  // The browser was never offline, so the event is sent by hand. Nobody presses Reload: the event
  // alone has to load the list and then the conversation of the link.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await post(page, 'The hat is the story.').waitFor();
});

test('the native shell picks the picture, and the field stays above the keyboard', async () => {
  const page = await openChat(
    app,
    { ...phone, before: async context => void (await context.addInitScript(nativeBridgeScript())) },
    { path: chatPath(groupID('Planning next week')) },
  );
  await post(page, 'Material list').waitFor();
  await waitForOverlays(page);
  // Arguments of evaluate have to be serializable, so the picture travels as base64 text. The
  // height of the visual viewport is read-only and therefore redefined. Together with the resize
  // event this looks to the app like a keyboard that leaves 500 pixels.
  await page.evaluate(
    content => {
      fakeShell.file = { name: 'wing.png', type: 'image/png', content };
      Object.defineProperty(visualViewport, 'height', { value: 500 });
      visualViewport!.dispatchEvent(new Event('resize'));
    },
    readFileSync(PICTURE, 'base64'),
  );
  const field = (await messageField(page).boundingBox())!;
  expect(field.y + field.height).toBeLessThan(500);
  // The smaller area must not hide the newest messages, so the view has to move along to the end.
  await expect.poll(() => distanceFromEnd(page)).toBe(0);

  await page.getByRole('button', { name: 'Upload a file' }).tap();
  await page.getByText('Photo Library').tap();
  await page.locator('.compose-area.has-preview').waitFor();
  await write(page, 'The wing');
  await page.locator('.post.by-me .type-image').waitFor();
  await page.evaluate(() => fakeShell.pressBack());
  await page.locator('.conversation').waitFor({ state: 'detached' });
});
