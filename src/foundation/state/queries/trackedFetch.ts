/** The defaults of queries: fetches are measured, and retried after failures that may be temporary. */
import { HttpError } from '../../server/rest/errors';
import { measureFetch } from '../perf/measureFetch';
import { QUERY_STALE_TIME } from '../store/newsQueries';

const MAX_RETRIES = 3;

export const defaultQueryOptions = {
  staleTime: QUERY_STALE_TIME,
  // When offline, fail with a message instead of waiting for a connection.
  networkMode: 'always',
  // Client errors, such as 403 or 404, are not retried.
  retry: (failures: number, error: Error) =>
    failures < MAX_RETRIES && !(error instanceof HttpError && error.status >= 400 && error.status < 500),
} as const;

/** `pluginId` is the kind of content under which the measurement is reported. */
export const trackedFetch = <T>(name: string, fetchRecord: () => Promise<T>, pluginId = 'news'): Promise<T> =>
  measureFetch(name, fetchRecord, () => pluginId);
