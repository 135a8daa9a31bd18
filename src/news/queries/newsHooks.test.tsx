// @vitest-environment jsdom
import { focusManager } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import type { Comment, EntityList } from '~/foundation/server/records';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { QUERY_STALE_TIME } from '~/foundation/state/store/newsQueries';
import { render, setUpApp } from '~/testing';
import { useComment, usePostComments } from './newsHooks';

const Entry = ({ id }: { id: string }) => useComment(id).data?.text;
const Thread = () =>
  usePostComments('p').data?.flatMap(({ data = [] }) => data.map(({ id }) => <Entry key={id} id={id} />));

test('returning to the tab reloads the list of comments, and none of them singly', async () => {
  setUpApp();
  let text = 'first';
  const getList = vi
    .spyOn(NewsApi.prototype, 'getPostComments')
    .mockImplementation(async () => ({ total: 1, data: [{ id: 'c', text }] }) as EntityList<Comment>);
  const getComment = vi.spyOn(NewsApi.prototype, 'getComment').mockRejectedValue(new Error('not needed'));
  const root = render(<Thread />);
  await vi.waitFor(() => expect(root.textContent).toBe('first'));

  const later = Date.now() + QUERY_STALE_TIME + 1;
  vi.spyOn(Date, 'now').mockReturnValue(later);
  text = 'changed';
  focusManager.setFocused(false);
  focusManager.setFocused(true);
  await vi.waitFor(() => expect(root.textContent).toBe('changed'));
  expect([getList.mock.calls.length, getComment.mock.calls.length]).toEqual([2, 0]);
});
