/** How the news are fetched: measured, and again after a failure that may pass. */
import { HttpError } from '~/foundation/server/rest/errors';
import { measureFetch } from '~/foundation/state/perf/measureFetch';
import { QUERY_STALE_TIME } from '~/foundation/state/store/newsQueries';

const MAX_RETRIES = 3;

export const newsQueryOptions = {
  staleTime: QUERY_STALE_TIME,
  // Without a connection people shall be told so, not wait for it.
  networkMode: 'always',
  // What is gone or forbidden stays so.
  retry: (failures: number, error: Error) =>
    failures < MAX_RETRIES && !(error instanceof HttpError && error.status < 500),
} as const;

export const trackedFetch = <T>(name: string, fetchRecord: () => Promise<T>): Promise<T> =>
  measureFetch(name, fetchRecord, () => 'news');
