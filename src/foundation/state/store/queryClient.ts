/** The page's query cache: the backend's records that the newer screens have loaded. */
import { QueryClient } from '@tanstack/react-query';
import { NewsQueryKey, QUERY_STALE_TIME } from './newsQueries';

export const queryClient = new QueryClient();

for (const key of Object.values(NewsQueryKey))
  queryClient.setQueryDefaults([key], { staleTime: QUERY_STALE_TIME });
