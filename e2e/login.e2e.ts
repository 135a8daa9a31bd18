/** Signing in and registering without the configurable sign-in views, and the pages for invited users. */
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import accountFile from '../demo/accounts.json';
import { present } from '../demo/present';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';

const app = appForFile();
// Tests change the demo backend through `control` and directly in its state, so each one starts
// from a reset. Tests of the access area turn the onboarding on again themselves.
beforeEach(() => app.demo.control({ reset: true, onboarding: false }));

/**
 * The first account is the person who signs in unless a test says otherwise. Its address is made
 * from the user name.
 */
const [{ userName, password }] = accountFile.accounts;
const email = `${userName}@kvor.example`;
/**
 * One test searches the whole local storage for this text, so it must stay something that cannot
 * turn up there by chance.
 */
const newPassword = 'quiet-harbour-1';
const reworked = '+preview_signin_rework';

/** Fills in the open form, and submits it with the Enter key. */
async function send(page: Page, values: Record<string, string>) {
  // The keys are the `name` attributes of the fields. Fields that are not given keep their
  // content, which several tests rely on when they correct a single value. Filling focuses a
  // field, so Enter is pressed in the last one.
  for (const [name, value] of Object.entries(values)) await page.fill(`[name="${name}"]:enabled`, value);
  await page.keyboard.press('Enter');
}

const seesMessage = (page: Page, text: string) => page.locator('.growl', { hasText: text }).waitFor();
/**
 * The view is the class of the form without its ending: "login" waits for `.login-form`.
 */
const seesForm = (page: Page, view: string) => page.locator(`.${view}-form`).waitFor();

/** Waits until the app is open, and returns the name of the signed-in user. */
async function getUserName(page: Page) {
  // The check for the global comes first, because reading `NavigationMgr` before the app has
  // defined it would throw. The class alone is not enough either: the app counts as open only when
  // it shows a page other than the login.
  await page.waitForFunction(() => {
    const isStarted = 'NavigationMgr' in globalThis && document.documentElement.matches('.loggedin');
    return isStarted && !!NavigationMgr.page && NavigationMgr.page.id !== 'login';
  });
  return page.evaluate(() => we.authMgr.getUserName());
}

test.each([
  ['desktop', desktop, ''],
  ['phone with session cookies', phone, '+session_cookie'],
])('people sign in with their address on a %s', async (_name, device, flags) => {
  app.demo.control({ flags });
  const page = await app.open('/', device);
  await page.locator('.legal a').first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.getByText('Login', { exact: true }).click();
  // Three tries in one form: a name without a domain, the right address with a wrong password, and
  // then only the password, because the address has to stay filled in after the failure.
  await send(page, { email: 'ada', password });
  await seesMessage(page, 'valid email address');
  await send(page, { email, password: 'wrong' });
  await seesMessage(page, 'do not match');
  await send(page, { password });
  expect(await getUserName(page)).toBe(userName);
});

test('a new password is sent by email, and the login form contains the address', async () => {
  const page = await app.open('/', phone);
  await page.getByText('Login', { exact: true }).tap();
  await page.getByText('Forgot password?').tap();
  await send(page, { email });
  await page.getByText(`sent it to ${email}`).waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.getByText('Back to login').tap();
  // The address typed for the reset must be carried over, so that the password alone completes the
  // sign-in.
  expect(await page.inputValue('[name=email]')).toBe(email);
  await send(page, { password: accountFile.everybodyElse });
  expect(await getUserName(page)).toBe(userName);
});

test('new colleagues register with their address and can go on after a break', async () => {
  const page = await app.open('/');
  await page.getByText("I've got a company email").click();
  // The tag in the domain has to appear as text. If the message rendered it as markup, its text
  // would end after "example" and would not match.
  await send(page, { email: 'lea@elsewhere.example<b>' });
  await seesMessage(page, 'domain "elsewhere.example<b>"');
  // The domain is accepted this time, but the address belongs to an existing account.
  await send(page, { email });
  await seesMessage(page, 'already taken');
  await send(page, { email: 'lea.new@kvor.example' });
  await seesForm(page, 'signup_email_verify');

  // The break: after the reload the form for the mailed code must be back, with the address still
  // in it, and a wrong code must not end the registration.
  await page.reload();
  expect(await page.inputValue('[name=email]')).toBe('lea.new@kvor.example');
  await send(page, { code: 'wrong' });
  await seesMessage(page, 'not valid');
  await send(page, { code: accountFile.mailedCode });
  await seesForm(page, 'signup_profile');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await send(page, { firstname: 'Lea', lastname: 'New', password: newPassword });
  expect(await getUserName(page)).toBe('lea.new');
  // The registration survives a reload, but the password must not be among the things kept in the
  // local storage.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(newPassword);
});

test('an invitation fills the form in, and the terms are accepted before the account is made', async () => {
  app.demo.control({ legalConfirmation: true });
  const page = await app.open(`/?action=use-invitation&code=${accountFile.accessCodes[0]}`, phone);
  await seesForm(page, 'signup_profile');
  // The code must disappear from the address once the form is open.
  expect(page.url()).not.toContain(accountFile.accessCodes[0]);
  // Only the password is typed. The rest comes from the invitation, which is why the user name at
  // the end is that of the invited person.
  await send(page, { password: newPassword });
  await page.locator('.terms-confirmation .ok-button').tap();
  // The backend asks again, because it has not received the acceptance yet.
  await page.locator('.terms-confirmation.full-cover .ok-button').tap();
  expect(await getUserName(page)).toBe('jakob.winter');
});

test('an access code alone opens the app, the first time and later', async () => {
  app.demo.control({ flags: '+preview_simple_code_login' });
  // Each call opens the app anew and enters the code there, so no visit builds on the page of the
  // one before.
  const enter = async (code: string) => {
    const page = await app.open('/', phone);
    await send(page, { code });
    return page;
  };
  await seesMessage(await enter('wrong'), 'not valid');
  // The same code is used twice: it must not be used up by the first visit.
  for (const _visit of ['first', 'second'])
    expect(await getUserName(await enter(accountFile.accessCodes[1]))).toContain('simplecode-k-vor');
});

// Each form goes through three moments at which a session can end: while the app is open, before
// it starts, and while it asks for the terms.
test.each([
  ['login', '', { email, password }],
  ['simple_code', '+preview_simple_code_login', { code: accountFile.accessCodes[1] }],
])('after the session has ended, people return to the form "%s"', async (form, flags, values) => {
  app.demo.control({ flags });
  const page = await app.open('/', phone);
  if (form === 'login') await page.getByText('Login', { exact: true }).tap();
  await send(page, values);
  await getUserName(page);
  app.demo.control({ endSessions: true });
  // The app learns about the ended session from the answer to a request, so one is sent. `void`
  // keeps the test from waiting for its result, because the dialog has to be confirmed meanwhile.
  await page.evaluate(() => void we.api.discover());
  await page.locator('.dialog.open .ok-button').tap();
  await seesForm(page, form);

  const signInAgain = async () => {
    // Emptied before signing in, so that the form shown after the next end of the session cannot
    // come from a value left over from before.
    await page.evaluate(() => we.storageMgr.setItem('login_view', null));
    await send(page, values);
    await getUserName(page);
  };
  // The session may also have ended before the app starts.
  await signInAgain();
  app.demo.control({ endSessions: true });
  await page.reload();
  await seesForm(page, form);

  // Or while the start asks for the terms. Then it leads to the sign-in, even in a public area.
  await signInAgain();
  app.demo.control({ legalConfirmation: true, publicArea: true });
  await page.reload();
  // The session may end only after the terms are shown. If it ended earlier, this would be the
  // previous case again.
  await page.locator('.terms-confirmation.open').waitFor();
  app.demo.control({ endSessions: true });
  await page.locator('.terms-confirmation .ok-button').tap();
  await seesForm(page, form);
});

test('an access code for somebody without a name asks for it', async () => {
  app.demo.control({ flags: '+preview_simple_code_login' });
  const [, code] = accountFile.accessCodes;
  // The person is looked up in the state of the backend by the code, and the profile is changed in
  // place before the app is opened.
  const invited = [...app.demo.backend.state.people.values()].find(({ accessCode }) => accessCode === code);
  Object.assign(present(invited).profile, { firstName: null, lastName: null });
  const page = await app.open('/', phone);
  await send(page, { code });
  // Filling waits for its field, so this also checks that the form for the name follows the code.
  await send(page, { firstname: 'Kim', lastname: 'Lund' });
  expect(await getUserName(page)).toContain('simplecode-k-vor');
});

test('where the app has no accounts for codes, an access code leads to the profile', async () => {
  app.demo.control({ flags: '+preview_simple_code_login' });
  const page = await app.open('/', {
    // The route has to exist before the app loads, because the configuration is fetched at the
    // start. Everything but `options` is passed on as it was served.
    before: async context => {
      await context.route('**/src/app.json', async route => {
        const config = await (await route.fetch()).json();
        await route.fulfill({ json: { ...config, options: {} } });
      });
    },
  });
  await send(page, { code: accountFile.accessCodes[1] });
  await page.locator('[name=firstname]:visible').waitFor();
  await page.getByText('Log in with email and password').click();
  await seesForm(page, 'login');
});

test('a new password is set at the sign-in and at a later start', async () => {
  // Used twice: before the sign-in, and again for a session that already exists, where the reload
  // has to bring the demand up.
  const mustSetPassword = () => app.demo.control({ users: { [userName]: { mustSetPassword: true } } });
  app.demo.control({ flags: reworked });
  mustSetPassword();
  const page = await app.open('/');
  await send(page, { identifier: userName, secret: password });
  await seesForm(page, 'change_password');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await send(page, { password: newPassword });
  expect(await getUserName(page)).toBe(userName);

  mustSetPassword();
  await page.reload();
  await page.getByText('To continue, please set a new password.').waitFor();
  // Whoever declines the terms that follow leaves no password in the form, and can sign in again.
  app.demo.control({ legalConfirmation: true });
  // The backend takes this password although the terms are declined afterwards: the sign-in below
  // works with "quiet-harbour-12" and no longer with the one before.
  await send(page, { password: `${newPassword}2` });
  await page.locator('.terms-confirmation.open .cancel-button').click();
  // The field is read once, so the dialog has to be gone before.
  await page.locator('.terms-confirmation').waitFor({ state: 'detached' });
  expect(await page.inputValue('[name=password]')).toBe('');
  await page.getByText('Back to sign in').click();
  await send(page, { identifier: userName, secret: `${newPassword}2` });
  // The terms are still required and were declined before, so they come up again at this sign-in.
  await page.locator('.terms-confirmation.open .ok-button').click();
  expect(await getUserName(page)).toBe(userName);
});

test.each([[''], [reworked]])('missing profile data is asked for (flags: "%s")', async flags => {
  const misses = (...missingInput: string[]) =>
    app.demo.control({ flags, users: { [userName]: { missingInput } } });
  misses('firstName', 'secret');
  // This has to add to what is set for the same user above: the test needs both the missing data
  // and the groups.
  app.demo.control({ signupGroups: true, users: { [userName]: { config: { signupGroupsActive: true } } } });
  const page = await app.open('/');
  // The flag decides which form is open. The reworked one takes `identifier` and `secret` at once,
  // the other one is behind "Login" and takes an address.
  if (flags) await send(page, { identifier: userName, secret: password });
  else {
    await page.getByText('Login', { exact: true }).click();
    await send(page, { email, password });
  }
  await seesForm(page, 'complete_profile');
  // A reload must not be a way around the form.
  await page.reload();
  await seesForm(page, 'complete_profile');
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // The form is filled with what is already known, so only the secret has to be typed.
  expect(await page.inputValue('[name=firstName]')).toBe('Ada');
  await send(page, { secret: newPassword });
  const finish = page.getByText('Finish group setup');
  await finish.waitFor();
  // If the request fails, nobody gets into the app by reloading the page, but another try opens it.
  await page.route('**/auth/discover*', route => route.abort(), { times: 1 });
  await finish.click();
  await seesMessage(page, 'no connection');
  // Nothing about the session may be stored before the request has succeeded, otherwise a reload
  // would open the app.
  expect(await page.evaluate(() => we.storageMgr.getItem('sessionInfo'))).toBeNull();
  await finish.click();
  expect(await getUserName(page)).toBe(userName);

  // If data is required while the app is open, the page must not be reloaded.
  misses('secret');
  await page.evaluate(() => {
    // A marker on the global object is lost when the page is loaded again, so finding it at the
    // end proves that the page stayed.
    Object.assign(globalThis, { isSamePage: true });
    void we.api.discover();
  });
  await page.locator('.dialog.login.open .complete_profile-form').waitFor();
  await send(page, { secret: newPassword });
  await page.locator('.dialog.login').waitFor({ state: 'detached' });
  expect(await page.evaluate(() => 'isSamePage' in globalThis)).toBe(true);
});

test.each([[''], [reworked]])(
  'a step leads back to the sign-in, for somebody else too (flags: "%s")',
  async flags => {
    const [, , { userName: other, password: otherPassword }] = accountFile.accounts;
    app.demo.control({
      flags,
      users: {
        [userName]: { missingInput: ['lastName'] },
        [other]: { missingInput: ['firstName', 'secret'] },
      },
    });
    // Translates a name and a secret into the fields of the form that the flag selects, so the
    // steps below are the same for both.
    const signInAs = (name: string, secret: string): Record<string, string> =>
      flags ? { identifier: name, secret } : { email: `${name}@kvor.example`, password: secret };
    const page = await app.open('/', phone);
    if (!flags) await page.getByText('Login', { exact: true }).tap();
    await send(page, signInAs(userName, password));
    await seesForm(page, 'complete_profile');
    await page.reload();
    await page.getByText('Back to sign in').tap();
    await send(page, signInAs(other, otherPassword));
    // The first name is on the list of the second person only, so this waits for their form and
    // not for that of the person before.
    await page.locator('[name=firstName]').waitFor();

    // The session ends while the form is open, so the backend refuses the data and the app has to
    // lead to the sign-in that fits the flags.
    app.demo.control({ endSessions: true });
    await send(page, { secret: newPassword });
    await seesMessage(page, 'no longer signed in');
    await seesForm(page, flags ? 'signin' : 'login');
  },
);

test('a forced single sign-on is the only way, and starts without the page from the public area', async () => {
  app.demo.control({ forcedSso: true, publicArea: true });
  const page = await app.open('/');
  // Nobody is signed in yet, so `getUserName` cannot be used for waiting here. In the public area
  // it is enough that some page is shown.
  await page.waitForFunction(() => 'NavigationMgr' in globalThis && !!NavigationMgr.page);
  await page.evaluate(() => we.util.ui.onClickPublicAreaLoginHint());
  await page.getByText('Ada Brandt').click();
  expect(await getUserName(page)).toBe(userName);
});

test.each([
  ['desktop', desktop, ''],
  ['phone', phone, ''],
  ['desktop with session cookies', desktop, '+session_cookie'],
])('invited people join in the access area on a %s', async (_name, device, flags) => {
  // The choice of groups is part of the two cases without flags. With session cookies the profile
  // is the last step.
  app.demo.control({ onboarding: ['signin'], flags, signupGroups: !flags });
  const page = await app.open('/access', device);
  await page.locator('.legal a').first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await send(page, { secret: 'wrong' });
  await seesMessage(page, 'code entered is not valid');
  // Collected only after the wrong code has been sent, so the list contains what the valid code
  // causes and nothing else.
  const postedCodes: (string | null)[] = [];
  page.on('request', request => {
    if (request.url().includes('/sessions/form'))
      postedCodes.push(new URLSearchParams(request.postData() ?? '').get('secret'));
  });
  // With a trailing space, as after pasting.
  await send(page, { secret: `${accountFile.accessCodes[0]} ` });

  await page.getByText('Complete profile').waitFor();
  // With session cookies the code is posted exactly once, and without the trailing space. In the
  // other cases no such request may be made.
  expect(postedCodes).toEqual(flags ? [accountFile.accessCodes[0]] : []);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await send(page, { secret: newPassword });
  if (!flags) await page.getByText('Complete group setup').click();
  await page.getByText('Welcome, Jakob Winter!').waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // The wait begins before the click, so the new window cannot be missed. The name is then read in
  // that window, not in the access area.
  const opening = page.waitForEvent('popup');
  await page.getByText('Open K-VOR').click();
  expect(await getUserName(await opening)).toBe('jakob.winter');
});

test('the access area leads on after a break: to the code, and to the sign-in once there is an account', async () => {
  const [code, otherCode] = accountFile.accessCodes;
  app.demo.control({ onboarding: ['signin'], signupGroups: true });
  // Everybody with a code now has to choose a user name, and that field shows below whose input
  // has been kept.
  for (const person of app.demo.backend.state.people.values())
    if (person.accessCode) person.missingInput = ['userName', 'secret'];
  const page = await app.open('/access');
  // Returns the user name that the profile form already contains after the code has been entered.
  const enter = async (secret: string) => {
    await send(page, { secret });
    await page.getByText('Complete profile').waitFor();
    return page.inputValue('[name=userName]');
  };
  // Ends the session just before the form is sent, so the input is refused and the person has to
  // enter the code again.
  const submitLate = async () => {
    app.demo.control({ endSessions: true });
    await send(page, { userName: 'kim', secret: newPassword });
    await seesMessage(page, 'no longer signed in');
  };
  // The kept input belongs to the person: the first code brings "kim" back after the break, while
  // the other code has to start with an empty field.
  expect(await enter(code)).toBe('');
  await submitLate();
  expect(await enter(code)).toBe('kim');
  await submitLate();
  expect(await enter(otherCode)).toBe('');

  await send(page, { userName: 'kim', secret: newPassword });
  const finish = page.getByText('Complete group setup');
  await finish.waitFor();
  // By now the account exists, so the way back is the sign-in with the new name and password, and
  // no longer the code.
  app.demo.control({ endSessions: true });
  await finish.click();
  await seesMessage(page, 'no longer signed in');
  await send(page, { identifier: 'kim', secret: newPassword });
  expect(await getUserName(page)).toBe('kim');
});

test('where the company asks for it, a registration ends with the choice of groups', async () => {
  app.demo.control({ signupGroups: true });
  const page = await app.open('/');
  await page.getByText("I've got a company email").click();
  await send(page, { email: 'lea.new@kvor.example' });
  await seesForm(page, 'signup_email_verify');
  await send(page, { code: accountFile.mailedCode });
  await seesForm(page, 'signup_profile');
  await send(page, { firstname: 'Lea', lastname: 'New', password: newPassword });
  const finish = page.getByRole('button', { name: 'Finish group setup' });
  await finish.waitFor();
  // The groups can be checkboxes or switches. Waiting for the first one makes sure that the
  // accessibility check sees the choice itself.
  await page.getByRole('checkbox').or(page.getByRole('switch')).first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // The account was made in the step before, so the ended session must not force a new
  // registration: the address and the new password are enough.
  app.demo.control({ endSessions: true });
  await finish.click();
  await seesMessage(page, 'no longer signed in');
  await send(page, { email: 'lea.new@kvor.example', password: newPassword });
  expect(await getUserName(page)).toBe('lea.new');
});
