/** Lists of news that come page by page: the first is asked for, each says where the next one is. */
import { type QueryKey, useInfiniteQuery } from '@tanstack/react-query';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { EntityList } from '~/foundation/server/records';
import { queryClient } from '~/foundation/state/store/queryClient';
import { newsQueryOptions, trackedFetch } from './trackedFetch';

/** Some lists are gathered from others and know only how many entries they hold. */
export type ListPage<T> = Pick<EntityList<T>, 'total'> & Partial<EntityList<T>>;

interface PagedQueryOptions<T> {
  queryKey: QueryKey;
  /** Names the measure of the first page. */
  measure: string;
  fetchFirstPage: (signal: AbortSignal) => Promise<ListPage<T>>;
  /** Runs for each page that has arrived. */
  onLoad?: (page: ListPage<T>) => void;
  enabled?: boolean;
}

export function usePagedQuery<T>({
  queryKey,
  measure,
  fetchFirstPage,
  onLoad,
  enabled,
}: PagedQueryOptions<T>) {
  const query = useInfiniteQuery(
    {
      queryKey,
      enabled,
      ...newsQueryOptions,
      initialPageParam: null as HypermediaLink | null,
      queryFn: async ({ pageParam: next, signal }) => {
        const page = next
          ? await next.performPromise<ListPage<T>>()
          : await trackedFetch(measure, () => fetchFirstPage(signal));
        onLoad?.(page);
        return page;
      },
      getNextPageParam: page => linksStore.getAction(page, 'next'),
    },
    queryClient,
  );
  return {
    data: query.data?.pages,
    status: query.status,
    isLoading: query.isLoading,
    isError: query.isError,
    refetch: query.refetch,
    /** Resolves with whether still more can be fetched. */
    fetchMore: async () => (await query.fetchNextPage()).hasNextPage,
    canFetchMore: query.hasNextPage,
  };
}

export type PagedQuery<T> = ReturnType<typeof usePagedQuery<T>>;
