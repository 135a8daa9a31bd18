/** How queries fetch: measured, and retried after a failure that may be temporary. */
import { HttpError } from '../../server/rest/errors';
import { measureFetch } from '../perf/measureFetch';
import { QUERY_STALE_TIME } from '../store/newsQueries';

const MAX_RETRIES = 3;

export const defaultQueryOptions = {
  staleTime: QUERY_STALE_TIME,
  // Offline, fail with a message instead of waiting for a connection.
  networkMode: 'always',
  // What is gone or forbidden stays so.
  retry: (failures: number, error: Error) =>
    failures < MAX_RETRIES && !(error instanceof HttpError && error.status < 500),
} as const;

/** `pluginId` is the kind of content that the measure is filed under. */
export const trackedFetch = <T>(name: string, fetchRecord: () => Promise<T>, pluginId = 'news'): Promise<T> =>
  measureFetch(name, fetchRecord, () => pluginId);
