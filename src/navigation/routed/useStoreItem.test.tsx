// @vitest-environment jsdom
import { Provider } from 'react-redux';
import { afterEach, expect, test, vi } from 'vitest';
import type { Installation } from '~/foundation/server/records';
import { HttpError } from '~/foundation/server/rest/errors';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import '~/foundation/server/session/authMgr';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { ActionTypes } from '~/foundation/state/store/actionTypes';
import { store } from '~/foundation/state/store/store';
import { useInstallation, useLatestInstallation } from './storeItems';

/**
 * `Sample` runs a hook and logs each change of its state in `states`, and `becomes` waits until
 * the whole log equals the expected one, so an additional or skipped state fails the test.
 * `getById` is mocked on the prototype, because `fetchInstallation` creates a new API object for
 * each request. The store is shared by both tests, which therefore use different IDs.
 */
const container = document.createElement('div');
afterEach(() => void unmount(container));

const installation = (id: string) => ({ id, pluginID: 'news' }) as Installation;
const states: string[] = [];
let refresh: () => Promise<void>;
let isError = false;

function Sample({ id, useItem }: { id?: string; useItem: typeof useInstallation }) {
  const item = useItem(id);
  // Copied out during rendering, so that the tests can call `refresh` and read the flag.
  ({ refresh, isError } = item);
  // A record counts before an error: if reloading a cached one fails, the state remains its ID.
  const state = item.result?.id ?? (item.isError ? 'failed' : item.isLoading ? 'loading' : 'missing');
  // Further renders in the same state are not logged.
  if (states.at(-1) !== state) states.push(state);
  return null;
}
const show = (id?: string, useItem = useInstallation) =>
  mount(
    container,
    <Provider store={store}>
      <Sample id={id} useItem={useItem} />
    </Provider>,
  );
const becomes = (...expected: string[]) => vi.waitFor(() => expect(states).toEqual(expected));

test('is loading from the first render on, and again after the id or the cache changes', async () => {
  const getById = vi.spyOn(InstallationsApi.prototype, 'getById');
  getById.mockImplementation(async id => installation(id) as never);
  show();
  // Without an ID the request ends with no record and never calls `getById`.
  await becomes('loading', 'missing');
  show('a');
  await becomes('loading', 'missing', 'loading', 'a');
  // Removes `a` from the store, so the hook loads it again.
  store.dispatch({ type: ActionTypes.INSTALLATION_FLUSH });
  await becomes('loading', 'missing', 'loading', 'a', 'loading', 'a');

  states.length = 0;
  getById.mockRejectedValueOnce(new Error('lost'));
  show('b');
  await becomes('loading', 'failed');
  // Twice for `a`, before and after the flush, and once for `b`.
  expect(getById).toHaveBeenCalledTimes(3);
  // No second `loading` is expected, because a request for `b` has already ended and the hook
  // remembers that.
  await refresh();
  await becomes('loading', 'failed', 'b');
});

test('loads a cached record again, which stays unless the backend says that it is gone', async () => {
  // The reset clears the calls counted in the first test.
  const getById = vi.spyOn(InstallationsApi.prototype, 'getById').mockReset();
  const fail = (status: number, type: string) =>
    getById.mockRejectedValueOnce(new HttpError('GET', '', status, JSON.stringify({ type })));
  getById.mockResolvedValueOnce(installation('c') as never);
  states.length = 0;
  show('c', useLatestInstallation);
  await becomes('loading', 'c');
  // Nothing was cached at first, so `useLatestInstallation` did not add a second request.
  expect(getById).toHaveBeenCalledOnce();

  unmount(container);
  // Must be set before mounting, which starts the reload of the cached `c`.
  fail(503, 'ServiceUnavailableException');
  show('c', useLatestInstallation);
  await vi.waitFor(() => expect(getById).toHaveBeenCalledTimes(2));
  await becomes('loading', 'c');
  fail(404, 'NotFoundException');
  await refresh();
  // The log cannot show this, because `c` is still in the store and its ID hides the error.
  await vi.waitFor(() => expect(isError).toBe(true));
});
