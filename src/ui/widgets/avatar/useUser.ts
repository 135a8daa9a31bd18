/** Loads a colleague's record once for all components that show the person. */
import { type UseQueryOptions, useQuery } from '@tanstack/react-query';
import type { Id, User } from '~/foundation/server/records';
import { UsersApi } from '~/foundation/server/rest/UsersApi';
import { defaultQueryOptions } from '~/foundation/state/queries/trackedFetch';
import { queryClient } from '~/foundation/state/store/queryClient';

/**
 * In ms: 600,000 / 60,000 = 10 minutes, during which components that mount later use the cached
 * record without a new request.
 */
const FRESH_FOR = 600_000;
const usersApi = new UsersApi();

/**
 * The caller's options are spread before the key, the function and the stale time, so they cannot
 * replace these. A missing id also overrides `enabled: true`.
 */
export const useUser = (id?: Id | null, options?: Partial<UseQueryOptions<User | null>>) =>
  useQuery<User | null>(
    {
      retry: defaultQueryOptions.retry,
      ...options,
      ...(!id && { enabled: false }),
      queryKey: ['users', id],
      queryFn: ({ signal }) => (id ? usersApi.getUser(id, signal) : null),
      staleTime: FRESH_FOR,
    },
    queryClient,
  );
