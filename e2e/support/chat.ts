/** Opens the chat and finds its elements. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { personId } from '../../demo/data/people';
import { CHAT_MENU_ID, directConversationId, newId, seedId } from '../../demo/ids';
import { present } from '../../demo/present';
import { stamp } from '../../demo/state';
import type { TestApp } from './app';
import { signIn } from './signIn';

/**
 * Builds the ids and paths of demo conversations, locates the chat's elements, and drives the chat
 * from both sides. What the signed-in user does goes through the page, as in `write` and
 * `createGroup`, while `receive` changes the backend's state directly. Tests usually begin with
 * `openChat`; the locators are lazy, so they can be created before their elements exist. Without a
 * conversation, the path ends at the menu id, because `filter` drops the missing part.
 */
export const chatPath = (conversationID?: string) =>
  ['/content/chat', CHAT_MENU_ID, conversationID].filter(Boolean).join('/');
export const groupID = (title: string) => seedId(`conversation ${title}`);
/**
 * One side is fixed to Ada, so this finds no conversation between two other people.
 */
export const directID = (partner: string) => directConversationId(personId('Ada Brandt'), personId(partner));

/**
 * `hasText` matches parts of a text and ignores case, so a name contained in another one matches
 * several rows.
 */
export const row = (page: Page, name: string) =>
  page.locator('.inbox > .ma-list > .item', { has: page.locator('.partner', { hasText: name }) });
export const post = (page: Page, text: string) => page.locator('.conversation .post', { hasText: text });
export const messageField = (page: Page) => page.getByRole('textbox', { name: 'Type a message' });
export const sendButton = (page: Page) => page.locator('.compose-area .send');

export const goTo = (page: Page, path: string) => page.evaluate(url => NavigationMgr.goTo(url), path);
export const waitForOverlays = (page: Page) => page.waitForFunction(() => !NavigationMgr.isTransitioning);

export async function openChat(
  app: TestApp,
  device: Parameters<TestApp['open']>[1] & BrowserContextOptions,
  { user = 'ada.brandt', path = chatPath() } = {},
) {
  // The app is opened at its root first, because `signIn` reloads the page; the chat's path is
  // visited afterwards.
  const page = await app.open('/', device);
  await signIn(page, user);
  await goTo(page, path);
  return page;
}

export async function write(page: Page, text: string) {
  await messageField(page).fill(text);
  await sendButton(page).click();
}

/** Adds a colleague's message to the backend. */
export function receive(app: TestApp, conversationID: string, sender: string, body: string) {
  const { state } = app.demo.backend;
  const conversation = present(state.conversations.get(conversationID));
  // The conversation and its new message share one stamp, so the time of the change equals that of
  // the latest message.
  conversation.changed = stamp(state);
  const parts = [{ mimeType: 'text/plain', body }];
  conversation.messages.push({
    id: newId(),
    senderID: personId(sender),
    created: conversation.changed,
    parts,
  });
}

/** Creates a group conversation with these people, and waits until the pickers have closed. */
export async function createGroup(page: Page, names: string[]) {
  await page.getByRole('button', { name: 'Create a new conversation' }).click();
  await page.getByRole('button', { name: 'Create a group conversation' }).click();
  const picker = page.locator('.contacts.with-multi-select');
  // `count` doesn't wait, so the checks for the layout below need a picker that has already been
  // filled.
  await picker.getByRole('checkbox').first().waitFor();
  // In the layout with a page header, the search field has to be opened first.
  if (await picker.locator('.page-header').count()) await picker.getByLabel('Search contacts').click();
  for (const name of names) {
    // `fill` replaces the previous name, so each search starts afresh.
    await picker.getByRole('searchbox').fill(name);
    await picker.getByRole('checkbox', { name }).click();
  }
  // The search frame has two kinds of buttons; the one that doesn't clear the text is pressed
  // before "Done".
  if (await picker.locator('.search-frame').count())
    await picker.locator('.search-frame button:not(.clear-button)').click();
  await picker.getByRole('button', { name: 'Done' }).click();
  await page.waitForFunction(() => !document.querySelector('.contacts'));
}

export async function openGroupSettings(page: Page) {
  // Waits before the click for a transition that is still running, and at the end for the one that
  // opens the settings.
  await waitForOverlays(page);
  await page.locator('.conversation').getByRole('button', { name: 'Settings' }).click();
  await page.locator('.group-settings').waitFor();
  await waitForOverlays(page);
}
