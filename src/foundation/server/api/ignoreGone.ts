/**
 * For a request that deletes a record: it also succeeds if the record is gone already, because the response to the first
 * attempt was lost or a colleague was faster.
 */
import type { ApiError } from './ApiError';

/** Returns the same kind of promise. */
export const ignoreGone = <Call extends PromiseLike<unknown>>(call: Call): Call =>
  call.then(null, (error: ApiError | undefined) => {
    if (error?.type !== 'NotFoundException') throw error;
    return null;
  }) as PromiseLike<unknown> as Call;
