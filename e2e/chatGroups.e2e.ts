/** Picking people, administering groups, and the two pages that can replace the chat. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { personId } from '../demo/data/people';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import {
  chatPath,
  createGroup,
  goTo,
  groupID,
  openChat,
  openGroupSettings,
  row,
  waitForOverlays,
} from './support/chat';
import { holdBack } from './support/holdBack';

const GROUP = groupID('Planning next week');

const app = appForFile({ isolate: true });

/**
 * Exact, because short names such as "Leave" and "Delete" are also the beginning of longer ones on
 * the same page.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const dialogButton = (page: Page, name: string) =>
  page.locator('.dialog.open').getByRole('button', { name, exact: true });
const member = (page: Page, name: string) => page.locator('.group-settings .member', { hasText: name });
/**
 * Looks the group up at each call, so a test sees what the backend holds at that moment.
 */
const stored = () => app.demo.backend.state.conversations.get(GROUP)!;
const getOverlays = (page: Page) => page.evaluate(() => NavigationMgr.getAllOverlays().map(({ id }) => id));

test('the picker retries a failed search, loads further pages and works by keyboard', async () => {
  const page = await openChat(app, desktop);
  await row(page, 'Hangar 2').waitFor();
  // Without times the search keeps failing, until the empty list of failures below ends that.
  app.demo.control({ failures: [{ path: '/api/users', status: 500 }] });
  await button(page, 'Create a new conversation').click();
  const picker = page.locator('.contacts');
  await picker.locator('.blank-slate').waitFor();
  app.demo.control({ failures: [] });
  await picker.locator('.blank-slate button').click();
  // nth counts from zero, so this waits for a thirteenth person.
  await picker.getByRole('option').nth(12).waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // The picker must not offer the person who is signed in, although the name exists.
  await picker.getByRole('searchbox').fill('Ada Brandt');
  await picker.getByText('No contacts found.').waitFor();
  await picker.getByRole('searchbox').fill('Jonas Weber');
  await picker.getByRole('option', { name: 'Jonas Weber' }).press('Enter');
  await page.locator('.conversation > .header', { hasText: 'Jonas Weber' }).waitFor();
  // A conversation with this person exists already. Choosing the name has to open it and not add a
  // second one.
  expect(await row(page, 'Jonas Weber').count()).toBe(1);
});

test('an administrator adds and removes people, hands over the rights and leaves', async () => {
  const page = await openChat(app, desktop, { path: chatPath(GROUP) });
  await page.locator('.conversation .post').first().waitFor();
  await openGroupSettings(page);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // The only administrator cannot leave, so the rights have to be handed over first, as happens
  // further down.
  await page.click('.action-leave');
  await page.getByText('You are the last administrator').waitFor();
  await button(page, 'OK').click();
  await button(page, 'Show all members ...').click();

  await button(page, 'Add participants ...').click();
  await page.locator('.contacts').getByRole('searchbox').fill('Tim Beck');
  const tim = page.getByRole('checkbox', { name: 'Tim Beck' });
  // The failure hits only the first attempt. The box has to go back to unchecked, or the next
  // click would remove a person who was never added.
  app.demo.control({ failures: [{ path: '/participants/', status: 500, times: 1 }] });
  await tim.click();
  await page.locator('.growl.error').waitFor();
  expect(await tim.isChecked()).toBe(false);
  await tim.click();
  await member(page, 'Tim Beck').waitFor();
  await page.locator('.dialog.open .ok-button').click();

  await member(page, 'Elif Kaya').click();
  await dialogButton(page, 'Remove from conversation').click();
  await button(page, 'Remove').click();
  await page.getByText('The participant was removed').waitFor();
  expect(stored().memberIDs).not.toContain(personId('Elif Kaya'));

  // The next poll of the list loads the conversation again before the muted one has arrived.
  const conversationURL = new RegExp(`/conversations/${GROUP}(\\?|$)`);
  // The pattern ends after the id or at a query, so requests for the participants of the group are
  // not held back.
  const release = await holdBack(page, conversationURL);
  // Set up before the click, as the request might otherwise be missed. The second wait, after this
  // one has been fulfilled, is for the request of the poll.
  const isLoaded = page.waitForRequest(conversationURL);
  await button(page, 'Mute conversation').click();
  await isLoaded;
  await page.waitForRequest(conversationURL);
  const title = page.locator('.group-settings .title input');
  await title.fill('Plans');
  // Puts the caret before "Plans". The late answers arrive before the rest is typed, so "New
  // Plans" shows that they changed neither the text nor the caret. A caret moved to the end would
  // give "PlansNew ".
  await title.press('Home');
  release();
  await button(page, 'Unmute conversation').waitFor();
  await page.keyboard.type('New ');
  expect(await title.inputValue()).toBe('New Plans');
  // Somebody else has to become administrator first, because the last one cannot give up the
  // rights.
  await member(page, 'Tim Beck').click();
  await dialogButton(page, 'Make conversation administrator').click();
  await member(page, 'Tim Beck').getByText('Administrator').waitFor();
  await member(page, 'Ada Brandt').click();
  await dialogButton(page, 'Give up administrator rights').click();
  await page.getByText('Conversation details').waitFor();
  expect(await page.locator('.group-settings :is(.save, .edit-members, .action-delete)').count()).toBe(0);
  expect(stored().adminIDs).toEqual([personId('Tim Beck')]);

  await page.click('.action-leave');
  await button(page, 'Leave').click();
  await row(page, 'Planning next week').waitFor({ state: 'detached' });
  // The address has to stay within the chat but must no longer contain the group that was left.
  await page.waitForURL(url => url.pathname.startsWith(chatPath()) && !url.pathname.includes(GROUP));
}, 60_000);

test('on a slow line, a group that was given up and chosen again is created once', async () => {
  // This is the live map of the backend, so its size is current at each reading, while count keeps
  // the number from the start.
  const { conversations } = app.demo.backend.state;
  const count = conversations.size;
  const page = await openChat(app, desktop);
  // The pattern ends with the collection, so requests for a single conversation pass.
  const release = await holdBack(page, /installations\/\w+\/conversations$/);
  const choose = async (names = ['Bernd Hofmann']) => {
    await button(page, 'Create a new conversation').click();
    await button(page, 'Create a group conversation').click();
    for (const name of names) await page.getByRole('checkbox', { name }).click();
    await button(page, 'Done').click();
  };
  const giveUp = async () => {
    // Two panels lie on top of each other, the group above the contacts, and each has a button to
    // go back. The last one in the document belongs to the upper panel.
    for (const _panel of ['group', 'contacts']) await button(page, 'Back').last().click();
  };
  // The first request is still held back when the same person is chosen again. After the release,
  // both attempts together may have created only one group.
  await choose();
  await giveUp();
  await choose();
  release();
  await page.locator('.conversation > .header', { hasText: 'Group conversation' }).waitFor();
  expect(conversations.size).toBe(count + 1);

  // The request has arrived all the same, and the people are chosen in another order.
  const names = ['Bernd Hofmann', 'Leyla Demir'];
  // fetch passes the request on to the server, but its answer is never given to the page. The
  // group exists from then on while the page still waits.
  await page.route(/installations\/\w+\/conversations$/, async route => void (await route.fetch()), {
    times: 1,
  });
  await choose(names);
  await expect.poll(() => conversations.size).toBe(count + 2);
  await giveUp();
  // The same two people in reverse order have to lead to the group that already exists, so the
  // number stays at two more than at the start.
  await choose(names.toReversed());
  await page.locator('.contacts').first().waitFor({ state: 'detached' });
  expect(conversations.size).toBe(count + 2);
});

test('on a phone a new group lies directly above the inbox, gets a picture and is deleted', async () => {
  const { conversations } = app.demo.backend.state;
  const count = conversations.size;
  // The connection breaks for a single request of the given method, so that the app has to cope
  // with not knowing the outcome.
  const loseResponse = (method: string) =>
    app.demo.control({ failures: [{ path: '/conversations', method, proxy: 'closed', times: 1 }] });
  const page = await openChat(app, phone);
  loseResponse('POST');
  await createGroup(page, ['Tim Beck']);
  // Creating has to succeed in spite of the lost answer and must not leave a second group behind.
  expect(conversations.size).toBe(count + 1);
  // The panels for choosing people must be gone, so that going back from the new group leads
  // straight to the inbox.
  expect(await getOverlays(page)).toEqual(['conversation']);
  await openGroupSettings(page);
  // The event has to be awaited together with the tap, because the chooser opens during the tap.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.tap('.group-logo > .input')]);
  await chooser.setFiles('public/img/logo_en.png');
  await page.locator('.group-logo.has-file').waitFor();
  await button(page, 'Add participants ...').tap();
  await page.getByRole('checkbox').first().waitFor();
  await waitForOverlays(page);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.evaluate(() => NavigationMgr.hideTopMostOverlay());
  await button(page, 'Delete conversation').tap();
  loseResponse('DELETE');
  await button(page, 'Delete').tap();
  // After the lost answer the question stays open, and its button can be pressed again. The second
  // attempt has to close everything, whatever became of the first.
  await page.locator('.growl', { hasText: 'There is no connection' }).waitFor();
  await button(page, 'Delete').tap();
  await expect.poll(() => getOverlays(page)).toEqual([]);
  await row(page, 'Hangar 2').tap();
  await page.locator('.conversation .post').first().waitFor();
}, 60_000);

test('leaving a standalone conversation leads home', async () => {
  // This address opens the conversation without a chat beneath it, so there is no inbox to return
  // to after leaving.
  const page = await openChat(app, phone, { path: `/content/chat/conversation/${groupID('Hangar 2')}` });
  await page.locator('.conversation .post').first().waitFor();
  await openGroupSettings(page);
  await button(page, 'Leave conversation').tap();
  await button(page, 'Leave').tap();
  await expect.poll(() => getOverlays(page)).toEqual([]);
  await page.waitForFunction(() => NavigationMgr.isMainPage(NavigationMgr.page));
});

test('a registered micro-frontend replaces the chat, also after its script failed once', async () => {
  app.demo.control({ chatMicroFrontend: true });
  const page = await openChat(app, desktop, { path: '/' });
  // Only the first request for the script fails. The button in the place of the chat has to load
  // it again.
  await page.route('**/demo/frontends/chat.js', route => route.abort(), { times: 1 });
  // The part of the path after the chat is meant for the micro-frontend, which shows the last
  // piece, "planning", as its conversation.
  await page.evaluate(path => NavigationMgr.goTo(path), `${chatPath()}/group/planning`);
  await page.locator('.new-chat').getByRole('button').click();
  await page.getByText('Conversation: planning').waitFor();
  await page.getByText('may start conversations: true').waitFor();
  await page.getByText('A link into the app').click();
  await page.waitForURL('**/settings');
});

test('after the registry failed once, the own chat stays until it is left', async () => {
  app.demo.control({
    chatMicroFrontend: true,
    failures: [{ path: '/api/microfrontends', status: 500, times: 1 }],
  });
  const page = await openChat(app, desktop);
  // Changing between conversations must not bring in the other chat, even though the registry
  // would answer by now.
  await row(page, 'Hangar 2').click();
  await row(page, 'Planning next week').click();
  await page.waitForURL(`**/${GROUP}`);
  await page.locator('.conversation .post').first().waitFor();
  expect(await page.locator('.new-chat').count()).toBe(0);
  // Only after the chat has been left and its page removed may the next visit show the
  // micro-frontend.
  await goTo(page, '/settings');
  await page.locator('.inbox-page').waitFor({ state: 'detached' });
  await goTo(page, chatPath());
  await page.locator('.new-chat').waitFor();
});

test('on a phone the micro-frontend shows a picture and a profile, and hides the toolbar', async () => {
  app.demo.control({ chatMicroFrontend: true });
  const page = await openChat(app, phone);
  const toolbar = page.locator('.toolbar-item').first();
  await button(page, 'Hide the toolbar').tap();
  await toolbar.waitFor({ state: 'hidden' });
  await button(page, 'Show a picture').tap();
  await page.locator('.pswp--open').waitFor();
  await page.keyboard.press('Escape');
  await page.locator('.pswp').waitFor({ state: 'detached' });
  await button(page, 'Open my profile').tap();
  await page.locator('.profile').waitFor();
  // The hidden toolbar belongs to the chat. It has to return for the profile and disappear again
  // when the reader goes back.
  await toolbar.waitFor();
  await waitForOverlays(page);
  await page.getByRole('button', { name: 'Back' }).tap();
  await toolbar.waitFor({ state: 'hidden' });
  await button(page, 'Show the toolbar').tap();
  await toolbar.waitFor();
});

test('somebody who has opted out is led to the account settings', async () => {
  // Both settings apply at once, and the notice has to win over the micro-frontend.
  app.demo.control({
    chatMicroFrontend: true,
    flags: '+chat_opt_out',
    users: { 'ada.brandt': { config: { chatOptOut: true } } },
  });
  const page = await openChat(app, desktop, { path: chatPath(GROUP) });
  await page.getByText('Chat is disabled').waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await button(page, 'Go to settings').click();
  await page.waitForURL('**/settings/account');
});

test.each([true, false])(
  'on a phone, Back opens the chat once it is switched on (own chat: %s)',
  async isOwn => {
    app.demo.control({
      chatMicroFrontend: !isOwn,
      flags: '+chat_opt_out',
      users: { 'ada.brandt': { config: { chatOptOut: true } } },
    });
    const page = await openChat(app, phone);
    await button(page, 'Go to settings').tap();
    await page.getByRole('switch', { name: 'Chat' }).tap();
    // Waits until the switch has been saved. Going back earlier could still show the notice that
    // the chat is disabled.
    await page.locator('.growl.success').waitFor();
    await waitForOverlays(page);
    await page.getByRole('button', { name: 'Back' }).tap();
    // The inbox stands for the own chat and the container for the micro-frontend, so each run
    // checks that the right one of the two opens.
    await (isOwn ? row(page, 'Hangar 2') : page.locator('.new-chat')).waitFor();
  },
);
