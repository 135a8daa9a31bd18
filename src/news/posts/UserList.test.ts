// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { Deferred } from '~/foundation/app/Deferred';
import { type ApiError, api } from '~/foundation/server/api';
import type { EntityList, LikeEntry, User } from '~/foundation/server/records';
import { setUp } from '../models/testNews';
import { userList } from './UserList';

// The desktop path of `show` imports the dialog dynamically, so this empty class is what
// `openDialog` constructs in these tests.
vi.mock('~/ui/widgets/dialog/Dialog', () => ({ Dialog: class {} }));
vi.mock('~/ui/widgets/growl/Growl', () => ({ Growl: class {} }));

/**
 * The second entry has no user, which leads `createEntry` to its fallback text. Both entries fit
 * in one page: the offset becomes 2, which equals `total`, so no further page is expected.
 */
const people = { data: [{ user: { id: 'u1', name: 'Ada' } as User }, {}], total: 2, offset: 0, limit: 20 };

beforeEach(() => {
  setUp();
  vi.stubGlobal('NavigationMgr', undefined);
});

/**
 * Returns the pending call, so that a test decides how the request ends. The tests share one
 * `userList`; on desktops `show` disposes of the previous list first, hence a second call requests
 * the people again.
 */
function show() {
  const call = new Deferred<EntityList<LikeEntry>, ApiError>();
  vi.spyOn(api, 'getPostLikes').mockReturnValue(call.promise());
  userList.show({ postID: 'p', type: 'likes' });
  return call;
}
const entries = () =>
  [...userList.getWidget().querySelectorAll('.user-list-item')].map(entry => [
    entry.getAttribute('href'),
    entry.lastChild?.textContent,
  ]);

test('users link to their profiles if the branch has them', () => {
  show().resolve(people as EntityList<LikeEntry>);
  expect(entries()).toEqual([
    ['/profile/u1', 'Ada'],
    [null, 'user.deleted'],
  ]);
  vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(true);
  show().resolve(people as EntityList<LikeEntry>);
  expect(entries()[0]).toEqual([null, 'Ada']);
});

test('shows an error instead of the list, unless the user closed it', () => {
  // An aborted request must leave the list empty, without a message.
  show().reject({ type: 'req-abort-by-user' });
  expect(userList.getWidget().textContent).toBe('');
  show().reject({ type: 'ServerError' });
  expect(userList.getWidget().firstChild?.textContent).toBe('userList.likes.error');
});
