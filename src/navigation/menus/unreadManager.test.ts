// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { MenuItem } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import { unreadManager } from './unreadManager';

const refresh = vi.spyOn(we.authMgr, 'refreshMenu');
const call = vi.spyOn(we.api, 'call');
const marker = (ref: string) => ({ ref, links: { delete: { href: `https://api.test/api/unread/${ref}` } } });
const root = (label?: string) => ({ unreadMarker: label && { label } }) as unknown as MenuItem;

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  refresh.mockReset().mockImplementation(() => new Deferred<undefined>().resolve(undefined).promise());
  call.mockReset().mockImplementation(() => new Deferred<null>().resolve(null).promise() as never);
});
afterEach(() => {
  vi.runAllTimers();
  vi.useRealTimers();
});

test('reloads the menu once for many changes, a second after the last request', () => {
  authMgr.emit('menuChanged', []);
  for (let i = 0; i < 20; i += 1) unreadManager.discoveredUnreadMarker(marker('a'));
  vi.advanceTimersByTime(990);
  expect(refresh).not.toHaveBeenCalled();
  vi.advanceTimersByTime(10);
  expect(refresh).toHaveBeenCalledTimes(1);

  vi.advanceTimersByTime(300);
  unreadManager.pollUnreads();
  vi.advanceTimersByTime(690);
  expect(refresh).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(20);
  expect(refresh).toHaveBeenCalledTimes(2);
});

test('marks an entry as read through its link, and reloads the counts', () => {
  expect(unreadManager.markRead('unknown')).toBe(false);
  unreadManager.discoveredUnreadMarker(marker('b'));
  vi.runAllTimers();
  refresh.mockClear();
  expect(unreadManager.markRead('b')).toBe(true);
  expect(call.mock.calls.map(([path]) => path)).toEqual(['api/unread/b']);
  vi.advanceTimersByTime(1000);
  expect(refresh).toHaveBeenCalled();
});

test('reloads the menu once more if something was read while it was loading', () => {
  const running = new Deferred<undefined>();
  refresh.mockImplementationOnce(() => running.promise());
  unreadManager.discoveredUnreadMarker(marker('c'));
  vi.advanceTimersByTime(1000);
  unreadManager.markRead('c');
  unreadManager.markAsRead(marker('c'));
  unreadManager.discoveredUnreadMarker(marker('c'));
  expect(refresh).toHaveBeenCalledTimes(1);

  running.resolve(undefined);
  vi.advanceTimersByTime(1000);
  expect(refresh).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(5000);
  expect(refresh).toHaveBeenCalledTimes(2);
});

test('updates the global count with the menu, and reports each change once', () => {
  const heard = vi.fn();
  unreadManager.on('hasUnreadsChanged', heard);
  for (const label of ['12', '12', '99+', undefined]) authMgr.emit('menuRefreshed', root(label));
  unreadManager.toggleUnseenNotifications(true);
  unreadManager.toggleUnseenNotifications(true);
  expect(heard.mock.calls.map(([{ oldValue, newValue }]) => [oldValue, newValue])).toEqual([
    [undefined, '12'],
    ['12', '99+'],
    ['99+', undefined],
    [undefined, undefined],
  ]);
  authMgr.emit('menuRefreshed', root('99+'));
  expect(unreadManager.getGlobalUnreadCountNumber()).toBe(99);
});
