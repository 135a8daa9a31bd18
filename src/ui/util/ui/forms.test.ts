// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { HttpError, NetworkError } from '~/foundation/server/rest/errors';
import { defaultOnError, defaultOnUploadError, setBtnLoading } from './feedback';
import { eventWasPressEnter } from './focus';
import { checkMimeType } from './forms';
import { scrollTo } from './scrolling';
import { useCookieHandlingForView } from './signInHint';

// The stubs return keys and types instead of translated texts, so the tests can compare messages
// directly. Setting the platform again before each test also undoes the change to Android made
// further down.
beforeEach(() => {
  const getMarkup = (key: string, value: string) => `${key} ${value}`;
  const getErrorMarkup = ({ type }: { type: string }) => type;
  Object.assign(we, { i18n: { getMarkup, getErrorMarkup }, platform: 'web' });
});

// The second call has to return null and add no second spinner. Comparing outerHTML at the end
// also shows that disabled and the data attributes are gone, not just that the content is back.
test('a loading button cannot be activated again, and gets its content back', () => {
  const button = document.createElement('button');
  button.innerHTML = '<i>Save</i>';
  expect(setBtnLoading(button, true, 'Saving ...', true)).toBe(button);
  expect(setBtnLoading(button, true, 'Saving ...', true)).toBeNull();
  expect(button.querySelectorAll('.spinner')).toHaveLength(1);
  setBtnLoading(button, false);
  expect(button.outerHTML).toBe('<button><i>Save</i></button>');
});

test('shows no error for a request that the user has cancelled', async () => {
  defaultOnError({ type: 'req-abort-by-user' });
  defaultOnUploadError({ type: 'req-abort-by-user' });
  // The message would be loaded by a dynamic import. Without waiting for it, the missing element
  // would prove nothing.
  await vi.dynamicImportSettled();
  expect(document.querySelector('.growl')).toBeNull();
});

// The stub for error markup returns the type, so the expected texts are types: the one in the
// response body, and the one that a failed connection is converted to. Each message appears only
// after an import, hence the waiting.
test('a failed call of an API class says what the backend or the connection said', async () => {
  const getMessage = () => document.querySelector('.growl-text')?.textContent;
  defaultOnError(new HttpError('POST', '/comments', 403, '{"type":"AccessDeniedException"}'));
  await vi.waitFor(() => expect(getMessage()).toBe('AccessDeniedException'));
  defaultOnError(new NetworkError(new TypeError('Failed to fetch')));
  await vi.waitFor(() => expect(getMessage()).toBe('req-abort-bad-connection'));
});

// One case for each way through defaultOnUploadError: a listed type, the special identifier, and
// any other type. The last passes no limit, so the default upload size appears in the message.
test.each([
  [{ type: 'MalwareFoundException' }, 'MalwareFoundException'],
  [{ type: 'InvalidParameterException', identifier: 40003 }, 'InvalidParameterException'],
  [{ type: 'OtherException' }, 'error.FileUpload.possibly-too-big 25.0 MB'],
])('reports the failed upload %j as %s', async (error, message) => {
  defaultOnUploadError(error);
  const getMessage = () => document.querySelector('.growl-text')?.textContent;
  await vi.waitFor(() => expect(getMessage()).toBe(message));
});

// An empty list accepts every typed file, as "*" does, but a file without a type is refused even
// then. "image" without a subtype matches no PNG, because "png" is compared with a missing
// subtype.
test.each([
  ['image/png', 'image/*, application/pdf', true],
  ['image/png', 'image', false],
  ['image/png', 'application/pdf', false],
  ['image/png', '', true],
  ['image/png', '*', true],
  ['', '*', false],
])('a file of type %j is accepted by %j: %s', (type, accepted, result) => {
  expect(checkMimeType({ type }, accepted)).toBe(result);
});

test('ignores the key press on a picture that is followed by a click', () => {
  const press = (key: string, role: string) => {
    const target = document.createElement('div');
    target.setAttribute('role', role);
    const event = new KeyboardEvent('keydown', { key });
    // The event is never dispatched and would have no target, so one is defined on it by hand.
    Object.defineProperty(event, 'target', { value: target });
    return eventWasPressEnter(event);
  };
  expect(eventWasPressEnter(new MouseEvent('click'))).toBe(false);
  expect([press('Enter', 'img'), press(' ', 'img')]).toEqual([false, false]);
  // True means that the handler should ignore the event: Enter on a button is followed by a click,
  // and Tab is not a trigger key. Pictures get no such click, so Enter and Space count there.
  expect([press('Enter', 'button'), press('Tab', 'img')]).toEqual([true, true]);
});

test('only some sign-in views submit a form to get the session cookie', () => {
  FlagMgr.setDeployedFlags(['session_cookie']);
  const recovery = { id: 'recovery_email' };
  expect(useCookieHandlingForView({ id: 'signin' })).toBe(true);
  expect(useCookieHandlingForView(recovery, { recovery_email: { identifier: 'x' } })).toBe(true);
  expect(useCookieHandlingForView(recovery, {})).toBe(false);
  // Even the view that was accepted above is refused on Android.
  we.platform = 'android';
  expect(useCookieHandlingForView({ id: 'signin' })).toBe(false);
});

test('scrolls in steps, and stops at the target', () => {
  // The fake timers have to be in place before scrollTo schedules its steps; runAllTimers then
  // runs them without waiting.
  vi.useFakeTimers();
  const container = document.createElement('div');
  const moves: number[] = [];
  // Replaces the real scrolling: it records each step and moves scrollTop itself.
  container.scrollBy = ((_x: number, y: number) => {
    moves.push(y);
    container.scrollTop += y;
  }) as typeof container.scrollBy;
  scrollTo(container, 40);
  vi.runAllTimers();
  // The last step is shortened, so that 15 + 15 + 10 ends exactly at 40.
  expect(moves).toEqual([15, 15, 10]);
  vi.useRealTimers();
});
