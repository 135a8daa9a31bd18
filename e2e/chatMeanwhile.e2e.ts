/** Changes by other members while a user reads or writes in the chat. */
import { readFile } from 'node:fs/promises';
import type { Page, Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { personId } from '../demo/data/people';
import { newId } from '../demo/ids';
import { present } from '../demo/present';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import {
  chatPath,
  directID,
  goTo,
  groupID,
  messageField,
  openChat,
  post,
  receive,
  row,
  sendButton,
  waitForOverlays,
  write,
} from './support/chat';
import { createGate, holdBack } from './support/holdBack';
import { signIn } from './support/signIn';

const ADA = personId('Ada Brandt');
/**
 * A longer limit for waits in which no test step asks the app to load anything, so the page has to
 * notice the change by itself.
 */
const POLL = { timeout: 15_000 };

/**
 * The tests change the state of the backend: they archive conversations, remove members and add
 * messages. One expects exactly one message in the conversation with Tim Beck, another adds 25 to
 * it, so a test must not inherit the changes of another one.
 */
const app = appForFile({ isolate: true });

/**
 * Runs inside the page, where `NavigationMgr` is a global. Tests call it to make a change by
 * another member show up at a defined moment instead of waiting for the app to look for it.
 */
const refresh = (page: Page) => page.evaluate(() => NavigationMgr.refreshTopMostPage('chat'));
/**
 * Returns the object from the map of the backend, not a copy, so assigning `archivedBy` or
 * `memberIDs` changes the state itself. The `!` hides that an unknown ID yields undefined, which
 * happens before a first message has arrived.
 */
const stored = (id: string) => app.demo.backend.state.conversations.get(id)!;

test('text that is typed while a message is being sent is kept, also in another conversation', async () => {
  const page = await openChat(app, desktop, { path: chatPath(directID('Jonas Weber')) });
  await post(page, 'The hat is the story.').waitFor();
  // Keeps the request for "ok" open long enough to replace the text in the field before the
  // response comes.
  app.demo.control({ delays: { '/messages': 800 } });
  await write(page, 'ok');
  await messageField(page).press('Control+A');
  await page.keyboard.press('Delete');
  // The new text begins with the sent one on purpose. If the app removed "ok" as a mere prefix
  // once the message was sent, "ay then" would remain.
  await page.keyboard.type('okay then');
  await page.locator('.post.by-me:last-child', { hasText: 'ok' }).waitFor();
  expect(await messageField(page).inputValue()).toBe('okay then');

  await sendButton(page).click();
  // Typed right after the click, while "okay then" is still on its way because of the same delay.
  // It has to end up as the draft for Jonas although the conversation is changed next.
  await page.keyboard.type(', and');
  await row(page, 'Leyla Demir').click();
  await page.locator('.conversation > .header', { hasText: 'Leyla Demir' }).waitFor();
  await messageField(page).fill('For Leyla');
  await page.locator('.compose-area input').setInputFiles('public/img/logo_en.png');
  // The row shows that the message to Jonas has gone through. Checking the field earlier would
  // prove nothing, since it is the end of sending that could clear the text and the picture meant
  // for Leyla.
  await row(page, 'Jonas Weber').getByText('okay then').waitFor();
  expect(await messageField(page).inputValue()).toBe('For Leyla');
  expect(await page.locator('.compose-area.has-preview').count()).toBe(1);
  await row(page, 'Jonas Weber').click();
  await becomes(() => messageField(page).inputValue(), ', and');
});

test('a message survives an ended session and the new sign-in', async () => {
  const path = chatPath(directID('Jonas Weber'));
  const page = await openChat(app, desktop, { path });
  await post(page, 'The hat is the story.').waitFor();
  await messageField(page).fill('Not lost');
  app.demo.control({ endSessions: true });
  await messageField(page).press('Control+Enter');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sign in' }).click();
  // Signing in may start only when the page has dropped the old session. Otherwise the steps of
  // `signIn` could meet the page that is about to disappear.
  await page.waitForFunction(() => !document.documentElement.classList.contains('loggedin'));
  await signIn(page);
  await goTo(page, path);
  await post(page, 'The hat is the story.').waitFor();
  await becomes(() => messageField(page).inputValue(), 'Not lost');
  await sendButton(page).click();
  await post(page, 'Not lost').waitFor();
  // The reload shows two things: the message is stored in the backend, and the draft that survived
  // the sign-in has been discarded after sending.
  await page.reload();
  await post(page, 'Not lost').waitFor();
  expect(await messageField(page).inputValue()).toBe('');
});

test('a message whose response was lost is neither kept in the field nor sent again', async () => {
  const id = directID('Jonas Weber');
  const page = await openChat(app, desktop, { path: chatPath(id) });
  await post(page, 'The hat is the story.').waitFor();
  // The baseline for the counts below. They look at the backend, because a message stored twice
  // might not be noticed on the page.
  const former = stored(id).messages.length;
  // Closes the connection for one POST, but the backend still stores the message: the totals below
  // include those whose response was lost.
  const lose = () => ({ path: '/messages', method: 'POST', proxy: 'closed', times: 1 }) as const;
  app.demo.control({ failures: [lose()] });
  await write(page, 'Arrived');
  await post(page, 'Arrived').waitFor();
  await becomes(() => messageField(page).inputValue(), '');

  // The conversation cannot be loaded either, so only the next attempt finds the message.
  const loseAll = async () => {
    // The failing GET has no `times`, so it lasts until the failures are cleared at the end.
    // Without it, the app could find the message at once and empty the field before the test
    // looks.
    app.demo.control({ failures: [lose(), { path: `/conversations/${id}`, method: 'GET', status: 503 }] });
    await sendButton(page).click();
    await page.locator('.growl', { hasText: 'There is no connection' }).click();
    // The notice has to be gone before the next call, which would otherwise find the old one and
    // take it for the new failure.
    await page.locator('.growl').waitFor({ state: 'detached' });
    app.demo.control({ failures: [] });
  };
  // The first line equals the message before, so comparing just the beginning would confuse the
  // two.
  await messageField(page).fill('Arrived\nagain');
  await loseAll();
  expect(await messageField(page).inputValue()).toBe('Arrived\nagain');
  // Nothing fails now. The field is emptied because the message is found, not because it is stored
  // again: "Arrived" and "Arrived\nagain" make two more than before.
  await sendButton(page).click();
  await becomes(() => messageField(page).inputValue(), '');
  expect(stored(id).messages).toHaveLength(former + 2);

  // Another picture with the same name is another message.
  const pick = async (path: string) =>
    page
      .locator('.compose-area input')
      .setInputFiles({ name: 'image.png', mimeType: 'image/png', buffer: await readFile(path) });
  await pick('public/img/logo_en.png');
  await loseAll();
  // Name and type are those of the picture whose response was lost, and only the content differs.
  // Recognizing a picture by its name would drop this one as already sent.
  await pick('public/img/shared/favicon-192x192.png');
  await sendButton(page).click();
  await page.locator('.compose-area .preview').waitFor({ state: 'detached' });
  // Two texts and two pictures, each stored once, make four more than before.
  expect(stored(id).messages).toHaveLength(former + 4);
});

/** Until `page.unrouteAll()`, the line is cut once the next message has arrived, before the response. */
async function cutAfterMessage(page: Page, released?: Promise<void>) {
  let isCut = false;
  await page.route(`${app.demo.apiURL}/**`, async route => {
    // After the cut, requests of every kind fail, so the app cannot look up whether its message
    // has arrived until the route is removed.
    if (isCut) return route.abort();
    // A first message is posted to `/conversations`, a further one to `/messages`. Everything else
    // passes while the line is intact, also while a message is held back at the gate.
    if (route.request().method() !== 'POST' || !/\/(messages|conversations)$/.test(route.request().url()))
      return route.continue();
    // Delivers the message to the backend and drops the response, which is the difference from a
    // plain abort.
    await route.fetch();
    // Without a gate this is undefined and the cut follows at once. With one, the message is
    // already stored while the page still waits, and the line stays usable until the gate opens.
    await released;
    isCut = true;
    await route.abort();
  });
}

test.each([phone, desktop])(
  'a message that arrived before the line was cut leaves the field after a pause in typing',
  async device => {
    const id = directID('Jonas Weber');
    const page = await openChat(app, device, { path: chatPath(id) });
    await post(page, 'The hat is the story.').waitFor();
    await cutAfterMessage(page);
    await write(page, 'Hello');
    // The button is enabled again once the attempt has ended, so what follows is typed after the
    // failure and not during sending.
    await page.locator('.send:enabled').waitFor();
    await messageField(page).press('End');
    await page.keyboard.type(' Next');
    // "Hello Next" with the caret before the "t". Typing in the middle of the text reveals whether
    // the caret survives when the app shortens it.
    await page.keyboard.press('ArrowLeft');
    await page.unrouteAll();
    await refresh(page);
    // Six dots at 300 ms take almost two seconds, during which the refresh can find the message.
    // The text must not change under the fingers of somebody who is typing, so "Hello" is still
    // there afterwards.
    await page.keyboard.type('......', { delay: 300 });
    expect(await messageField(page).inputValue()).toBe('Hello Nex......t');
    await expect.poll(() => messageField(page).inputValue(), POLL).toBe('Nex......t');
    // Shows that the caret kept its place when "Hello " was removed in front of it: the character
    // lands before the "t", not at the end of the text.
    await page.keyboard.type('!');
    expect(await messageField(page).inputValue()).toBe('Nex......!t');
    expect(await post(page, 'Hello').count()).toBe(1);
  },
);

test.each(['its response is lost', 'the app searches for it'])(
  'a message that has arrived leaves the field, although its writer leaves while %s',
  async moment => {
    const id = directID('Jonas Weber');
    const page = await openChat(app, phone, { path: chatPath(id) });
    await post(page, 'The hat is the story.').waitFor();
    const leave = async () => {
      await page.getByRole('button', { name: 'Back' }).tap();
      // The transition has to be over, or the next tap could hit the page that is sliding away.
      await waitForOverlays(page);
    };
    const { released, release } = createGate();
    await cutAfterMessage(page, released);
    await write(page, 'Hello');
    // Leaves while the gate is still closed, so the failure reaches the app when the conversation
    // is no longer open.
    if (moment === 'its response is lost') await leave();
    release();
    await page.locator('.growl', { hasText: 'There is no connection' }).click();
    await page.unrouteAll();
    if (moment === 'the app searches for it') {
      const search = createGate();
      let loads = 0;
      await page.route(new RegExp(`/conversations/${id}`), async route => {
        // Lets the first load pass and holds the second, so that the writer can leave at a moment
        // when the search is certainly under way.
        if (++loads > 1) await search.released;
        await route.continue();
      });
      await refresh(page);
      await becomes(() => loads, 2);
      await leave();
      search.release();
      // Waits for the handlers that are still running, so the held request is passed on before the
      // route goes away.
      await page.unrouteAll({ behavior: 'wait' });
    }
    await row(page, 'Jonas Weber').tap();
    await becomes(() => messageField(page).inputValue(), '');
    // The same text once more is a new message. It must not be mistaken for the one that has just
    // been recognized, hence two posts.
    await write(page, 'Hello');
    await becomes(() => post(page, 'Hello').count(), 2);
  },
);

test('whoever returns while a message is being sent finds it in the field, and cannot send it again', async () => {
  const id = directID('Jonas Weber');
  const page = await openChat(app, phone, { path: chatPath(id) });
  await post(page, 'The hat is the story.').waitFor();
  const former = stored(id).messages.length;
  // The first round ends in an error and stores nothing, the second goes through. Together they
  // add one message, which the last expectation checks.
  for (const fails of [true, false]) {
    const { released, release } = createGate();
    const answer = (route: Route) =>
      released.then(() => (fails ? route.fulfill({ status: 500, json: {} }) : route.continue()));
    await page.route('**/messages', answer, { times: 1 });
    await write(page, 'On its way');
    // Typed without moving the caret first, this starts a text of its own. On return it stands on
    // a new line below the message that is still being sent.
    await page.keyboard.type('Next');
    await page.getByRole('button', { name: 'Back' }).tap();
    await waitForOverlays(page);
    await row(page, 'Jonas Weber').tap();
    await becomes(() => messageField(page).inputValue(), 'On its way\nNext');
    // The field shows the pending message again, so an enabled button would allow sending it a
    // second time.
    expect(await sendButton(page).isDisabled()).toBe(true);
    release();
    await page.locator('.send:enabled').waitFor();
    // If sending failed, both parts stay for another attempt. If it worked, the sent part goes and
    // "Next" remains.
    expect(await messageField(page).inputValue()).toBe(fails ? 'On its way\nNext' : 'Next');
  }
  await post(page, 'On its way').waitFor();
  expect(stored(id).messages).toHaveLength(former + 1);
});

test('a message without any response can be sent again, also after a restart and from the contacts', async () => {
  const id = directID('Jonas Weber');
  const page = await openChat(
    app,
    { ...phone, before: context => context.clock.install() },
    { path: chatPath(id) },
  );
  await post(page, 'The hat is the story.').waitFor();
  // The handler does nothing, so the request neither fails nor ends. It covers two attempts: the
  // one that is given up and the one during which the app restarts.
  await page.route('**/messages', () => {}, { times: 2 });
  await write(page, 'On its way');
  await page.locator('.send:disabled').waitFor();
  // Jumps ahead instead of waiting for 45 real seconds, which is long enough for the app to give
  // up on the request.
  await page.clock.fastForward(45_000);
  await page.locator('.send:enabled').waitFor();
  expect(await messageField(page).inputValue()).toBe('On its way');

  await sendButton(page).click();
  await page.locator('.send:disabled').waitFor();
  // An archived conversation has no row in the list, so the unsent text has to be found by way of
  // the contacts.
  stored(id).archivedBy = [ADA];
  // Loads the app anew while the second attempt is still open. What was in memory is lost, so the
  // text must come from something that survives a restart.
  await page.goto(new URL(chatPath(), app.demo.url).href);
  await row(page, 'Leyla Demir').waitFor();
  await page.getByRole('button', { name: 'Create a new conversation' }).tap();
  await page.getByLabel('Search contacts').tap();
  await page.locator('.contacts').getByRole('searchbox').fill('jonas w');
  await page.getByRole('option', { name: 'Jonas Weber' }).tap();
  await page.locator('.send:enabled').waitFor();
  expect(await messageField(page).inputValue()).toBe('On its way');
});

test.each([true, false])('the app ends while it sends a first message, which arrives: %s', async arrives => {
  const page = await openChat(app, phone);
  const choosePartner = async () => {
    await page.getByRole('button', { name: 'Create a new conversation' }).tap();
    await page.getByLabel('Search contacts').tap();
    await page.locator('.contacts').getByRole('searchbox').fill('tim b');
    await page.getByRole('option', { name: 'Tim Beck' }).tap();
    await page.locator('.contacts').waitFor({ state: 'detached' });
  };
  await row(page, 'Jonas Weber').waitFor();
  await choosePartner();
  await messageField(page).fill('Hello Tim');
  // Replaces `fetch` inside the page. Other requests pass, while a POST is either delivered or
  // swallowed, and in both cases its promise never settles. The flag is passed as an argument
  // because the function runs in the browser and cannot see the variables of the test.
  await page.evaluate(async isSent => {
    const { fetch } = window;
    const send = new Promise<void>(resolve => {
      window.fetch = async (...request) => {
        if (request[1]?.method !== 'POST') return fetch(...request);
        if (isSent) await fetch(...request);
        resolve();
        return new Promise(() => {});
      };
    });
    // Clicked in the same call that replaces `fetch`, whose promise then resolves when the message
    // has been delivered or swallowed. From there on, the app can be ended at any moment.
    document.querySelector<HTMLElement>('.compose-area .send')?.click();
    await send;
  }, arrives);
  // Puts the caret behind the text that is being sent, so the next word is appended to it instead
  // of starting anew.
  await messageField(page).press('End');
  await page.keyboard.type('Next');
  await becomes(() => messageField(page).inputValue(), 'Hello TimNext');
  // More than the newest page contains.
  for (let index = 0; arrives && index < 25; index++)
    receive(app, directID('Tim Beck'), 'Tim Beck', `Answer ${index}`);

  // Ends the app in the middle of sending. The replaced `fetch` disappears with the page, so
  // requests work again.
  await page.goto(new URL(chatPath(), app.demo.url).href);
  await row(page, 'Jonas Weber').waitFor();
  // The conversation exists only if the message arrived. Otherwise there is no row, and the
  // partner has to be chosen from the contacts again.
  if (arrives) await row(page, 'Tim Beck').tap();
  else await choosePartner();
  await page.locator('.send:enabled').waitFor();
  // If the message arrived, it is recognized, although the 25 answers have pushed it off the
  // newest page, and is taken out of the text. Otherwise it stays, with the addition on its own
  // line.
  expect(await messageField(page).inputValue()).toBe(arrives ? 'Next' : 'Hello Tim\nNext');
});

test('a first message whose response was lost arrives once, also without a link to its conversation', async () => {
  const page = await openChat(app, {
    ...desktop,
    // Set up on the context before the page opens, so that even the first list of contacts comes
    // without links to conversations. Entries that have no `links` are left as they are.
    async before(context) {
      await context.route('**/accessors*', async route => {
        const response = await route.fetch();
        const list = await response.json();
        for (const { links } of list.data) delete links?.conversation;
        await route.fulfill({ response, json: list });
      });
    },
  });
  await row(page, 'Jonas Weber').waitFor();
  await page.getByRole('button', { name: 'Create a new conversation' }).click();
  await page.locator('.contacts').getByRole('searchbox').fill('tim b');
  await page.getByRole('option', { name: 'Tim Beck' }).click();
  // The POST loses its response, and the failing GET keeps the app from looking for the
  // conversation in the list right away.
  const failures = ['POST', 'GET'].map(
    method => ({ path: '/conversations', method, proxy: 'closed' }) as const,
  );
  app.demo.control({ failures });
  await write(page, 'Hello Tim');
  await page.locator('.growl', { hasText: 'There is no connection' }).waitFor();
  app.demo.control({ failures: [] });
  // The app has seen a failure, but the conversation already exists. A second one, or a second
  // message in it, must not result from this click.
  await sendButton(page).click();
  await post(page, 'Hello Tim').waitFor();
  expect(stored(directID('Tim Beck')).messages).toHaveLength(1);
});

test.each([phone, desktop])(
  'a first message that stalls past a refresh of the inbox arrives once, although it seemed to fail',
  async device => {
    const id = directID('Tim Beck');
    const page = await openChat(app, device);
    await row(page, 'Jonas Weber').waitFor();
    await page.getByRole('button', { name: 'Create a new conversation' }).click();
    if (device === phone) await page.getByLabel('Search contacts').tap();
    await page.locator('.contacts').getByRole('searchbox').fill('tim b');
    await page.getByRole('option', { name: 'Tim Beck' }).click();
    await page.locator('.contacts').waitFor({ state: 'detached' });
    const { released, release } = createGate();
    await cutAfterMessage(page, released);
    await write(page, 'Hi');
    await messageField(page).press('End');
    await page.keyboard.type(' there');
    // The conversation is created by the message itself, so `stored` returns undefined until then.
    // Once it is there, the page is still waiting for the response.
    await becomes(() => stored(id)?.messages.length, 1);
    await refresh(page);
    // On a phone the open conversation covers the list, so the row has to be present but need not
    // be visible.
    await row(page, 'Tim Beck').getByText('Ada: Hi').waitFor({ state: 'attached' });
    await page.keyboard.press('Backspace');
    // "Hi there" loses its last letter and becomes "Hi there, Tim". The text has thus been edited
    // between the arrival of "Hi" and the failure, and only "Hi" may be removed from it.
    await page.keyboard.type('e, Tim');
    release();
    await page.locator('.growl', { hasText: 'There is no connection' }).waitFor();
    await page.unrouteAll();
    // It has arrived, and leaves the field after a pause in typing.
    await becomes(() => messageField(page).inputValue(), 'there, Tim');
    await sendButton(page).click();
    await post(page, 'there, Tim').waitFor();
    expect(stored(id).messages.map(({ parts }) => parts[0].body)).toEqual(['Hi', 'there, Tim']);
  },
);

/** What other devices show. */
const countUnread = (id: string) => {
  const { readUntil, messages } = stored(id);
  return messages.filter(({ senderID, created }) => senderID !== ADA && created > (readUntil[ADA] ?? ''))
    .length;
};

test.each([phone, desktop])(
  'what a colleague has written just before an answer is shown, or stays new',
  async device => {
    const id = directID('Jonas Weber');
    const page = await openChat(app, device, { path: chatPath(id) });
    await post(page, 'The hat is the story.').waitFor();
    await becomes(() => countUnread(id), 0);
    // No refresh follows, so the page learns of this message because of the answer. The answer
    // alone must not make it count as read; it has to appear below the separator for unread
    // messages.
    receive(app, id, 'Jonas Weber', 'It is cancelled');
    await write(page, 'On my way');
    await page
      .locator('.unread-separator + .post', { hasText: 'It is cancelled' })
      .waitFor({ timeout: 2000 });
    await becomes(() => countUnread(id), 0);

    receive(app, id, 'Jonas Weber', 'Tomorrow, too');
    // The `$` limits this to loading the conversation itself, so the answer can still be posted.
    // The page therefore cannot know of "Tomorrow, too".
    const release = await holdBack(page, new RegExp(`/conversations/${id}$`));
    await write(page, 'Fine');
    await post(page, 'Fine').waitFor();
    if (device === phone) await page.getByRole('button', { name: 'Back' }).tap();
    else await row(page, 'Leyla Demir').click();
    await row(page, 'Jonas Weber').locator('.unread-count').waitFor();
    release();
    // Even when the held response comes in, the user is no longer there to see the message, so it
    // has to remain unread.
    expect(countUnread(id)).toBe(1);
    await row(page, 'Jonas Weber').click();
    await post(page, 'Tomorrow, too').waitFor();
    await becomes(() => countUnread(id), 0);
  },
);

test('on a phone, Back after an answer on a cut line shows what had arrived, and moves no row', async () => {
  const id = directID('Jonas Weber');
  const page = await openChat(app, phone);
  await row(page, 'Jonas Weber').tap();
  await post(page, 'The hat is the story.').waitFor();
  await waitForOverlays(page);
  await becomes(() => countUnread(id), 0);
  receive(app, id, 'Jonas Weber', 'It is cancelled');
  await page.route(new RegExp(`/conversations/${id}$`), route => route.abort());
  // Created before the message is written, since an event that has already passed would not be
  // caught.
  const failure = page.waitForEvent('requestfailed');
  await write(page, 'On my way');
  await failure;
  const list = /\/conversations\?/;
  const release = await holdBack(page, list);
  const request = page.waitForRequest(list);
  await page.getByRole('button', { name: 'Back' }).tap();
  await request;
  // Looked at while the list is still loading, because an indicator above the rows would push them
  // down under the finger of the user.
  expect(await page.locator('.inbox .ptr--state-loading').count()).toBe(0);
  release();
  await row(page, 'Jonas Weber').locator('.unread-count').waitFor();
});

test('on a phone, a message that is in sight is read, and one that is not stays new', async () => {
  const id = groupID('Hangar 2');
  const page = await openChat(app, phone, { path: chatPath(id) });
  await post(page, 'Gate A is clear.').waitFor();
  await becomes(() => countUnread(id), 0);
  receive(app, id, 'Piet van Dijk', 'First bolt');
  await post(page, 'First bolt').waitFor(POLL);
  await becomes(() => countUnread(id), 0);

  const scroll = (top: number) =>
    page.locator('.conversation > .page-content').evaluate((area, place) => area.scrollTo(0, place), top);
  // Away from the newest messages at the end. The next one is then part of the page but out of
  // sight, which still counts as visible for `waitFor`, so the unread count has to tell the
  // difference.
  await scroll(200);
  receive(app, id, 'Piet van Dijk', 'Second bolt');
  await post(page, 'Second bolt').waitFor(POLL);
  expect(countUnread(id)).toBe(1);
  // A value far beyond the height is clamped to the end of the area.
  await scroll(1e6);
  await becomes(() => countUnread(id), 0);

  await goTo(page, '/settings/account/overlay');
  await waitForOverlays(page);
  receive(app, id, 'Piet van Dijk', 'Third bolt');
  // The overlay lies above the conversation, so the post is merely attached. It must stay unread
  // until the overlay is closed.
  await post(page, 'Third bolt').waitFor({ ...POLL, state: 'attached' });
  expect(countUnread(id)).toBe(1);
  // The pages below have such a button as well; the one of the overlay comes last.
  await page.getByRole('button', { name: 'Back' }).last().tap();
  await becomes(() => countUnread(id), 0);

  // Whoever leaves while a message arrives has not seen it.
  await waitForOverlays(page);
  receive(app, id, 'Piet van Dijk', 'Last bolt');
  await page.getByRole('button', { name: 'Back' }).tap();
  await waitForOverlays(page);
  expect(countUnread(id)).toBe(1);
});

test('on a desktop, pressing an unread count shows the message to somebody who reads older ones', async () => {
  const id = groupID('Hangar 2');
  const page = await openChat(app, desktop, { path: chatPath(id) });
  await post(page, 'Gate A is clear.').waitFor();
  await becomes(() => countUnread(id), 0);
  // The names double as the texts of the messages, so each round looks for a post of its own.
  const presses = {
    'In the list': () => row(page, 'Hangar 2').click(),
    'In the menu': () => page.getByRole('link', { name: 'Chat' }).click(),
  };
  for (const [text, press] of Object.entries(presses)) {
    // Both rounds start among older messages, since the press before has led to the newest one. At
    // the end of the conversation, the message would be read without any press.
    await page.locator('.conversation > .page-content').evaluate(area => area.scrollTo(0, 200));
    receive(app, id, 'Piet van Dijk', text);
    await refresh(page);
    await row(page, 'Hangar 2').locator('.unread-count').waitFor();
    expect(countUnread(id)).toBe(1);
    await press();
    await becomes(() => countUnread(id), 0);
    await row(page, 'Hangar 2').locator('.unread-count').waitFor({ state: 'detached' });
    // The separator has to move along: in the second round it stands above the new message, no
    // longer above that of the first.
    expect(await page.locator('.unread-separator + .post', { hasText: text }).count()).toBe(1);
  }
});

test('messages are shown even if they cannot be marked as read', async () => {
  // Without `times`, every attempt to mark something as read fails. The short limit below makes
  // sure that the messages do not wait for these attempts.
  app.demo.control({ failures: [{ path: '/receipts', status: 503 }] });
  const page = await openChat(app, desktop, { path: chatPath(directID('Jonas Weber')) });
  await post(page, 'The hat is the story.').waitFor({ timeout: 4000 });
});

test('if further conversations cannot be loaded, the list stays, with a button to try again', async () => {
  const { conversations } = app.demo.backend.state;
  const group = present(conversations.get(groupID('Hangar 2')));
  for (let index = 0; index < 20; index++) {
    const id = newId();
    // A deep copy, so the conversations share no lists of messages or members, and the new ID
    // replaces the copied one.
    conversations.set(id, { ...structuredClone(group), id });
  }
  const page = await openChat(app, {
    ...phone,
    async before(context) {
      // Fails once, and only for the second page of ten. The first ten rows have to remain, and
      // the button gets the next ten.
      await context.route(/conversations.*offset=10/, route => route.abort(), { times: 1 });
    },
  });
  const rows = page.locator('.inbox .item');
  const retry = page.locator('.inbox').getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  expect(await rows.count()).toBe(10);
  await retry.click();
  await becomes(() => rows.count(), 20);

  // It also stays where it is when the user returns to the app, without what was deleted meanwhile on a later page.
  const inbox = page.locator('.inbox');
  const lastID = present(await rows.last().getAttribute('data-conversation-id'));
  // The row is on the second page, so a refresh that looked at the first page alone would keep it.
  conversations.delete(lastID);
  await inbox.evaluate(list => list.scrollTo(0, 300));
  await refresh(page);
  await page.locator(`.item[data-conversation-id="${lastID}"]`).waitFor({ state: 'detached' });
  await page.locator('.inbox .ptr--state-loading').waitFor({ state: 'detached' });
  await becomes(() => inbox.evaluate(list => list.scrollTop), 300);
});

test('a new message to a former partner opens the conversation that is not in the list', async () => {
  // Set before the app opens, so its list never contains the conversation and choosing the contact
  // has to find it.
  stored(directID('Jonas Weber')).archivedBy = [ADA];
  const page = await openChat(app, desktop);
  await row(page, 'Leyla Demir').waitFor();
  await page.getByRole('button', { name: 'Create a new conversation' }).click();
  await page.locator('.contacts').getByRole('searchbox').fill('jonas w');
  await page.getByRole('option', { name: 'Jonas Weber' }).click();
  await post(page, 'The hat is the story.').waitFor();
});

test('a draft is kept when the partner writes first, also if this restores the conversation from the archive', async () => {
  const id = directID('Jonas Weber');
  stored(id).archivedBy = [ADA];
  const page = await openChat(app, desktop);
  await page.getByRole('button', { name: 'Create a new conversation' }).click();
  await page.locator('.contacts').getByRole('searchbox').fill('tim b');
  await page.getByRole('option', { name: 'Tim Beck' }).click();
  await messageField(page).fill('Dear Tim');
  // Tim writes from a session of his own, so the conversation comes into being while Ada has a
  // draft but no conversation to attach it to.
  const tim = await openChat(app, phone, { user: 'tim.beck', path: chatPath(directID('Tim Beck')) });
  await write(tim, 'Hello Ada');
  await post(tim, 'Hello Ada').waitFor();
  await refresh(page);
  await post(page, 'Hello Ada').waitFor();
  // Typed without clicking into the field, which shows that the draft, the focus and the caret
  // have survived the switch to the new conversation.
  await page.keyboard.type(', welcome');
  expect(await messageField(page).inputValue()).toBe('Dear Tim, welcome');

  // The conversation is archived and has no row to click, so it is opened by its path.
  await page.evaluate(path => NavigationMgr.goTo(path), chatPath(id));
  await post(page, 'The hat is the story.').waitFor();
  await messageField(page).fill('Dear Jonas');
  stored(id).archivedBy = [];
  receive(app, id, 'Jonas Weber', 'One more thing');
  await refresh(page);
  await post(page, 'One more thing').waitFor();
  await row(page, 'Tim Beck').waitFor();
  expect(await messageField(page).inputValue()).toBe('Dear Jonas');

  await row(page, 'Leyla Demir').click();
  // The draft belongs to one conversation: it is gone from the field at Leyla's and returns at
  // Jonas's.
  await becomes(() => messageField(page).inputValue(), '');
  await row(page, 'Jonas Weber').click();
  await becomes(() => messageField(page).inputValue(), 'Dear Jonas');
});

test('slow group settings press no button for somebody who goes on writing', async () => {
  const group = groupID('Planning next week');
  const page = await openChat(app, desktop, { path: chatPath(group) });
  await page.locator('.conversation .post').first().waitFor();
  const release = await holdBack(page, new RegExp(`/conversations/${group}`));
  await page.locator('.conversation').getByRole('button', { name: 'Settings' }).click();
  await page.locator('.opening-settings').waitFor();
  // The user goes back to the field before the settings have loaded. When they open, they must not
  // take the focus, or a space or Enter in the text would press a button.
  await messageField(page).click();
  await page.keyboard.type('On');
  release();
  await page.locator('.group-settings').waitFor();
  const isOnButton = () => page.evaluate(() => !!document.activeElement?.matches('button, [role=button]'));
  expect(await isOnButton()).toBe(false);
  expect(await page.locator('.opening-settings').count()).toBe(0);

  // They are loaded again after a change, but stay closed if they are left meanwhile.
  app.demo.control({ delays: { [`/conversations/${group}`]: 700 } });
  await page.getByRole('button', { name: 'Mute conversation' }).click();
  await page.locator('.opening-settings').waitFor();
  await page.locator('.group-settings .back').click();
  // Checking earlier would miss settings that open again when the late response arrives.
  await page.locator('.opening-settings').waitFor({ state: 'detached' });
  app.demo.control({ delays: {} });
  expect(await page.locator('.group-settings').count()).toBe(0);
  // Continues the "On" from above without another click, so "Onward" shows that the field was
  // neither cleared nor left for good.
  await page.keyboard.type('ward');
  expect(await messageField(page).inputValue()).toBe('Onward');
});

test('a user who is removed from the open group sees a message, and its row disappears', async () => {
  const id = groupID('Hangar 2');
  const [wide, narrow, alone] = await Promise.all([
    openChat(app, desktop, { path: chatPath(id) }),
    openChat(app, phone, { path: chatPath(id) }),
    openChat(app, phone, { path: `/content/chat/conversation/${id}` }),
  ]);
  for (const page of [wide, narrow, alone]) await post(page, 'Gate A is clear.').waitFor();
  // Nobody refreshes the pages after this, so they have to find out by themselves.
  stored(id).memberIDs = stored(id).memberIDs.filter(member => member !== ADA);
  for (const page of [wide, narrow]) {
    await page.locator('.growl', { hasText: 'no longer available' }).waitFor(POLL);
    await row(page, 'Jonas Weber').waitFor();
    expect(await row(page, 'Hangar 2').count()).toBe(0);
  }
  await alone.locator('.blank-slate', { hasText: 'no longer available' }).waitFor(POLL);
  expect(await messageField(alone).isDisabled()).toBe(true);
  // The button is the way out for somebody who has no list beside or below the conversation.
  await alone.locator('.blank-slate button').tap();
  await alone.locator('.conversation').waitFor({ state: 'detached' });
});

test('a link in a message leads to its page in the app', async () => {
  const id = directID('Jonas Weber');
  // The address is absolute, as if copied from the browser, and has the origin of the app, by
  // which it can be told from links that lead elsewhere.
  receive(app, id, 'Jonas Weber', `See ${new URL('/settings/account', app.demo.url).href}`);
  const [wide, narrow] = await Promise.all([
    openChat(app, desktop, { path: chatPath(id) }),
    openChat(app, phone, { path: chatPath(id) }),
  ]);
  await wide.locator('.conversation .post a', { hasText: '/settings/account' }).click();
  await wide.waitForURL('**/settings/account');
  await narrow.locator('.conversation .post a', { hasText: '/settings/account' }).tap();
  // The page is added on top of the conversation. A full load would have lost the two entries
  // below it, and with them the way back.
  await expect
    .poll(() => narrow.evaluate(() => NavigationMgr.history.map(({ id: page }) => page)))
    .toEqual(['chat', 'conversation', 'settings-account']);
});
