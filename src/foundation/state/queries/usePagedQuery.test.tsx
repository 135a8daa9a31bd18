// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { render, setUpApp } from '~/testing';
import { linksStore } from '../../server/links/LinksStore';
import { queryClient } from '../store/queryClient';
import { type PagedQuery, usePagedQuery } from './usePagedQuery';

/**
 * Starts a reload and a request for the next page in the same turn, once in each order, and
 * expects both pages to be shown in the end. `List` keeps the hook's latest result in `query`, so
 * the test can call `refetch` and `fetchMore` from outside the component.
 */
const fetchFirstPage = vi.fn(async () => ({ total: 2, data: ['first'] }));
const next = { performPromise: async () => ({ total: 2, data: ['second'] }) };
let query: PagedQuery<string>;

function List() {
  query = usePagedQuery<string>({ queryKey: ['list'], measure: 'list', fetchFirstPage });
  return query.data?.flatMap(({ data }) => data).join();
}

test.each([
  ['reload', 'next page'],
  ['next page', 'reload'],
])('the next page is loaded if a %s is running when a %s is requested', async (...requests) => {
  setUpApp();
  queryClient.clear();
  // Only the page that begins with `first` links to a next one, so the list ends after two pages.
  vi.spyOn(linksStore, 'getAction').mockImplementation(page =>
    (page as { data: string[] }).data[0] === 'first' ? (next as never) : null,
  );
  const root = render(<List />);
  await vi.waitFor(() => expect(root.textContent).toBe('first'));
  await Promise.all(requests.map(name => (name === 'reload' ? query.refetch() : query.fetchMore())));
  await vi.waitFor(() => expect(root.textContent).toBe('first,second'));
});
