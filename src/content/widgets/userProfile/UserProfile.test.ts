// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { UsersApi } from '~/foundation/server/rest/UsersApi';
import { buildUser, setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';

const markup = (more = {}) => widgetMarkup('UserProfile', { 'conf-user-id': 'u2', ...more });
/**
 * Spying on the prototype catches the calls of every instance that does not define its own method.
 */
const getUser = vi.spyOn(UsersApi.prototype, 'getUser');
const profile = { position: 'Pilot', location: 'Nord', Motto: 'Up\n\nand away' };

beforeEach(() => {
  setUpApp();
  // The reset drops calls and answers of earlier tests, so that each test counts its own requests.
  getUser.mockReset().mockResolvedValue(buildUser({ id: 'u2', firstName: 'Kofi', lastName: 'M', profile }));
});

// A widget stored without the card attribute comes back with "true", the default that getCode
// fills in.
test.each([
  [markup({ title: 'Ask', 'on-card': 'false' }), undefined],
  [markup(), markup({ 'on-card': 'true' })],
])('stored markup survives the editor: %s', (stored, expected) => expectRoundTrip(stored, expected));

test('two cards of a user share one request, and have the visible profile fields', async () => {
  // Motto is marked as visible and position is not, so Motto alone is expected among the data
  // attributes.
  const fields = {
    Motto: { slug: 'Motto', type: 'string', visible: true },
    position: { slug: 'position', type: 'string' },
  };
  vi.spyOn(we.authMgr, 'getBranchProfileFields').mockReturnValue(fields as never);
  const root = await renderContent(markup() + markup());
  // The links appear once the request has been answered, so the test has to poll for them.
  await vi.waitFor(() => expect(root.querySelectorAll('a[href="/profile/u2"]')).toHaveLength(2));
  const summary = root.querySelector<HTMLElement>('.user-profile-summary')!;
  // The line breaks in the motto are expected as a single space.
  expect([summary.textContent, { ...summary.dataset }]).toEqual([
    'Pilot - Nord',
    { fieldMotto: 'Up and away' },
  ]);
  expect(getUser).toHaveBeenCalledOnce();
});

test('offers to reload a user after a failure', async () => {
  // Rejects the first call alone. The reload then gets the user set up in beforeEach.
  getUser.mockRejectedValueOnce(new Error('offline'));
  const root = await renderContent(markup(), { isEditor: true });
  // Until the button exists, the click throws and waitFor tries again, so the first successful
  // click ends the wait.
  await vi.waitFor(() => root.querySelector<HTMLElement>('[aria-label="Reload"]')!.click());
  await vi.waitFor(() => expect(root.textContent).toContain('Kofi M'));
});

test('sends no request in the public area', async () => {
  Object.assign(we, { isPublic: true });
  await renderContent(markup());
  expect(getUser).not.toHaveBeenCalled();
});
