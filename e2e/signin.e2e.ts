/** All sign-in views that a company can configure, and the steps that the backend may require. */
import type { Page, Route } from 'playwright-core';
import { expect, test } from 'vitest';
import accountFile from '../demo/accounts.json';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';

const app = appForFile({ isolate: true });

const [{ userName, password }] = accountFile.accounts;
const email = `${userName}@kvor.example`;
const newPassword = 'quiet-harbour-1';

/** Fills in the open form, and submits it with the Enter key. */
async function send(page: Page, values: Record<string, string>) {
  // The enabled field is the one of the open step, as earlier steps may leave theirs locked in the
  // page. Fill also focuses the field, so Enter is pressed in the last one of the given values.
  for (const [name, value] of Object.entries(values)) await page.fill(`[name="${name}"]:enabled`, value);
  await page.keyboard.press('Enter');
}

const seesTitle = (page: Page, title: string) => page.locator('.view-headline', { hasText: title }).waitFor();

/**
 * Gives undefined both when no session info is stored and when it holds no ID, so tests can
 * compare with a single value.
 */
const getStoredSessionID = (page: Page) =>
  page.evaluate(() => we.storageMgr.getItem<{ sessionID?: string } | null>('sessionInfo')?.sessionID);

/** Waits until the app is open, and returns the name of the signed-in user. */
async function getUserName(page: Page) {
  // The class alone is not enough: the sign-in can itself be a page of the running app, for
  // instance while a step is still required. Only another page counts as open.
  await page.waitForFunction(() => {
    const isStarted = 'NavigationMgr' in globalThis && document.documentElement.matches('.loggedin');
    return isStarted && !!NavigationMgr.page && NavigationMgr.page.id !== 'signin';
  });
  return page.evaluate(() => we.authMgr.getUserName());
}

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('a wrong password shows an error, the right one opens the app on a %s', async (_name, device) => {
  const page = await app.open('/', device);
  // The legal links belong to the finished view, so the accessibility check does not examine a
  // half-built one.
  await page.locator('.legal-link').first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  await send(page, { identifier: userName, secret: 'wrong' });
  await page.locator('.growl', { hasText: 'do not match' }).waitFor();
  // Sends only the password, so this also shows that the user name has stayed in the form after
  // the error.
  await send(page, { secret: password });
  expect(await getUserName(page)).toBe(userName);

  // The app must remember the user name, but not the password.
  await page.evaluate(() => void we.api.logout('test'));
  await page.waitForFunction(() => document.documentElement.matches('.loggedout'));
  expect(await page.inputValue('[name=identifier]')).toBe(userName);
  // Searches the whole storage as text, whatever key the password might be stored under.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(password);
});

test.each([
  ['after a failure', { status: 503 }],
  ['late', { delay: 6500 }],
])("if the company's sign-in is found %s, it takes the place of the app's own", async (_when, failure) => {
  // The failure applies to one request only, either as status 503 or as an answer delayed by 6.5
  // seconds. The next discovery succeeds and can replace the app's own page.
  app.demo.control({ failures: [{ path: '/auth/discover', times: 1, ...failure }] });
  const page = await app.open('/', phone);
  // Looking around is no reason to keep the page.
  await page.getByText('Login', { exact: true }).tap();
  // Simulates a returning connection, on which the app can ask again without waiting for a real
  // network change.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await page.locator('.page.signin').waitFor();
  // The found sign-in has to replace the page and not lie above it, which would leave two.
  expect(await page.locator('.page').count()).toBe(1);
  await send(page, { identifier: userName, secret: password });
  expect(await getUserName(page)).toBe(userName);
});

test('on a desktop the terms open above the form, which keeps what was typed', async () => {
  const page = await app.open('/');
  await page.fill('[name=identifier]', userName);
  await page.getByRole('link', { name: 'Terms of use' }).click();
  const terms = page.locator('.legal-document', { hasText: 'Be kind' });
  await terms.getByRole('button').last().click();
  await terms.waitFor({ state: 'detached' });
  // The form must have stayed in place beneath the terms, as a newly built one would have lost the
  // name.
  expect(await page.inputValue('[name=identifier]')).toBe(userName);
});

test('a forgotten password is replaced with the help of a mailed code', async () => {
  const page = await app.open('/', phone);
  await page.getByText('Forgot password?').tap();
  await send(page, { identifier: email });
  await page.locator('.growl', { hasText: 'on its way' }).waitFor();
  // The address is locked once the code is on its way. This is why send only looks for enabled
  // fields.
  expect(await page.isDisabled('[name=identifier]')).toBe(true);
  // The phone may drop the app while the person reads the mail.
  await page.reload();
  // Only the code is sent after the reload, so the app must have kept the address and the step by
  // itself. A wrong code comes first to show that the step survives an error.
  await send(page, { recoveryCode: 'wrong' });
  await page.locator('.growl', { hasText: 'not valid' }).waitFor();
  await send(page, { recoveryCode: accountFile.mailedCode });
  await seesTitle(page, 'Set password');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await send(page, { secret: newPassword });
  expect(await getUserName(page)).toBe(userName);
});

test('new colleagues register with an access code, complete their profile and choose groups', async () => {
  app.demo.control({ signupGroups: true });
  const page = await app.open('/');
  await page.getByText('Register with access code').click();
  await send(page, { slug: 'k-vor', secret: 'wrong' });
  // The error must not clear the company either, because the next try sends just the code.
  await page.locator('.growl', { hasText: 'code entered is not valid' }).waitFor();
  await send(page, { secret: accountFile.accessCodes[0] });
  await seesTitle(page, 'Complete profile');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await send(page, { secret: newPassword });
  await page.getByText('Complete group setup').click();
  // Serves only as a wait for the open app here; the returned name is not compared.
  await getUserName(page);
});

test('a mistyped company address can be corrected where nothing else is offered', async () => {
  app.demo.control({ onboarding: ['bonding'] });
  const showEmbedded = async (route: Route) => {
    const response = await route.fetch();
    // Replaces the first match in the raw text, so it depends on the exact spelling of the JSON.
    // Without a match the answer passes unchanged, and the view would not be embedded.
    const text = (await response.text()).replace('"display":"page"', '"display":"embedded"');
    await route.fulfill({ response, body: text });
  };
  const page = await app.open('/', {
    // The app asks for its sign-in views while it starts, so the route has to be in place before
    // the page opens.
    before: async context => void (await context.route('**/auth/discover*', showEmbedded)),
  });
  await send(page, { 'emails/primary': `a${email}` });
  await page.getByText('Use another address').click();
  // The mistyped address returns in an editable field, so that people only correct it and do not
  // type it again.
  expect(await page.inputValue('[name="emails/primary"]:enabled')).toBe(`a${email}`);
});

test('colleagues register with their company address', async () => {
  const page = await app.open('/');
  await page.getByText('Register with company email address').click();
  await send(page, { 'emails/primary': 'somebody' });
  await page.locator('.growl', { hasText: 'check your input' }).waitFor();
  await send(page, { 'emails/primary': email });
  // The code and the new password use a field of the same name. Waiting for the title in between
  // keeps the password from being typed into the form for the code.
  await send(page, { secret: accountFile.mailedCode });
  await seesTitle(page, 'Set new password');
  await send(page, { secret: newPassword });
  expect(await getUserName(page)).toBe(userName);
});

test('single sign-on leads through the pages of the provider', async () => {
  const page = await app.open('/', phone);
  await page.getByText('Sign in with K-VOR account').tap();
  await page.getByText('Ada Brandt').waitFor();
  // The browser restores the page as it was left, with a busy button.
  await page.goBack({ waitUntil: 'commit' });
  await page.getByText('Sign in with K-VOR account').tap();
  await page.getByText('Cancel').tap();
  await page.locator('.growl', { hasText: 'needs access to your account' }).waitFor();
  await page.getByText('Sign in with K-VOR account').tap();
  await page.getByText('Ada Brandt').tap();
  expect(await getUserName(page)).toBe(userName);
});

test('single sign-on can run in a window of its own', async () => {
  const page = await app.open('/?openSSOFlowInPopup=true');
  // The wait begins before the click, because the event may occur before the click has returned.
  const opening = page.waitForEvent('popup');
  await page.getByText('Sign in with K-VOR account').click();
  const popup = await opening;
  await popup.getByText('Ada Brandt').click();
  expect(await getUserName(page)).toBe(userName);
  expect(popup.isClosed()).toBe(true);
  // The next sign-on needs a window, too.
  expect(await page.evaluate(() => we.urlParameters.openSSOFlowInPopup)).toBe('true');
});

test('single sign-on works without its window if the browser blocks that', async () => {
  const page = await app.open('/?openSSOFlowInPopup=true');
  await page.evaluate(() => {
    // A blocked popup makes window.open return null, which is imitated here. The change lasts as
    // long as this document, so it comes after the page has opened.
    window.open = () => null;
  });
  await page.getByText('Sign in with K-VOR account').click();
  await page.getByText('Ada Brandt').click();
  expect(await getUserName(page)).toBe(userName);
});

test.each<[string, Parameters<typeof app.demo.control>[0]]>([
  ["the app's own login", { onboarding: false, flags: '+preview_signin_rework' }],
  ['session cookies', { flags: '+session_cookie' }],
])('a window for signing in shows no public area, and closes after it: %s', async (_name, settings) => {
  app.demo.control({ publicArea: true, ...settings });
  const page = await app.open('/');
  const opening = page.waitForEvent('popup');
  // The void keeps evaluate from handing over the new window, which is not a plain value. The
  // popup is received through the event instead.
  await page.evaluate(() => void window.open('/?SSOFlowInPopup=true'));
  const popup = await opening;
  await send(popup, { identifier: userName, secret: password });
  await popup.waitForEvent('close');
});

test('an invitation with a wrong company lets people correct it', async () => {
  const page = await app.open(`/?action=use-invitation&company=nobody&code=${accountFile.accessCodes[0]}`);
  await page.locator('.growl').waitFor();
  // The code from the link must still be in the form, as only the company is sent again.
  await send(page, { slug: 'k-vor' });
  await seesTitle(page, 'Complete profile');
});

test('if the session ends with the new password, people sign in again', async () => {
  app.demo.control({ users: { [userName]: { mustSetPassword: true } } });
  const page = await app.open('/');
  await send(page, { identifier: userName, secret: password });
  await seesTitle(page, 'Set password');
  await page.route('**/api/users/me', async route => {
    // The order matters: the backend first saves the password and the page gets its answer, and
    // only then do the sessions end. Ended earlier, the change itself would have been refused.
    await route.fulfill({ response: await route.fetch() });
    app.demo.control({ endSessions: true });
  });
  await send(page, { secret: newPassword });
  await page.locator('.growl', { hasText: 'no longer signed in' }).waitFor();
  // The new password works although the session was lost right after it, which proves that it had
  // been saved.
  await send(page, { identifier: userName, secret: newPassword });
  expect(await getUserName(page)).toBe(userName);
});

test.each([[''], ['+session_cookie']])(
  'a new password is asked for at the sign-in and at a later start (flags: "%s")',
  async flags => {
    app.demo.control({ flags });
    // A function because the requirement is set twice: once a new password has been chosen, the
    // app opens, and the second part needs the requirement again.
    const mustSetPassword = () => app.demo.control({ users: { [userName]: { mustSetPassword: true } } });
    mustSetPassword();
    const page = await app.open('/');
    await send(page, { identifier: userName, secret: password });
    await seesTitle(page, 'Set password');
    await send(page, { secret: newPassword });
    expect(await getUserName(page)).toBe(userName);

    mustSetPassword();
    // Starts the app with an existing session, so the step has to appear without the sign-in form
    // before it.
    await page.reload();
    await seesTitle(page, 'Set password');
    await send(page, { secret: `${newPassword}2` });
    expect(await getUserName(page)).toBe(userName);
  },
);

test.each([
  ['desktop', desktop, '.dialog.signin.open'],
  ['phone', phone, '.page.signin.after-show-overlay'],
])(
  'missing profile data is asked for in the middle of work on a %s, and the page stays',
  async (_name, device, place) => {
    const page = await app.open('/', device);
    await send(page, { identifier: userName, secret: password });
    await getUserName(page);
    app.demo.control({ users: { [userName]: { missingInput: ['lastName', 'secret'] } } });
    // Turns both the result and the error into text. A refused request is expected here, and a
    // rejected evaluate would end the test.
    const askBackend = () => page.evaluate(() => we.api.getAchievements().then(String, String));
    // Leaves a mark on the global object, which a new document would not have. If it is still
    // there at the end, the app has not reloaded.
    await page.evaluate(() => Object.assign(globalThis, { isSamePage: true }));
    await askBackend();
    await page.locator(`${place} .view-headline`, { hasText: 'Complete profile' }).waitFor();
    // Another refused request must not affect the open form.
    await askBackend();
    await send(page, { secret: newPassword });
    await page.locator(place).waitFor({ state: 'detached' });
    expect(await page.evaluate(() => 'isSamePage' in globalThis)).toBe(true);
  },
);

test.each([[''], ['+session_cookie']])(
  'whoever has entered an access code by mistake goes back, which ends the session (flags: "%s")',
  async flags => {
    app.demo.control({ flags });
    const page = await app.open('/');
    await page.getByText('Register with access code').click();
    // The code has already opened a session when the profile is asked for, so going back has
    // something to end.
    await send(page, { slug: 'k-vor', secret: accountFile.accessCodes[0] });
    await seesTitle(page, 'Complete profile');
    await page.getByText('Back to sign in').click();
    await page.locator('[name=identifier]').waitFor();
    // Looks at the backend's own list, since a session that is merely forgotten by the browser
    // would still be valid.
    expect(app.demo.backend.state.sessions.size).toBe(0);
    // A reload would resume a session that was left behind; the form must appear instead.
    await page.reload();
    await send(page, { identifier: userName, secret: password });
    expect(await getUserName(page)).toBe(userName);
  },
);

test('a step of the running app leads back to the sign-in, whether its session has ended or not', async () => {
  const requirePassword = () => app.demo.control({ users: { [userName]: { mustSetPassword: true } } });
  const page = await app.open('/');
  await send(page, { identifier: userName, secret: password });
  await getUserName(page);
  requirePassword();
  await page.reload();
  await seesTitle(page, 'Set password');
  // The session ends while the step is open, so sending the password is refused and leads to the
  // sign-in.
  app.demo.control({ endSessions: true });
  await send(page, { secret: newPassword });
  await page.locator('.growl', { hasText: 'no longer signed in' }).waitFor();
  // The old password is still the right one, because the change was refused. For the same reason
  // the step appears again, this time with a live session for the way back.
  await send(page, { identifier: userName, secret: password });
  await seesTitle(page, 'Set password');
  await page.getByText('Back to sign in').click();
  expect(await page.inputValue('[name=identifier]')).toBe(userName);
});

test('a required step closes once it is done in another tab, and does not end the new session', async () => {
  const requirePassword = () => app.demo.control({ users: { [userName]: { mustSetPassword: true } } });
  const page = await app.open('/');
  await send(page, { identifier: userName, secret: password });
  await getUserName(page);
  requirePassword();
  const other = await page.context().newPage();
  await other.goto(app.demo.url);
  // The other tab has to show the step before the sessions end, so that it is left with an
  // outdated one.
  await seesTitle(other, 'Set password');
  app.demo.control({ endSessions: true });
  await page.reload();
  await send(page, { identifier: userName, secret: password });
  await seesTitle(page, 'Set password');
  await send(page, { secret: newPassword });
  // The step was completed in the first tab only. The second one must close its own and join the
  // new session; had it ended that session, one of the names would be missing.
  expect([await getUserName(page), await getUserName(other)]).toEqual([userName, userName]);
});

test('the way back from a step ends its session, also when the step has been completed on another device', async () => {
  const page = await app.open('/');
  await send(page, { identifier: userName, secret: password });
  await getUserName(page);
  app.demo.control({ users: { [userName]: { mustSetPassword: true } } });
  await page.reload();
  await seesTitle(page, 'Set password');
  // Lifts the requirement in the backend alone. The page still shows the step, as it would after
  // somebody has finished it elsewhere.
  app.demo.control({ users: { [userName]: { mustSetPassword: false } } });
  await page.getByText('Back to sign in').click();
  await page.locator('[name=identifier]').waitFor();
  // The way back must end the session even though the backend no longer asks for anything.
  expect(app.demo.backend.state.sessions.size).toBe(0);
});

test('the legal terms are accepted before the app opens', async () => {
  app.demo.control({ legalConfirmation: true });
  const page = await app.open('/', phone);
  await send(page, { identifier: userName, secret: password });
  await page.locator('.terms-confirmation .ok-button').tap();
  expect(await getUserName(page)).toBe(userName);
});

test('declining the terms is no failure, and leaves neither a session nor the password', async () => {
  app.demo.control({ legalConfirmation: true });
  const page = await app.open('/');
  await send(page, { identifier: userName, secret: password });
  await page.locator('.terms-confirmation.open .cancel-button').click();
  await page.locator('.terms-confirmation').waitFor({ state: 'detached' });
  // Declining is the person's own choice, so no error message may appear, and the session opened
  // by the password must be gone from the storage.
  expect([await page.locator('.growl').count(), await getStoredSessionID(page)]).toEqual([0, undefined]);
  const left = [await page.inputValue('[name=identifier]'), await page.inputValue('[name=secret]')];
  // The name may stay for another try, but the password has to be typed again.
  expect(left).toEqual([userName, '']);
});

test('after declined terms, the code of an invitation stays for another try', async () => {
  const [code] = accountFile.accessCodes;
  // With no input missing, the invitation leads straight to the terms. Otherwise "Complete
  // profile" would come up for this person.
  app.demo.control({ legalConfirmation: true, users: { 'jakob.winter': { missingInput: [] } } });
  const page = await app.open(`/?action=use-invitation&company=k-vor&code=${code}`, phone);
  await page.locator('.terms-confirmation.open .cancel-button').tap();
  await page.locator('.terms-confirmation').waitFor({ state: 'detached' });
  // The code came from the link and may not be at hand any more, so unlike a password it remains
  // in its field.
  expect(await page.inputValue('[name=secret]')).toBe(code);
});

test('after declined terms, the code stays in the access area, too', async () => {
  const [, code] = accountFile.accessCodes;
  // Looks the person up by the code and clears the missing input, so that the terms are what this
  // code leads to. This has to happen before the code is sent.
  for (const person of app.demo.backend.state.people.values())
    if (person.accessCode === code) person.missingInput = [];
  app.demo.control({ onboarding: ['signin'], legalConfirmation: true });
  const page = await app.open('/access');
  await page.fill('[name=secret]', code);
  await page.keyboard.press('Enter');
  await page.locator('.terms-confirmation.open .cancel-button').click();
  await page.locator('.terms-confirmation').waitFor({ state: 'detached' });
  expect(await page.inputValue('[name=secret]')).toBe(code);
});

test('closing "Complete profile" in the public area leaves no session to resume', async () => {
  app.demo.control({ publicArea: true, users: { [userName]: { missingInput: ['lastName', 'secret'] } } });
  const page = await app.open('/');
  // The hint is called from the app's own code, so the app must have started and opened a page
  // first.
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  await page.evaluate(() => we.util.ui.onClickPublicAreaLoginHint());
  await page.locator('.dialog.signin.open').waitFor();
  await send(page, { identifier: userName, secret: password });
  await seesTitle(page, 'Complete profile');
  await page.locator('.dialog-close').click();
  await page.locator('.dialog').waitFor({ state: 'detached' });
  // Closing the dialog must discard the session that was opened for the profile. If it stayed in
  // the storage, the next start could resume it.
  expect(await getStoredSessionID(page)).toBeUndefined();
});

test('a link signs somebody in, and the address does not keep the password', async () => {
  const page = await app.open(`/?action=signin&identifier=${userName}&password=${password}`);
  expect(await getUserName(page)).toBe(userName);
  // The address alone would not be enough: the link could also survive in the state of the history
  // entry or in the storage. Spreading localStorage copies its entries, so that they appear in the
  // text.
  const traces = await page.evaluate(
    () => location.href + JSON.stringify([history.state, { ...localStorage }]),
  );
  expect(traces).not.toContain(password);
});

test('visitors of the public area sign in above the page that they read', async () => {
  app.demo.control({ publicArea: true });
  const page = await app.open('/');
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  await page.evaluate(() => we.util.ui.onClickPublicAreaLoginHint());
  // The sign-in opens as a dialog here, so the public page remains beneath it until somebody has
  // signed in.
  await page.locator('.dialog.signin.open').waitFor();
  await send(page, { identifier: userName, secret: password });
  expect(await getUserName(page)).toBe(userName);
});
