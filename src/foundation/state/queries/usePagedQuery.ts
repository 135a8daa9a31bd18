/** A query for a list that loads page by page: the caller fetches the first page, and each page links to the next. */
import { type QueryKey, useInfiniteQuery } from '@tanstack/react-query';
import type { HypermediaLink } from '../../server/links/HypermediaLink';
import { linksStore } from '../../server/links/LinksStore';
import type { EntityList } from '../../server/records';
import { queryClient } from '../store/queryClient';
import { defaultQueryOptions, trackedFetch } from './trackedFetch';

/** Some lists are collected from others and only know their `total`. */
export type ListPage<T> = Pick<EntityList<T>, 'total'> & Partial<EntityList<T>>;

export interface PagedQueryOptions<T> {
  queryKey: QueryKey;
  /** The name under which loading the first page is measured. */
  measure: string;
  /** The kind of content under which the measurement is reported; by default news. */
  pluginId?: string;
  fetchFirstPage: (signal: AbortSignal) => Promise<ListPage<T>>;
  /** Called for each loaded page, with the time at which it was requested. */
  onLoad?: (page: ListPage<T>, requested: number) => void;
  /** Called when a further page could not be loaded; the loaded ones stay. */
  onFetchMoreError?: (error: Error) => void;
  enabled?: boolean;
}

/**
 * Whether the last request of a list that is still shown was a reload: `fetchNextPage` joins one that is running, and is
 * replaced by one that begins.
 */
function wasReloaded(queryKey: QueryKey): boolean {
  const query = queryClient.getQueryCache().find({ queryKey });
  return !!query?.isActive() && !query.state.fetchMeta?.fetchMore;
}

export function usePagedQuery<T>({
  queryKey,
  measure,
  pluginId,
  fetchFirstPage,
  onLoad,
  onFetchMoreError,
  enabled,
}: PagedQueryOptions<T>) {
  const query = useInfiniteQuery(
    {
      queryKey,
      enabled,
      ...defaultQueryOptions,
      initialPageParam: null as HypermediaLink | null,
      queryFn: async ({ pageParam: next, signal }) => {
        const requested = Date.now();
        const page = next
          ? await next.performPromise<ListPage<T>>()
          : await trackedFetch(measure, () => fetchFirstPage(signal), pluginId);
        onLoad?.(page, requested);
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
    error: query.error,
    refetch: query.refetch,
    /** Resolves with whether there are more pages. */
    fetchMore: async () => {
      const load = () => query.fetchNextPage({ cancelRefetch: false });
      let result = await load();
      while (result.isSuccess && result.hasNextPage && wasReloaded(queryKey)) result = await load();
      if (result.isFetchNextPageError) onFetchMoreError?.(result.error);
      return result.hasNextPage;
    },
    canFetchMore: query.hasNextPage,
  };
}

export type PagedQuery<T> = ReturnType<typeof usePagedQuery<T>>;
