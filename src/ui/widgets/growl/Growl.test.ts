// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import type { GrowlMessage } from '~/foundation/app/growlStore';
import { Growl } from './Growl';

beforeEach(() => {
  vi.useFakeTimers();
  const getErrorMessage = ({ type = 'unknown-error' }) => `error.${type}`;
  Object.assign(we, { i18n: { getErrorMessage } });
});

test.each<[GrowlMessage, string]>([
  ['<span>Saved</span>', '<span>Saved</span>'],
  [{}, 'error.unknown-error'],
  [{ type: 'InvalidURLException' }, 'error.InvalidURLException'],
  ['No <img src="x" onerror="alert(1)">', 'No <img src="x">'],
])('shows the message %j', (message, html) => {
  expect(new Growl(message).querySelector('.growl-text')?.innerHTML).toBe(html);
});

test('closes after a while, on click or when another message opens; a sticky one only for another', () => {
  const shown = () => document.querySelectorAll('.growl').length;
  Growl('Saved', { duration: 2000 });
  vi.advanceTimersByTime(1900);
  expect(shown()).toBe(1);
  vi.advanceTimersByTime(400);
  expect(shown()).toBe(0);
  const sticky = Growl('Saving ...', { sticky: true, hideOnClick: false });
  sticky.click();
  vi.advanceTimersByTime(60_000);
  expect(shown()).toBe(1);
  const next = Growl('Saved');
  expect([sticky.isConnected, next.isConnected]).toEqual([false, true]);
  next.click();
  vi.advanceTimersByTime(300);
  expect(shown()).toBe(0);
});
