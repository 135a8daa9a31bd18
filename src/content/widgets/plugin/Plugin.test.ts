// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import '~/foundation/server/api';
import { HttpError, NetworkError } from '~/foundation/server/rest/errors';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { buildInstallation, setUpApp } from '~/testing';
import pluginUtil from '../../plugins/util';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';

/**
 * Follows plugin widgets from stored markup to the loaded iframe, and back to markup through the
 * editor. The request for the installation is mocked for all tests: `beforeEach` restores an
 * answer with a working URL, and single tests replace it with another answer or an error. The
 * frame gets its URL asynchronously, so the tests wait for it with `vi.waitFor`.
 */
const markup = (more = {}) => widgetMarkup('Plugin', { 'conf-installation-id': 'i1', ...more });
/**
 * The spy sits on the prototype, so it applies to whichever instance the code under test creates.
 */
const getById = vi.spyOn(InstallationsApi.prototype, 'getById');
const withFrontend = (href: string) => buildInstallation({ links: { frontend: { href, method: 'GET' } } });
const heights = { 'conf-height': '300', 'conf-height-mobile': '200' };

beforeEach(() => {
  setUpApp();
  // The reset removes rejections that an earlier test has set, which would otherwise leak into the
  // next one.
  getById.mockReset().mockResolvedValue(withFrontend('https://plugin.example/'));
});

// A second entry in a row is the markup expected after saving. A missing mobile height is filled
// with the normal one, here 250, and disabled interaction also disables scrolling.
test.each([
  [
    markup({
      ...heights,
      title: 'Faults',
      'conf-disable-interaction': 'false',
      'conf-disable-scrolling': 'true',
    }),
  ],
  [markup({ 'conf-height': '250' }), markup({ 'conf-height': '250', 'conf-height-mobile': '250' })],
  [
    markup({ ...heights, 'conf-disable-interaction': 'true' }),
    markup({ ...heights, 'conf-disable-interaction': 'true', 'conf-disable-scrolling': 'true' }),
  ],
  ['<plugin-block installation-id="i1" height="300" disable-scrolling="true" on-card="true"></plugin-block>'],
])('stored markup survives the editor: %s', (stored, expected?: string) => expectRoundTrip(stored, expected));

// The expected values are height, pointer events and scrolling. Without a mobile height the phone
// uses 250, and the unreadable height "tall" ends in the default of 400.
test.each([
  ['desktop', {}, ['400px', '', 'auto']],
  ['phone', heights, ['200px', '', 'auto']],
  ['phone', { 'conf-height': '250', 'conf-disable-scrolling': 'true' }, ['250px', '', 'no']],
  ['desktop', { 'conf-height': 'tall', 'conf-disable-interaction': 'true' }, ['400px', 'none', 'no']],
] as const)(
  'sets height and interaction of the frame on a %s with %j',
  async (device, settings, expected) => {
    setUpApp({ device });
    const frame = (await renderContent(markup(settings))).querySelector('iframe')!;
    expect([frame.style.height, frame.style.pointerEvents, frame.getAttribute('scrolling')]).toEqual(
      expected,
    );
    await vi.waitFor(() => expect(frame.src).toBe('https://plugin.example/'));
  },
);

test('sets the sandbox of a plugin before its page loads', async () => {
  vi.spyOn(we.authMgr, 'getPlugin').mockReturnValue({ id: 'survey', sandboxed: true });
  getById.mockResolvedValue({ ...withFrontend('https://plugin.example/'), pluginID: 'survey' });
  const limits: [boolean, boolean][] = [];
  // Records, at the moment of the call, whether the frame already has a `src`. The expected
  // `false` proves the order, and the single entry proves that the call happens once.
  vi.spyOn(pluginUtil, 'setSandboxParams').mockImplementation((tokens, frame) => {
    limits.push([tokens.includes('allow-scripts'), frame.hasAttribute('src')]);
  });
  const frame = (await renderContent(markup())).querySelector('iframe')!;
  await vi.waitFor(() => expect(frame.src).toBe('https://plugin.example/'));
  expect(limits).toEqual([[true, false]]);
});

/**
 * With this body the 404 leads to the advice to contact the administrator, whereas the 400 with an
 * empty body points to support.
 */
const gone = '{"type":"NotFoundException"}';

// In the last row the request succeeds, but its script URL must be refused like a failed request.
test.each([
  ['', () => {}, 'Missing plugin id.'],
  ['i1', () => getById.mockRejectedValue(new HttpError('GET', '', 404, gone)), 'Contact your administrator'],
  ['i1', () => getById.mockRejectedValue(new HttpError('GET', '', 400, '')), 'contact our support.'],
  ['i1', () => getById.mockResolvedValue(withFrontend('javascript:alert(1)')), 'Contact your administrator'],
])('shows an error instead of a frame that cannot be loaded (%#)', async (id, prepare, text) => {
  prepare();
  const root = await renderContent(markup({ 'conf-installation-id': id }));
  await vi.waitFor(() => expect(root.textContent).toContain(text));
  expect(root.querySelector('iframe')).toBeNull();
});

test('loads the frame after a loss of connection', async () => {
  // Only the first request fails. The next one gets the answer set in `beforeEach`, so the
  // `online` event alone has to trigger the second attempt.
  getById.mockRejectedValueOnce(new NetworkError(new TypeError('Failed to fetch')));
  const root = await renderContent(markup());
  await vi.waitFor(() => expect(root.textContent).toContain('connection'));
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(root.querySelector('iframe')?.src).toBe('https://plugin.example/'));
});
