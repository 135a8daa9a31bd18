// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { toUserOption } from '~/content/widgets/userProfile/UserOption';
import { buildUser, setUpApp } from '~/testing';
import { loadUsers } from './loadUsers';

test.each([
  ['editor', true],
  ['reader', false],
])('loads the next page of users; for the role "%s" with pending users: %s', async (type, hasPending) => {
  setUpApp({ user: buildUser({ role: { type } as never }) });
  // One person is loaded already, so the request must start at offset 1. The answer covers one
  // more of three, which leaves one to load: `hasMore` has to be true.
  const getUsers = vi.fn(async (_query: { filter: string }) => ({
    data: [buildUser()],
    total: 3,
    offset: 1,
  }));
  Object.assign(we, { api: { getUsers } });
  expect((await loadUsers('an', [toUserOption(buildUser())])).hasMore).toBe(true);
  const [query] = getUsers.mock.calls[0];
  expect(query).toMatchObject({ query: 'an', offset: 1 });
  // Both roles send the same request apart from the filter.
  expect(query.filter.includes('pending')).toBe(hasPending);
});
