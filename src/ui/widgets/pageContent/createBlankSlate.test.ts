// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { retryLoads } from '~/foundation/runtime/retryLoads';
import { createBlankSlate } from './createBlankSlate';

// The first test needs this: without a button text of its own, the slate asks `we.i18n` for one.
beforeEach(() => {
  Object.assign(we, { i18n: { get: (key: string) => key } });
});

test('loads again when the connection is back, once, and only while it is shown', () => {
  const load = vi.fn();
  const page = document.createElement('div');
  document.body.append(page);
  page.append(createBlankSlate('Lost', load));
  retryLoads(true);
  retryLoads(true);
  // The first retry removed the slate and loaded, so the second had nothing left to call.
  expect([load.mock.calls.length, page.childElementCount]).toEqual([1, 0]);

  page.append(createBlankSlate('Lost', load));
  // The slate leaves the document along with its page, so the count stays at 1.
  page.remove();
  retryLoads(true);
  expect(load).toHaveBeenCalledTimes(1);
});

test('a button that leads elsewhere is only pressed by people', () => {
  const leave = vi.fn();
  const slate = createBlankSlate('Gone', leave, 'Back');
  document.body.append(slate);
  // The text 'Back' turns `isTemporary` off, so this slate was not registered for retries.
  retryLoads(true);
  expect(leave).not.toHaveBeenCalled();
  slate.querySelector('button')?.click();
  expect(leave).toHaveBeenCalledTimes(1);
});
