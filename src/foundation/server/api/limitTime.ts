/**
 * Ends a request that never gets a response, such as on a connection that has broken without notice. It then fails like
 * any lost connection.
 */
import { Deferred } from '../../app/Deferred';
import { type ApiError, ClientErrorType } from './ApiError';
import { type ApiCall, abortCall } from './call';

/**
 * In ms. `createOnce` may search, send, and search again, which takes up to 35 + 70 + 35 = 140 s. That must be less than
 * another tab waits for an `Outbox` that is still sending (`MAX_WAIT`, 150 s), or the other tab sends a second time.
 */
const SEND_LIMIT = 70_000;
const SEARCH_LIMIT = 35_000;

/** Aborts only the calls of `we.api`. */
export function limitTime<T>(call: PromiseLike<T>, limit = SEND_LIMIT): ApiCall<T> {
  const limited = new Deferred<T, ApiError>();
  const timer = setTimeout(() => {
    limited.reject({ type: ClientErrorType.badConnection });
    abortCall(call);
  }, limit);
  call.then(
    value => {
      clearTimeout(timer);
      limited.resolve(value as never);
    },
    error => {
      clearTimeout(timer);
      limited.reject(error);
    },
  );
  return limited.promise();
}

export type SharedLimit = <T>(call: PromiseLike<T>) => ApiCall<T>;

/** For all requests of one search. */
export function limitSearch(): SharedLimit {
  const end = Date.now() + SEARCH_LIMIT;
  return call => limitTime(call, end - Date.now());
}
