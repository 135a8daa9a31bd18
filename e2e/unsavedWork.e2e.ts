/** Unsaved changes in the editor must not be lost: they are kept, or the user has to confirm. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { accounts } from '../demo/accounts.json';
import { installationId, menuId } from '../demo/data/installations';
import { postId } from '../demo/data/posts';
import { stamp } from '../demo/state';
import { nativeBridgeScript } from './fakes/nativeBridge';
import { desktop, phone, type TestApp } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import {
  addLanguage,
  closeButton,
  editorOf,
  openNewPost,
  openPageInEditor,
  openPostInEditor,
  pickHeaderImage,
  richText,
  save,
  saveButton,
  startAs,
  textInput,
  uploadHeaderImage,
  waitForForm,
} from './support/editor';
import { createGate, holdBack } from './support/holdBack';
import { openFromMenu, toolbarButton } from './support/widgets';

/**
 * Each test brings the editor into a state with unsaved input, then disturbs it: by closing, a
 * failed request, an ended session, a reload, or a second writer. It checks either that a question
 * appears or that the text is still there, and often compares the records in the demo backend
 * afterwards. The helpers work on the shared variable page, so a test has to set it, directly or
 * with startArticle, before it calls them. killApp replaces it with a new page of the same
 * context, which keeps the browser's storage, so that a stored draft can be offered again.
 */
const app = appForFile({ isolate: true });
/**
 * Helpers such as offer and question build their locators from this variable at each call. A
 * locator that was made before killApp still belongs to the closed page.
 */
let page: Page;

/**
 * Looks up the state at each call, so nothing touches the demo before a test runs.
 */
const state = () => app.demo.backend.state;
/**
 * Presses a button of the question above the editor, and waits until no dialog but the editor's
 * own is left. Otherwise the next step could still meet the question while it closes.
 */
const answer = async (name: string) => {
  const question = page.locator('.dialog.open:not(.editor-dialog)');
  await question.getByRole('button', { name, exact: true }).click();
  await page.locator('.dialog:not(.editor-dialog)').waitFor({ state: 'detached' });
};

/**
 * Leaves the caret behind the last word of the text, so that a test can simply go on typing. The
 * text has no final full stop, because expectArticle compares it exactly.
 */
async function startArticle(options: Parameters<TestApp['open']>[1] = desktop) {
  page = await startAs(app, options);
  await openNewPost(page);
  await textInput(page, 'title').fill('A title');
  await richText(page).click();
  await page.keyboard.type('Half a sentence');
}

async function expectArticle() {
  expect(await textInput(page, 'title').inputValue()).toBe('A title');
  expect(await richText(page).textContent()).toBe('Half a sentence');
}

/**
 * The script has to be added to the context before the page loads, so that the app finds the
 * bridge when it starts.
 */
const inShell: Parameters<TestApp['open']>[1] = {
  ...phone,
  before: context => context.addInitScript(nativeBridgeScript()).then(() => {}),
};

test('on a desktop Escape, Back, Cancel and a reload ask first; Enter and a click beside do nothing', async () => {
  await startArticle();
  await page.mouse.click(20, 500);
  await textInput(page, 'title').press('Enter');
  // The one dialog is the editor itself; a second one would be a question that nobody asked for.
  expect(await page.locator('.dialog').count()).toBe(1);

  const ways = [() => page.keyboard.press('Escape'), () => page.goBack(), () => closeButton(page).click()];
  // Back comes twice, the second time after Cancel. This shows that "Keep editing" also restores
  // the step in the history: without it, a later Back would leave the editor without a question.
  for (const leave of [...ways, ways[1]]) {
    await leave();
    await answer('Keep editing');
    await expectArticle();
  }
  // This is the browser's own prompt, not a dialog of the app, so it arrives as an event of the
  // page. To dismiss it means to stay.
  const prompt = page.waitForEvent('dialog');
  await page.evaluate(() => {
    // Shortly after the sign-in, which reloads the page, the app would keep the article without asking.
    we.storageMgr.setItem('time_of_last_reload', null);
    // The timeout lets evaluate return first; the reload would otherwise interrupt the call that
    // started it.
    setTimeout(() => location.reload());
  });
  await (await prompt).dismiss();
  await expectArticle();

  await closeButton(page).click();
  await answer('Discard');
  await editorOf(page).waitFor({ state: 'detached' });
  // While the editor is open, its address contains "dialog". A discarded article must not leave
  // that address behind.
  await page.waitForURL(url => !url.pathname.includes('dialog'));
});

test('on a phone closing asks first, and the next post starts empty', async () => {
  await startArticle(phone);
  await closeButton(page).click();
  await answer('Keep editing');
  await expectArticle();
  await closeButton(page).click();
  await answer('Discard');
  await editorOf(page).waitFor({ state: 'detached' });

  await openNewPost(page);
  expect(await textInput(page, 'title').inputValue()).toBe('');
  await closeButton(page).click();
  // Nothing was typed, so the editor has to close without a question. If one appeared, this wait
  // would run into its timeout.
  await editorOf(page).waitFor({ state: 'detached' });
});

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('on a %s a failed save can be repeated, and repeated presses make one post', async (_device, options) => {
  await startArticle(options);
  await editorOf(page).getByRole('button', { name: 'Advanced settings' }).click();
  // Tests that leave this switch alone have to press "Continue" after the save button. Here the
  // first press is meant to send the article directly.
  await page.getByRole('switch', { name: /push notification/ }).click();
  const count = state().posts.size;
  // The click removes the message, and the wait makes sure that the next round sees its own error
  // and not the former one.
  const failToSave = async () => {
    await saveButton(page).click();
    await page.locator('.growl.error').click();
    await page.locator('.growl').waitFor({ state: 'detached' });
    await expectArticle();
  };
  // Each failure applies to one request. Together with the offline case below, the save fails
  // three times in different ways, and the article must survive each of them.
  for (const response of [{ status: 500 }, { proxy: 'html' as const }]) {
    app.demo.control({ failures: [{ path: '/articles', method: 'POST', times: 1, ...response }] });
    await failToSave();
  }
  await page.context().setOffline(true);
  await failToSave();
  await page.context().setOffline(false);

  // The request is held back until release is called, which gives the test time to press again, to
  // type and to close while the save is running.
  const release = await holdBack(page, '**/articles');
  // Calls the editor's method directly, so that the press counts whatever state the button is in.
  // Because of void, evaluate does not wait for the save to end.
  const pressAgain = () => page.evaluate('void trovane.ui.editor._save()');
  await saveButton(page).click();
  await pressAgain();
  // Typing must have no effect while the post is being saved, because the text would be lost.
  await textInput(page, 'title').pressSequentially('!');
  await expectArticle();
  // The question whether to discard the changes must disappear when the post has been saved.
  await closeButton(page).click();
  await page.locator('.dialog.open:not(.editor-dialog)').waitFor();
  release();
  await page.locator('.growl.success').waitFor();
  // The message of success is visible, but the editor may still be closing. A press in this moment
  // must not send the article again.
  await pressAgain();
  await editorOf(page).waitFor({ state: 'detached' });
  await page.locator('.dialog').waitFor({ state: 'detached' });
  // Three failed saves and three presses during and after the last one add up to a single new
  // post.
  expect(state().posts.size).toBe(count + 1);
});

test('a failed upload leaves the text', async () => {
  await startArticle();
  // Without a number of times, the failure is not used up by the first request, so a repeated
  // upload would fail as well.
  app.demo.control({ failures: [{ path: '/api/', method: 'POST', status: 500 }] });
  await pickHeaderImage(page);
  await page.locator('.growl.error').waitFor();
  await waitForForm(page);
  await expectArticle();
});

const offer = () => page.getByRole('alertdialog', { name: 'You are no longer signed in' });
/** As a background request finds it. */
const endSession = async () => {
  // The backend only ends the session; the app learns of it with its next request, which the
  // following line sends. The offer appears in answer to that.
  app.demo.control({ endSessions: true });
  await page.evaluate(() => void we.api.discover());
  await offer().waitFor();
};
const acceptOffer = () => offer().getByRole('button', { name: 'Sign in' }).click();

/**
 * Signs in on whichever page shows the form: the app itself, its popup or a separate tab. The
 * default is the account that writes the articles in these tests; another one plays somebody else.
 */
async function enter(tab: Page, { userName, password } = accounts[1]) {
  await tab.fill('[name=identifier]', userName);
  await tab.fill('[name=secret]', password);
  await tab.keyboard.press('Enter');
}

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('on a %s an article can be saved after a new sign-in in any window', async (_device, options) => {
  await startArticle(options);
  await endSession();
  // The first sign-in happens in a tab that the app did not open. It shares the session with the
  // page, whose offer has to disappear without any action there.
  const tab = await page.context().newPage();
  await tab.goto(app.demo.url);
  await enter(tab);
  await offer().waitFor({ state: 'detached' });
  await tab.close();

  await endSession();
  // The second sign-in uses the offer itself. Its popup has to close on its own, and the article
  // must still be in the page that opened it.
  const opening = page.waitForEvent('popup');
  await acceptOffer();
  const popup = await opening;
  await enter(popup);
  await popup.waitForEvent('close');
  await expectArticle();
  const count = state().posts.size;
  await save(page);
  expect(state().posts.size).toBe(count + 1);
});

test("somebody else's single sign-on does not take over the article", async () => {
  await startArticle();
  await endSession();
  const opening = page.waitForEvent('popup');
  await acceptOffer();
  const popup = await opening;
  await popup.getByText('Sign in with K-VOR account').click();
  // The page has to have asked who is signed in before the save starts. The wait is set up before
  // the click that causes the request.
  const check = page.waitForResponse(/auth\/discover/);
  await popup.getByText('Ada Brandt').click();
  await (await check).finished();
  await saveButton(page).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  // There is a valid session now, but it belongs to another user. The save must lead back to the
  // offer and not publish under the wrong name.
  await offer().waitFor();
  await expectArticle();
});

const question = () => page.getByRole('alertdialog', { name: 'Continue with your unsaved changes?' });

/** Opens the editor of a new post without waiting for its form. */
async function pressNewPost(channel = 'company') {
  const archive = installationId(channel);
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/archive/${id}/posts/0`), archive);
  await page.locator(`.page.archive-${archive}`).waitFor();
  // The page can already be in the document while it is still moving in, so the navigation itself
  // is asked before the button is pressed.
  await page.waitForFunction(() => !NavigationMgr.isTransitioning);
  await page.locator('.header-button-admin-link:visible, .header-button-create-post:visible').last().click();
}

/** As a phone does with an app in the background. */
async function killApp() {
  const context = page.context();
  await page.evaluate(() => {
    // The page reports that it is hidden, which is the last chance for the app to store a draft.
    // Closing it afterwards runs no handlers for leaving the page, so nothing can be asked or
    // saved later.
    Object.defineProperty(document, 'hidden', { value: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await page.close();
  // The new page shares the storage of the context. The wait below ends when the app has started
  // with its user signed in.
  page = await context.newPage();
  await page.goto(app.demo.url);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
}

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('on a %s a new article can be continued after the app was killed', async (_device, options) => {
  await startArticle(options);
  await editorOf(page).getByRole('button', { name: 'Advanced settings' }).click();
  await page.getByRole('switch', { name: /push notification/ }).click();
  await addLanguage(page);
  await textInput(page, 'title').fill('Ein Titel');
  await killApp();

  // The draft belongs to another channel, so the form of this one has to open at once, without the
  // question.
  await openNewPost(page, 'nord');
  await closeButton(page).click();
  await editorOf(page).waitFor({ state: 'detached' });
  // Only the button discards something.
  await pressNewPost();
  await question().waitFor();
  // Each of these keys may close the question, and the editor with it, but the draft has to stay:
  // it is offered again right after this.
  for (const key of ['Enter', 'Space', 'Escape']) await page.keyboard.press(key);
  await editorOf(page).waitFor({ state: 'detached' });
  await pressNewPost();
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  await save(page);
  // The posts are kept in the order in which they were added, so the last one is the article just
  // published.
  const { contents, notificationChannels } = [...state().posts.values()].at(-1)!;
  expect(contents).toMatchObject({
    en_US: { title: 'A title', content: '<p>Half a sentence</p>' },
    de_DE: { title: 'Ein Titel' },
  });
  // The switch was changed before the app was killed. An empty list shows that the draft holds
  // settings as well as texts.
  expect(notificationChannels ?? []).toEqual([]);
  // The draft is used up by the save, so a new post opens its form without the question.
  await openNewPost(page);
  await closeButton(page).click();
});

test('two tabs keep their own versions of an article, and the same text is offered only once', async () => {
  await startArticle();
  const first = page;
  // Makes a tab store its draft as if it went to the background, and then shows it again. The
  // property must be configurable, because deleting it brings back the browser's own value;
  // killApp can do without this, as its page is closed.
  const hide = (tab: Page) =>
    tab.evaluate(() => {
      Object.defineProperty(document, 'hidden', { value: true, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
      Reflect.deleteProperty(document, 'hidden');
    });
  await hide(first);
  page = await first.context().newPage();
  await page.goto(app.demo.url);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  await pressNewPost();
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  await textInput(page, 'title').fill('A newer title');
  // Counts the entries that all tabs of the context have stored together, whichever page is asked.
  const countDrafts = () =>
    page.evaluate(() => Object.keys(we.storageMgr.getItem('editor-drafts') ?? {}).length);
  // What one tab saves or stores reaches the other one with a delay.
  const becomesAfterHiding = (count: number) =>
    becomes(async () => {
      await hide(page);
      await hide(first);
      return countDrafts();
    }, count);
  // There are two versions now: "A title" in the first tab and "A newer title" in the second.
  await becomesAfterHiding(2);

  await save(page);
  // The save removes the draft of the second tab only; the first one still has its older version.
  await becomesAfterHiding(1);
  // As a picture or a language would: neither is typed.
  const changeTitle = (title: string) =>
    textInput(first, 'title').evaluate((input: HTMLInputElement, value) => {
      input.value = value;
    }, title);
  await changeTitle('A newer title');
  // The first tab now has the same text as the published article, so there is nothing left to
  // keep. With the third title it becomes a draft again.
  await becomesAfterHiding(0);
  await changeTitle('A third title');
  await becomesAfterHiding(1);

  await pressNewPost();
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  // The second tab has taken over the third title, and both tabs store it. These are two entries
  // with the same text.
  await becomesAfterHiding(2);
  await first.close();
  await killApp();
  await pressNewPost();
  await question().getByRole('button', { name: 'Discard' }).click();
  await waitForForm(page);
  // One "Discard" has to remove both entries. Otherwise the same text would be offered again with
  // the next new post.
  expect(await countDrafts()).toBe(0);
});

test('a draft leaves room in the storage for a sign-in; otherwise the former one stays', async () => {
  await startArticle();
  // Returns whether the draft could be stored, without the detour of hiding the page.
  const keep = () => page.evaluate('trovane.ui.editor.keepChanges()');
  expect(await keep()).toBe(true);
  await page.evaluate(() => {
    // Joins keys and values to one text to measure them; the comma within each pair adds one
    // character.
    const used = Object.entries(localStorage).join('').length;
    // Fills the storage up to about 101,000 characters below 5 × 1024 × 1024. The title of 14 ×
    // 100 = 1,400 characters would still fit, but would leave less than 100,000, and the draft is
    // refused.
    localStorage.setItem('others', 'x'.repeat(5 * 1024 * 1024 - used - 101_000));
  });
  await textInput(page, 'title').fill('A longer title'.repeat(100));
  expect(await keep()).toBe(false);
  await killApp();
  await pressNewPost();
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  // Hiding the app tried to store the long title once more. What comes back is the former draft
  // with the short one.
  await expectArticle();
});

test('an article whose response was lost is published once, also if the app was killed meanwhile', async () => {
  await startArticle();
  const count = state().posts.size;
  // The backend receives and publishes the article, but the page sees a failed request. It goes
  // offline before that, so that it cannot find out at once what has become of the article.
  await page.route('**/articles', async route => {
    await route.fetch();
    await page.context().setOffline(true);
    await route.abort();
  });
  await saveButton(page).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.locator('.growl.error').waitFor();
  await page.context().setOffline(false);
  await killApp();

  await pressNewPost();
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  await textInput(page, 'title').fill('Another title');
  await save(page);
  // The first attempt has already made the post. The save of the continued draft has to change
  // that post, not add another.
  expect(state().posts.size).toBe(count + 1);
  const { contents } = [...state().posts.values()].at(-1)!;
  expect(contents.en_US?.title).toBe('Another title');
});

test('continued changes are compared with the version that their writer had opened', async () => {
  app.demo.control({ flags: '+outdated_content_warning' });
  const post = state().posts.get(postId('nord', 2))!;
  const video = { url: 'https://video.example/1', type: 'video' };
  // Borrows a picture from another post, so that the draft also has to carry fields that were not
  // typed.
  const { image } = state().posts.get(postId('company', 0))!.contents.en_US;
  post.contents = {
    en_US: { title: 'First', content: '<p>Text</p>', image, video } as never,
    de_DE: { title: 'Erste', content: '<p>Satz</p>' },
  };
  page = await startAs(app);
  await openPostInEditor(page, post.id);
  await richText(page).click();
  await page.keyboard.press('Control+End');
  await page.keyboard.type(' and more');
  await killApp();
  // A colleague changes the German title while the app is closed. The new stamp makes this version
  // newer than the one the writer had opened.
  post.contents.de_DE = { title: 'Zweite', content: '<p>Satz</p>' };
  post.updated = stamp(state());

  await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${post.id}`);
  await page.locator('.header-button-admin-link:visible').click();
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  await saveButton(page).click();
  // The question appears only if the draft remembers its original version. Compared with the
  // record loaded on continuing, nothing would seem outdated, and this step would fail.
  await answer('Save my version');
  await editorOf(page).waitFor({ state: 'detached' });
  // The typed English text is saved, while the German title stays as the colleague left it.
  // Picture and video come through the draft unchanged.
  expect(post.contents).toEqual({
    en_US: { title: 'First', content: '<p>Text and more</p>', image, video },
    de_DE: { title: 'Zweite', content: '<p>Satz</p>' },
  });
});

const requirePassword = () =>
  app.demo.control({ users: { [accounts[1].userName]: { mustSetPassword: true } } });
const passwordStep = () => page.getByRole('heading', { name: 'Set password' });

test('a new password that falls due does not interrupt a sentence, whose rest does not set it', async () => {
  await startArticle();
  requirePassword();
  await page.evaluate(() => void we.authMgr.refreshMenu());
  // With 100 ms for each key, the 20 characters take about two seconds. The answer to the request
  // can arrive in the middle of this, and the step for the password has to wait for a pause.
  await page.keyboard.type(' that goes on and on', { delay: 100 });
  await passwordStep().waitFor();
  // The writer has not looked up yet. These keys must not end up in the new password, and the line
  // break must not send the form.
  await page.keyboard.type('and on\n');
  expect(await page.inputValue('[name=secret]')).toBe('');
  await page.fill('[name=secret]', accounts[1].password);
  await page.keyboard.press('Enter');
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  await pressNewPost();
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  // The part typed before the interruption is complete; the rest, typed when the editor was gone,
  // is missing.
  expect(await richText(page).textContent()).toBe('Half a sentence that goes on and on');
});

test('the app reloads for a new password without asking, and the article can be continued', async () => {
  await startArticle();
  // Otherwise, a request in the background may find it before the article is sent.
  await page.route('**/articles', route => {
    // From here on the backend insists on a new password, so the request with the article itself
    // is the first to meet the demand.
    requirePassword();
    return route.continue();
  });
  await saveButton(page).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await passwordStep().waitFor();
  await page.fill('[name=secret]', accounts[1].password);
  await page.keyboard.press('Enter');
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  await pressNewPost();
  await question().waitFor();
  // The article was refused, not lost on the way back, so the question must not suggest that it
  // may be published already.
  expect(await question().textContent()).not.toContain('published');
  await question().getByRole('button', { name: 'Continue' }).click();
  await waitForForm(page);
  await expectArticle();
});

test('a reload asks as long as a dialog above the unchanged article has unsaved input', async () => {
  page = await startAs(app);
  await openNewPost(page);
  // The three functions open different dialogs, and each returns the field to fill. The loop below
  // can treat them alike.
  const openVideo = async () => {
    await toolbarButton(page, 'Add or edit video').click();
    await page.locator('.choose-external').click();
    return page.locator('.video-dialog input.url');
  };
  const openSource = async () => {
    await toolbarButton(page, 'Source code').click();
    return page.locator('.code-view').getByRole('textbox');
  };
  const openSettings = async () => (await openFromMenu(page, 'Button')).getByRole('textbox').first();
  for (const open of [openVideo, openSource, openSettings]) {
    const field = await open();
    await field.fill('https://video.example/1');
    const prompt = page.waitForEvent('dialog');
    await page.evaluate(() => void setTimeout(we.reload));
    await (await prompt).dismiss();
    // The last Cancel button belongs to the topmost dialog. Escape has to ask there as well, and
    // discarding closes that dialog but leaves the editor open for the next round.
    await page.getByRole('button', { name: 'Cancel' }).last().press('Escape');
    await page.getByRole('button', { name: 'Discard' }).click();
    await field.waitFor({ state: 'detached' });
  }
  // The counterpart: the dialog is open but nothing was entered, so the reload has to go through
  // without a prompt.
  await openVideo();
  const reload = page.waitForEvent('load');
  await page.evaluate(() => void setTimeout(we.reload));
  await reload;
});

test('changed source code stays open when the page beneath changes, until its editor is closed', async () => {
  page = await startAs(app);
  await openNewPost(page);
  await toolbarButton(page, 'Source code').click();
  const source = page.locator('.code-view').getByRole('textbox');
  await source.fill('<p>New</p>');
  const changePage = (path: string) => page.evaluate(target => NavigationMgr.goTo(target), path);
  await changePage('/settings/notifications');
  // The navigation would remove the editor, so it has to ask first. Staying keeps the changed
  // source, which has not reached the article yet.
  await page.locator('.dialog.open').getByRole('button', { name: 'Keep editing' }).click();
  await becomes(() => page.locator('.dialog', { hasText: 'Keep editing' }).count(), 0);
  expect(await source.textContent()).toBe('<p>New</p>');
  await changePage('/settings');
  await page.locator('.dialog.open').getByRole('button', { name: 'Discard' }).click();
  // After "Discard" no dialog may be left, neither the source code nor the editor beneath it.
  await becomes(() => page.locator('.dialog').count(), 0);
});

test('whoever stays on the page instead of signing in is asked again at the next save', async () => {
  await startArticle();
  // Then the sign-in has to leave the page.
  await page.evaluate(() => {
    // No window can be opened, as with a blocked popup.
    window.open = () => null;
    we.authMgr.hasOnboardingConfig = () => false;
  });
  // Because of a changed setting, the browser asks before the reload.
  await editorOf(page).getByRole('button', { name: 'Advanced settings' }).click();
  await page.getByRole('switch', { name: /allows comments/ }).click();
  await endSession();
  const prompt = page.waitForEvent('dialog');
  await acceptOffer();
  // The writer stays, so the sign-in does not take place and the session is still over. The next
  // save has to find this out and make the offer again.
  await (await prompt).dismiss();
  await saveButton(page).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await offer().waitFor();
});

test('an article survives a required step of the new sign-in, also without a window of its own', async () => {
  await startArticle();
  await page.evaluate(() => {
    window.open = () => null;
  });
  // Backends may leave out the user.
  await page.route('**/api/sessions*', async route => {
    const response = await route.fetch();
    const json = await response.json();
    // A property that is undefined disappears from the JSON, so a refused request does not say
    // whose session it was. Successful answers pass unchanged.
    await route.fulfill({ response, json: response.ok() ? json : { ...json, user: undefined } });
  });
  // Both accounts have to enter a first name before their sign-in is complete.
  for (const { userName } of accounts.slice(0, 2))
    app.demo.control({ users: { [userName]: { missingInput: ['firstName'] } } });
  await endSession();
  await acceptOffer();
  // Somebody else gives up, which must not change whose article this is.
  await enter(page, accounts[0]);
  const saveName = page.getByRole('button', { name: 'Save first name' });
  await saveName.waitFor();
  await page.locator('.dialog.signin .dialog-close').click();
  await page.locator('.dialog.signin').waitFor({ state: 'detached' });
  // The sign-in was given up before its last step. The next request finds that there is still no
  // session, and the offer returns.
  await page.evaluate(() => void we.api.discover());
  await acceptOffer();
  await enter(page);
  await saveName.click();
  await page.locator('.dialog.signin').waitFor({ state: 'detached' });
  await expectArticle();
  await save(page);
});

test('closing during an upload asks first, and a stalled upload can be cancelled', async () => {
  page = await startAs(app);
  await openNewPost(page);
  // A handler that does nothing leaves the request without an answer, so the upload never ends by
  // itself.
  await page.route('**/api/media/images*', () => {});
  await pickHeaderImage(page);
  await editorOf(page).getByRole('progressbar').waitFor({ state: 'attached' });
  await closeButton(page).click();
  await answer('Keep editing');
  await editorOf(page).getByRole('button', { name: 'Cancel upload' }).click();
  // Lifts the block, so that the second upload can show that the cancelled one left the field
  // usable.
  await page.unrouteAll();
  await uploadHeaderImage(page);
});

test('in the native shell the back button asks first, and a new sign-in returns to the article', async () => {
  await startArticle(inShell);
  await page.evaluate(() => fakeShell.pressBack());
  await answer('Keep editing');
  await endSession();
  await acceptOffer();
  // In the shell the sign-in is a page of the app, not a popup, so it is filled in on the same
  // page. The class is awaited to let it finish appearing.
  await page.locator('.page.signin.after-show-overlay').waitFor();
  await enter(page);
  await page.locator('.page.signin').waitFor({ state: 'detached' });
  await expectArticle();
  await save(page);
});

test('a tapped push opens its page only when the writer agrees', async () => {
  await startArticle(inShell);
  const push = (notificationID: string) =>
    page.evaluate(id => {
      // Otherwise the app ignores the push message, as always after a reload.
      we.storageMgr.setItem('time_of_last_reload', null);
      fakeShell.resume();
      fakeShell.pushMessage({ notificationID: id, link: '/settings/notifications' });
    }, notificationID);
  const topmost = () => page.evaluate(() => NavigationMgr.getPage()?.id);
  await push('1');
  await answer('Keep editing');
  await expectArticle();
  expect(await topmost()).toBe('editor');
  // Leaves a question open on purpose, so that the second push meets it.
  await page.evaluate(() => fakeShell.pressBack());
  await page.locator('.dialog.open').waitFor();
  await push('2');
  // The new question must replace the old one.
  await page.waitForTimeout(600);
  expect(await page.locator('.dialog.open').count()).toBe(1);
  await answer('Discard');
  // The push is more than a reason to close: after the consent its own target has to be on top.
  await becomes(topmost, 'settings-notifications');
  expect(await editorOf(page).count()).toBe(0);
});

test('before the rich-text editor has started, neither saving nor switching the language drops a text', async () => {
  const post = state().posts.get(postId('company', 0))!;
  // Saving may change the record in place, so a copy is needed for the comparison.
  const stored = structuredClone(post.contents);
  // With only one language there would be nothing to switch, and the test would pass without
  // proving anything.
  expect(Object.keys(stored)).toHaveLength(2);
  page = await startAs(app);
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${post.id}`);
  // The gate holds back only the script that contains the rich-text editor, recognised by its
  // text. Other scripts pass, so the form itself can appear.
  const { released, release } = createGate();
  await page.route('**/*.js', async route => {
    const response = await route.fetch();
    if ((await response.text()).includes('tox-editor-container')) await released;
    await route.fulfill({ response });
  });
  await page.locator('.header-button-admin-link:visible').click();
  // Sends the event straight to the tab, without the checks for visibility and position that a
  // normal click makes while the form is still loading.
  await editorOf(page).locator('.tab[data-key="de_DE"] .label').dispatchEvent('click');
  expect(await saveButton(page).isDisabled()).toBe(true);
  // The button is disabled, so the method is called directly. It must not save texts that the
  // rich-text editor has not taken over yet.
  await page.evaluate('void trovane.ui.editor._save()');
  release();
  await waitForForm(page);
  await save(page);
  expect(post.contents).toEqual(stored);
});

test('posts and pages that are only looked through are stored unchanged', async () => {
  page = await startAs(app);
  // Opens each language once, because showing a text could already rewrite it, and then saves. The
  // copy is made first, so that the comparison does not depend on what the save does to the
  // record.
  const lookThrough = async (record: { contents?: object }) => {
    const stored = structuredClone(record.contents);
    for (const tab of await editorOf(page).locator('.tab > .label').all()) await tab.click();
    await save(page);
    expect(record.contents).toEqual(stored);
  };
  for (const [channel, kind] of [
    ['company', 'article'],
    ['moments', 'picture'],
    ['shift', 'update'],
  ]) {
    await openPostInEditor(page, postId(channel, 1), kind);
    await lookThrough(state().posts.get(postId(channel, 1))!);
  }
  await openPageInEditor(page, menuId('working-here'));
  await lookThrough(state().installations.get(installationId('working-here'))!);
});

test('a save starts from the newest record, and keeps what a colleague has written meanwhile', async () => {
  const post = state().posts.get(postId('nord', 3))!;
  const content = '<p>Text</p>';
  post.contents = { en_US: { title: 'First', content }, de_DE: { title: 'Erste' } };
  page = await startAs(app);
  await openPostInEditor(page, post.id);
  await closeButton(page).click();
  await editorOf(page).waitFor({ state: 'detached' });
  // The app has already loaded the post with its first title. Opening the editor again has to
  // fetch the record and not reuse the old one.
  post.contents.en_US = { title: 'Corrected', content };

  // The first request for the record fails once, so the editor has to offer "Reload" instead of
  // falling back on the title it knows.
  app.demo.control({ failures: [{ path: `/posts/${post.id}`, status: 503, times: 1 }] });
  await page.locator('.header-button-admin-link:visible').click();
  await editorOf(page).getByRole('button', { name: 'Reload' }).click();
  await waitForForm(page);
  expect(await textInput(page, 'title').inputValue()).toBe('Corrected');

  // While the editor is open, the colleague removes the German version and adds a teaser. The save
  // may change the title only: the teaser stays, and the German text does not come back.
  post.contents = { en_US: { title: 'Corrected', content, teaser: 'Theirs' } };
  await textInput(page, 'title').fill('Mine');
  await save(page);
  expect(post.contents).toEqual({ en_US: { title: 'Mine', content, teaser: 'Theirs' } });
});

test('a page that has left the menu stays open until its editor is closed', async () => {
  page = await startAs(app);
  const { menu } = state();
  const canteen = menuId('canteen-week');
  await openPageInEditor(page, canteen);
  await waitForForm(page);
  await richText(page).click();
  // The filtered list is a new array, so the full menu can be put back unchanged below.
  state().menu = menu.filter(({ id }) => id !== canteen);
  await page.evaluate(() => void we.authMgr.refreshMenu());
  // Typing for more than two seconds leaves time for the smaller menu to arrive. The editor has to
  // stay open and take all letters.
  await page.keyboard.type('A sentence that goes on', { delay: 100 });
  state().menu = menu;
  expect(await richText(page).textContent()).toContain('A sentence that goes on');
  await closeButton(page).click();
  await answer('Discard');
  // The missing page has its effect only now: the editor is closed, and the app explains why it
  // goes to the feed.
  await page.locator('.growl', { hasText: 'no longer available' }).waitFor();
  await page.locator('.page.feed').waitFor();
});

test("somebody else's newer version is announced, and can be taken over or overwritten", async () => {
  app.demo.control({ flags: '+outdated_content_warning' });
  const post = state().posts.get(postId('nord', 1))!;
  post.contents = { en_US: { title: 'First', content: '<p>Text</p>' } };
  // Changes texts, a setting and the time stamp together, as a complete save by somebody else
  // would.
  const saveElsewhere = (title: string) => {
    post.contents = { en_US: { title, content: '<p>Theirs</p>' }, de_DE: { title: 'Neu' } };
    post.commentingEnabled = !post.commentingEnabled;
    post.updated = stamp(state());
  };
  page = await startAs(app);
  await openPostInEditor(page, post.id);
  await editorOf(page).getByRole('button', { name: 'Advanced settings' }).click();
  const allowsComments = page.getByRole('switch', { name: /allows comments/ });
  const allowedComments = await allowsComments.isChecked();
  await textInput(page, 'title').fill('Mine');
  saveElsewhere('Second');

  await saveButton(page).click();
  await answer('Back');
  expect(await textInput(page, 'title').inputValue()).toBe('Mine');
  // It is not announced above another question.
  await closeButton(page).click();
  await page.getByRole('button', { name: 'Keep editing' }).waitFor();
  // This event stands for the return to the app, which starts the check for a newer version. The
  // second of waiting gives a wrong announcement the time to appear.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.waitForTimeout(1000);
  await answer('Keep editing');
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await answer('Discard and update');
  await richText(page).getByText('Theirs').waitFor();
  expect(await textInput(page, 'title').inputValue()).toBe('Second');
  // The setting was reversed elsewhere, so taking over the other version has to update the switch
  // and not just the texts.
  expect(await allowsComments.isChecked()).toBe(!allowedComments);

  await textInput(page, 'title').fill('Mine again');
  saveElsewhere('Third');
  // Saving waits for the check that began with the return to the app, and then asks only once.
  app.demo.control({ delays: { [`/posts/${post.id}`]: 1000 } });
  // The check takes a second, so it is still running when the save button is pressed. Two separate
  // questions would leave one open after the answer below.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await saveButton(page).click();
  app.demo.control({ delays: {} });
  await answer('Save my version');
  await editorOf(page).waitFor({ state: 'detached' });
  // The writer's title wins, but the German version that was added elsewhere is kept.
  expect(post.contents).toMatchObject({ en_US: { title: 'Mine again' }, de_DE: { title: 'Neu' } });
});
