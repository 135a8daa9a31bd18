// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { testConfig } from '~/foundation/app/testConfig';
import { startSettings } from '../settings';
import { ErrorHandler } from './ErrorHandler';

/**
 * Hoisted above the mocks below, so that their factories can use these objects. The user is one
 * shared object: a test sets its primary address, and the mocked getUser returns it.
 */
const { trackActivity, Dialog, user } = vi.hoisted(() => ({
  trackActivity: vi.fn(),
  Dialog: vi.fn(),
  user: { emails: { primary: '' } },
}));
vi.mock('~/foundation/server/ActivityTracker', () => ({
  ActivityTracker: { EVENTS: { ERROR: 'client error' }, trackActivity },
}));
vi.mock('~/foundation/server/session/authMgr', () => ({
  authMgr: { getUser: () => user, getBranch: () => undefined, hasOnboardingConfig: () => true },
}));
vi.mock('~/ui/widgets/dialog/Dialog', () => ({ Dialog }));

beforeEach(() => vi.clearAllMocks());

test("reports uncaught errors and rejections once, without the page's origin", async () => {
  ErrorHandler.register();
  ErrorHandler.register();
  const error = new Error('broken');
  // The origin in the stack lets the test see that it is cut out, which leaves
  // "/static/js/index.js:1:2".
  error.stack = `Error: broken\n    at run (${location.origin}/static/js/index.js:1:2)`;
  window.onerror?.('thrown text', `${location.origin}/static/js/index.js`, 1, 2);
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: error }));
  // A reason without a message is dropped, so three events lead to two reports.
  window.dispatchEvent(
    Object.assign(new Event('unhandledrejection'), { reason: { type: 'req-abort-by-user' } }),
  );
  // The window handlers do not return their promise, so the test has to wait for the reports.
  await vi.waitFor(() => expect(trackActivity).toHaveBeenCalledTimes(2));
  const records = trackActivity.mock.calls.map(([, record]) => record);
  expect(records).toMatchObject([
    {
      errorID: 'thrown text',
      errorLine: 1,
      errorStack: [],
      errorNavHistory: '',
      errorHasOnboardingConfig: true,
    },
    { errorID: 'broken', errorStack: ['Error: broken', '    at run (/static/js/index.js:1:2)'] },
  ]);
  // No NavigationMgr exists here. Reading it throws, and the record then lacks the key altogether.
  expect('errorHasSidebar' in records[0]).toBe(false);
});

test.each([
  ['dev@Maker.example', 'test', true],
  ['tester1@maker.example', 'test', false],
  ['dev@maker.example', 'live', false],
  ['ada@kvor.example', 'test', false],
] as const)('%s on a "%s" system sees errors: %s', async (address, type, sees) => {
  Object.assign(startSettings, { staffMailDomains: ['maker.example'], testerMailDomain: 'maker.example' });
  testConfig.system.type = type;
  user.emails.primary = address;
  // Address and type are part of the file name because the handler remembers errors across tests.
  // With equal arguments, the later rows would be dropped as duplicates and show no dialog for the
  // wrong reason.
  await ErrorHandler.handleWindowErrors('<b>broken', `/${address}/${type}/index.js`, 3);
  expect(Dialog.mock.calls).toEqual(
    sees ? [[{ headline: 'Unknown client error', content: '&lt;b&gt;broken<br>index.js:3' }]] : [],
  );
});

test('an error on a timer is reported once, and varying ones only up to a limit', async () => {
  const fail = (message: string) => ErrorHandler.handleWindowErrors(message, '/company.js', 1, 2);
  await Promise.all(Array.from({ length: 9 }, () => fail('on a timer')));
  expect(trackActivity).toHaveBeenCalledTimes(1);
  // Six errors from the tests above and the timer error count towards the limit of 20, so 13 of
  // these 99 still get through.
  await Promise.all(Array.from({ length: 99 }, (_, index) => fail(`number ${index}`)));
  expect(trackActivity.mock.calls.length).toBeLessThan(30);
});
