/** Reading a colleague's profile, editing one's own profile and picture, and the achievements. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { personId } from '../demo/data/people';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { createGate, holdBack } from './support/holdBack';
import { signIn } from './support/signIn';

/**
 * Tests here change stored people, comments, flags and planned failures through app.demo and
 * mostly leave them changed, so none may count on what another left behind.
 */
const app = appForFile({ isolate: true });

const ADA = personId('Ada Brandt');
/**
 * The name must match in full, so "Remove" does not also find "Remove profile picture". If several
 * buttons carry the name, the last in document order is taken, where Playwright would otherwise
 * refuse to click.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
/**
 * Reads the user as the browser holds it, not the record in the backend. An assertion on it
 * therefore shows that the client took over the result of a save.
 */
const readOwnUser = (page: Page) => page.evaluate(() => we.authMgr.getUser()!);

/**
 * Signs in on a new page and goes to Ada's profile through the app's own navigation. The route
 * stays the same for everyone: with "jonas.weber" it shows read-only fields, without a name the
 * fields can be edited.
 */
async function openProfile(device = desktop, userName?: string) {
  const page = await app.open('/', device);
  await signIn(page, userName);
  // The callback runs in the browser and cannot see ADA, so the finished path is handed over as an
  // argument.
  await page.evaluate(path => NavigationMgr.goTo(path), `/profile/${ADA}`);
  return page;
}

// The refused values come one after the other, each corrected before the next, so that every
// message has a single cause. The valid save at the end provides the data that the second user
// then reads.
test('the own profile refuses wrong values, keeps them after a failure, and is shown to others as text', async () => {
  const page = await openProfile();
  const field = (name: string) => page.getByRole('textbox', { name });
  async function saveAndSee(message: string) {
    await button(page, 'Save profile').click();
    await page.getByText(message).first().waitFor();
  }
  // The comments arrive after the form. Without this wait the accessibility check could run before
  // they are there, and the author check further down relies on them too.
  await page.locator('.comment').first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // HTML's own rule for email inputs accepts a domain without a dot, so this address tests the
  // stricter rule of the app.
  await field('Email address').fill('ada@kvor');
  await saveAndSee('The given email address is invalid');
  await field('Email address').fill('');
  // A single blank has to count as missing. The email field was emptied before, which is allowed,
  // so the complaint can only concern the name.
  await field('First name').fill(' ');
  await saveAndSee('Please insert your first name.');
  // This name gets saved further down. It would load an image and run a script wherever a view
  // inserted it as HTML.
  await field('First name').fill('<img src=x onerror=alert(1)>');
  await field('Position').fill('x'.repeat(300));
  await saveAndSee('"Position" exceeds the maximum');
  // All 300 characters must still be there: the refused value is neither cut to the maximum nor
  // reset.
  expect(await field('Position').inputValue()).toHaveLength(300);

  // The line break has to become a space, so "R&D\nlead" is stored as "R&D lead".
  await field('Position').fill('R&D\nlead');
  await field('Phone number').fill('030/123');
  // Saves with Enter instead of the button, which also shows that the key adds no line break to
  // the position.
  await field('Position').press('Enter');
  await page.getByText('Saved!').first().waitFor();
  // The emptied email address is expected as null, not as an empty string.
  expect((await readOwnUser(page)).profile).toMatchObject({
    position: 'R&D lead',
    phoneNumber: '030/123',
    publicEmailAddress: null,
  });
  // The text content of a real img element would be empty, so finding "<img" here proves that the
  // name was inserted as text, and that the comments took it over after the save.
  expect(await page.locator('.comment .author').first().textContent()).toContain('<img');

  // The flags are set before the second user signs in, since that page needs them for the
  // organisation chart it waits for.
  app.demo.control({ flags: '+third_party_widgets,+orgchart_on_profile_page' });
  const other = await openProfile(desktop, 'jonas.weber');
  await other.locator('workday-org-chart').getByText('Managing director').waitFor();
  expect(await other.locator('.information .input-readonly').allTextContents()).toEqual(
    expect.arrayContaining(['<img src=x onerror=alert(1)> Brandt', 'R&D lead']),
  );
  const phoneLink = other.getByRole('link', { name: '030/123' });
  // The slash is shown but left out of the number to dial: "030/123" becomes "tel:030123".
  expect(await phoneLink.getAttribute('href')).toBe('tel:030123');
  // A part of the number can be selected.
  const { x, y, width, height } = (await phoneLink.boundingBox())!;
  // The drag begins 8 pixels to the right of the link, because pressing the mouse on a link would
  // start dragging the link itself. It ends in the middle of the number.
  await other.mouse.move(x + width + 8, y + height / 2);
  await other.mouse.down();
  await other.mouse.move(x + width / 2, y + height / 2, { steps: 4 });
  await other.mouse.up();
  // The whole number has 7 characters. Between 1 and 5 means that something was selected, but not
  // everything.
  expect(await other.evaluate(() => String(getSelection()))).toMatch(/^.{1,5}$/);
  expect(await other.locator('img[src="x"]').count()).toBe(0);
  expect(await findAccessibilityViolations(other)).toEqual([]);
});

test('only changes are sent, and special characters are shown as they were typed', async () => {
  const { state } = app.demo.backend;
  const address = 'https://tides.example/?port=HB&region=north';
  // The position is stored with escaped angle brackets, the address with a bare "&". HTML reads
  // "&reg" as an entity even without a semicolon, so decoding the address as HTML would turn
  // "&region" into "®ion".
  const stored = { position: 'Lead &lt;Terminal 2&gt;', building: address, publicEmailAddress: null };
  // Written straight into the backend, and before the profile opens, so that the client starts
  // from these values.
  Object.assign(state.people.get(ADA)!.profile, stored);
  state.branch.profilefields.find(({ slug }) => slug === 'building')!.format = 'uri';
  const page = await openProfile();
  const field = (name: string) => page.getByRole('textbox', { name, exact: true });
  async function save() {
    // The wait begins before the click, as a request sent in between would be missed.
    const sent = page.waitForRequest(/\/users\/me$/);
    await button(page, 'Save profile').click();
    const request = await sent;
    // The next save may start only when this one has ended, which the button shows by being
    // enabled again.
    await becomes(() => button(page, 'Save profile').isEnabled(), true);
    return request.postDataJSON();
  }
  expect(await field('Position').inputValue()).toBe('Lead <Terminal 2>');
  await field('Phone number').fill('030 12');
  // The position is stored escaped and shown decoded. That difference must not count as a change,
  // so the phone number is sent alone.
  expect(await save()).toEqual({ profile: { phoneNumber: '030 12' } });
  await field('Position').fill('Parts&notes <b>');
  // The typed text is escaped before it is sent. "&not" is another entity that HTML accepts
  // without a semicolon, so a view that decodes once too often would show "¬es" instead of
  // "&notes".
  expect(await save()).toEqual({ profile: { position: 'Parts&amp;notes &lt;b&gt;' } });
  // Nothing was typed since the last save. An empty profile shows that the form now compares with
  // the value just saved.
  expect(await save()).toEqual({ profile: {} });

  const other = await openProfile(phone, 'jonas.weber');
  await other.getByText('Parts&notes <b>', { exact: true }).waitFor();
  expect(await other.getByRole('link', { name: address }).getAttribute('href')).toBe(address);
});

test('the crop dialog does not open after the user has left the profile', async () => {
  const page = await openProfile(phone);
  // A screenshot serves as a real PNG to upload. The "css" scale gives one image pixel per CSS
  // pixel, whatever the pixel density of the device.
  const buffer = await page.screenshot({ scale: 'css' });
  // Stalls the loading of uploaded pictures until load() is called, which leaves time to navigate
  // away in between.
  const load = await holdBack(page, '**/uploads/**');
  await page.getByTitle('Change profile picture').click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('Upload a new profile picture').click();
  await (await chooser).setFiles({ name: 'me.png', mimeType: 'image/png', buffer });
  // The upload itself has succeeded by now, while the picture to crop is still held back.
  await page.locator('.growl.success').waitFor();
  await page.evaluate(() => NavigationMgr.goTo('/settings'));
  await page.locator('.page.settings').waitFor();
  load();
  // That something does not appear cannot be waited for, so the dialog gets a second to open after
  // the picture has arrived.
  await page.waitForTimeout(1000);
  expect(await page.locator('.dialog').count()).toBe(0);
});

test('unsaved values survive an ended session and the new sign-in', async () => {
  const page = await openProfile();
  const position = page.getByRole('textbox', { name: 'Position' });
  // Kept to put the field back to its stored value at the end.
  const saved = await position.inputValue();
  await position.fill('Pilot');
  // The session ends in the backend without the page knowing. Only the save triggered by Enter
  // finds out and brings up the dialog.
  app.demo.control({ endSessions: true });
  await position.press('Enter');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sign in' }).click();
  // The old session must be gone from the page before signIn runs, or it would meet a page that
  // still counts as signed in.
  await page.waitForFunction(() => !document.documentElement.classList.contains('loggedin'));
  await signIn(page);
  const open = () => page.evaluate(path => NavigationMgr.goTo(path), `/profile/${ADA}`);
  await open();
  await becomes(() => position.inputValue(), 'Pilot');
  // With the stored value typed in again nothing is left unsaved, and the reload has to show that
  // value instead of "Pilot".
  await position.fill(saved);
  await page.reload();
  await becomes(() => position.inputValue(), saved);
});

test('what is typed after the profile was closed and opened again during a save is kept', async () => {
  const page = await openProfile();
  const field = (name: string) => page.getByRole('textbox', { name, exact: true });
  const open = (path: string) => page.evaluate(url => NavigationMgr.goTo(url), path);
  // Waits for the settings page in between, so that the profile has really been left before it is
  // opened again.
  async function reopen() {
    await open('/settings');
    await page.locator('.page.settings').waitFor();
    await open(`/profile/${ADA}`);
    await field('Position').waitFor();
  }
  const { released: finished, release: finish } = createGate();
  // Holds the save until finish() is called. The route is added after the sign-in and works once,
  // so that it applies to this save and to no later request.
  await page.route('**/users/me', route => finished.then(() => route.continue()), { times: 1 });
  await field('Position').fill('Pilot');
  await button(page, 'Save profile').click();
  await reopen();
  await field('Position').fill('Lead pilot');
  await field('Phone number').fill('030 45');
  finish();
  await page.locator('.growl.success').waitFor();
  const read = async () => [await field('Position').inputValue(), await field('Phone number').inputValue()];
  // The answer to the save carries "Pilot", but it must not overwrite what was typed while it was
  // under way.
  expect(await read()).toEqual(['Lead pilot', '030 45']);
  // Read from the backend after the save: "030 45" was typed later and was not part of it, so this
  // is still the former number.
  const phoneNumber = app.demo.backend.state.people.get(ADA)?.profile.phoneNumber;
  // Left without saving, it is forgotten.
  await reopen();
  expect(await read()).toEqual(['Pilot', phoneNumber]);
});

test.each([
  ['desktop', desktop],
  ['phone', phone],
])('on a %s the picture is removed, uploaded, cropped and viewed', async (_name, device) => {
  const page = await openProfile(device);
  const picture = page.getByTitle('Change profile picture');
  const buffer = await page.screenshot({ scale: 'css' });
  // Works only while there is no picture: the click then opens the file chooser directly, where it
  // would otherwise open a menu. Both calls start together so that the chooser event is not
  // missed.
  async function upload() {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), picture.click()]);
    await chooser.setFiles({ name: 'me.png', mimeType: 'image/png', buffer });
  }
  await picture.click();
  await page.getByText('Remove profile picture').click();
  await button(page, 'Remove').click();
  // The span takes the place of the image once the picture is gone, which upload() depends on.
  await picture.locator('span.user-pic').waitFor();
  await becomes(() => page.locator('.dialog').count(), 0);

  // Just the first upload fails. The second one goes through and shows that the failure left the
  // picture usable.
  app.demo.control({ failures: [{ path: '/avatar', status: 503, times: 1 }] });
  await upload();
  // On a phone it slides over the picture, which is clicked next.
  await page.locator('.growl').click();
  await page.locator('.growl').waitFor({ state: 'detached' });
  await upload();
  // The cropper comes from one of two components, and either will do.
  await page.locator('.ReactCrop__crop-selection, .reactEasyCrop_CropArea').waitFor();
  await page.locator('.ok-button').click();
  // The address of the thumbnail has to name the crop first and then the scaling to 200 by 200. It
  // is polled because the user in the browser changes only after the crop has been saved.
  await becomes(
    async () => /c_crop.*c_fill,w_200,h_200/.test((await readOwnUser(page)).avatar!.thumb!.url),
    true,
  );
  await becomes(() => page.locator('.dialog').count(), 0);
  expect(await picture.locator('img').getAttribute('src')).toContain('c_crop');
  if (device === desktop) expect(await page.getByRole('banner').locator('img[src*=c_crop]').count()).toBe(1);

  await picture.click();
  await page.getByText('Show profile picture').click();
  await page.locator('.pswp img[src*=c_crop]').first().waitFor();
  await page.getByText('Ada Brandt - Plant Nord - Production planning').waitFor();
});

test.each([
  ['older', '-quellish_client_pages_rework'],
  ['newer', '+quellish_client_pages_rework'],
])('the %s comment list loads further comments and leads to their posts', async (generation, flags) => {
  // Give Ada 25 comments, which are enough for three pages.
  const stored = [...app.demo.backend.state.comments.values()];
  // Keeps the comments that no other comment names as its parent.
  const withoutReplies = stored.filter(({ id }) => !stored.some(({ parentID }) => parentID === id));
  // Ada's own comments go to someone else first, then up to 25 are given to her. In the reverse
  // order the new ones would be taken away again. With 10 to a page, 25 make pages of 10, 10 and
  // 5.
  for (const comment of stored) if (comment.authorID === ADA) comment.authorID = personId('Leyla Demir');
  for (const comment of withoutReplies.slice(0, 25)) comment.authorID = ADA;
  // Without "times" the failure lasts until the list of failures is emptied, so the error message
  // cannot vanish through a repeated request.
  app.demo.control({ flags, failures: [{ path: `/api/users/${ADA}`, status: 400 }] });
  const page = await openProfile(phone, 'jonas.weber');
  await page.getByText('An error occurred while loading this profile').waitFor();
  app.demo.control({ failures: [] });
  await button(page, 'Reload').click();
  const comments = page.locator('.page.profile .comment');
  await becomes(() => comments.count(), 10);
  // The newer list has a button for more, the older one loads when its end is scrolled into view.
  if (generation === 'newer') await button(page, 'Show older comments').click();
  else await comments.last().scrollIntoViewIfNeeded();
  // The index starts at 0, so this is the twentieth comment and proves that the second page has
  // arrived.
  await comments.nth(19).waitFor();
  await comments.locator('.parent-post a[href*="/content/news/"]').first().click();
  await page.locator('.page.post, .feed-post-page').waitFor();
});

test('achievements load on the second try, and the switch adds the unlocked ones', async () => {
  app.demo.control({ failures: [{ path: '/achievements', status: 400, times: 1 }] });
  const page = await openProfile(phone);
  await page.getByRole('link', { name: 'View your achievements' }).click();
  await button(page, 'Reload').click();
  await page.getByText(/^Gain \d+ Communicator Points more/).waitFor();
  // Counting does not wait, so it has to follow the text above. On a page still loading, the count
  // would be 0 for the wrong reason.
  expect(await page.locator('.achievements .blank-slate, .achievement.unlocked').count()).toBe(0);
  await page.getByRole('switch', { name: 'Show unlocked achievements' }).click();
  // The unlocked achievements have to come before the others, hence the first child.
  await page.locator('.achievement.unlocked:first-child').waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
});
