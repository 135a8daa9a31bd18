// @vitest-environment jsdom

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { whenTypingPauses } from './userActivity';

// Checks when waiting for a typing pause ends: after 1500 ms without a key, or early through a
// button or a submit key. The fake timers also replace `Date`, with which the code under test
// works out the time left, so advancing them moves both together. Each test begins with a key
// press, because without one there would be nothing to wait for.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const press = (init: KeyboardEventInit) =>
  document.body.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true, ...init }));

// A delay of 0 marks an action that ends the wait at once; with 1600 the pause itself must end it.
// Keys come at 0 and 1000 ms, so the check at 1500 finds 1000 + 1500 - 1500 = 1000 ms left and the
// wait ends at 2500. The action comes at 2000, so 10 ms later only the early cases have resolved.
test.each([
  ['a pause', 1600, () => {}],
  ['"Send"', 0, () => document.querySelector('button')?.click()],
  ['Ctrl+Enter', 0, () => press({ key: 'Enter', ctrlKey: true })],
  ['"Bold" and a pause', 1600, () => document.querySelector<HTMLElement>('.tox button')?.click()],
])('typing ends with %s', async (_name, delay, act) => {
  document.body.innerHTML = '<button>Send</button><div class="tox"><button>Bold</button></div>';
  press({ key: 'a' });
  const onPause = vi.fn();
  void whenTypingPauses().then(onPause);
  await vi.advanceTimersByTimeAsync(1000);
  press({ key: 'b' });
  await vi.advanceTimersByTimeAsync(1000);
  expect(onPause).not.toHaveBeenCalled();
  act();
  // An early end is itself put off with a `setTimeout`, so the timers must advance a little before
  // it shows.
  await vi.advanceTimersByTimeAsync(10);
  expect(onPause).toHaveBeenCalledTimes(delay ? 0 : 1);
  await vi.advanceTimersByTimeAsync(delay);
  expect(onPause).toHaveBeenCalledTimes(1);
});

test('whoever has just pressed "Send" has stopped typing', async () => {
  document.body.innerHTML = '<button>Send</button>';
  press({ key: 'a' });
  const onPause = vi.fn();
  // The press comes before the call, so the listeners of the wait itself cannot see it. The result
  // depends on what was recorded earlier.
  document.querySelector('button')?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  void whenTypingPauses().then(onPause);
  await vi.advanceTimersByTimeAsync(0);
  expect(onPause).toHaveBeenCalled();
});

test('whoever presses "Bold" while writing has not stopped', async () => {
  document.body.innerHTML = '<div class="tox"><button>Bold</button></div>';
  press({ key: 'a' });
  const onPause = vi.fn();
  void whenTypingPauses().then(onPause);
  await vi.advanceTimersByTimeAsync(1400);
  press({ key: 'b' });
  document.querySelector('button')?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  // This is 2400 ms after the first key. The second key, at 1400, moved the end from 1500 to 2900.
  await vi.advanceTimersByTimeAsync(1000);
  expect(onPause).not.toHaveBeenCalled();
});
