// @vitest-environment jsdom

import { beforeEach, expect, test, vi } from 'vitest';
import type { GrowlMessage } from '~/foundation/app/growlStore';
import { markup } from '~/foundation/app/markup';
import { Growl } from './Growl';

// The fake clock has to be installed before a message starts its timer. The stub returns the error
// type in its text, so the expected values show which type was looked up.
beforeEach(() => {
  vi.useFakeTimers();
  const getErrorMarkup = ({ type = 'unknown-error' }) => `error.${type}`;
  Object.assign(we, { i18n: { getErrorMarkup } });
});

// Markup is shown as it is, apart from the event handler attribute in the last row, whereas an
// object is turned into an error text, with or without a type.
test.each<[GrowlMessage, string]>([
  [markup`<span>Saved</span>`, '<span>Saved</span>'],
  [{}, 'error.unknown-error'],
  [{ type: 'InvalidURLException' }, 'error.InvalidURLException'],
  [markup`No <img src="x" onerror="alert(1)">`, 'No <img src="x">'],
])('shows the message %j', (message, html) => {
  expect(new Growl(message).querySelector('.growl-text')?.innerHTML).toBe(html);
});

test('stays while the pointer moves over it, but not if it appears under the pointer', () => {
  const growl = Growl(markup`Saved`, { duration: 2000 });
  growl.dispatchEvent(new MouseEvent('mouseenter'));
  // This movement is what holds the message, far beyond its 2000 ms. The second `mouseenter` has
  // none after it, so the message is gone 2300 ms after the pointer left.
  growl.dispatchEvent(new MouseEvent('mousemove'));
  vi.advanceTimersByTime(9000);
  expect(growl.isConnected).toBe(true);
  growl.dispatchEvent(new MouseEvent('mouseleave'));
  growl.dispatchEvent(new MouseEvent('mouseenter'));
  vi.advanceTimersByTime(2300);
  expect(growl.isConnected).toBe(false);
});

test('closes after a while, on click or when another message opens; a sticky one only for another', () => {
  const shown = () => document.querySelectorAll('.growl').length;
  Growl(markup`Saved`, { duration: 2000 });
  vi.advanceTimersByTime(1900);
  expect(shown()).toBe(1);
  // 2300 ms in total: the duration and 300 ms for closing.
  vi.advanceTimersByTime(400);
  expect(shown()).toBe(0);
  const sticky = Growl(markup`Saving ...`, { sticky: true, hideOnClick: false });
  sticky.click();
  vi.advanceTimersByTime(60_000);
  expect(shown()).toBe(1);
  const next = Growl(markup`Saved`);
  // No time passes before this check, so the new message must remove the old one at once.
  expect([sticky.isConnected, next.isConnected]).toEqual([false, true]);
  next.click();
  vi.advanceTimersByTime(300);
  expect(shown()).toBe(0);
});
