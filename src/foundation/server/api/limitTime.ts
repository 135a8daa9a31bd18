/**
 * Ends a request that never gets a response, such as on a connection that has broken without notice. It then fails like
 * any lost connection.
 */
import { Deferred } from '../../app/Deferred';
import { type ApiError, ClientErrorType } from './ApiError';
import { type ApiCall, abortCall } from './call';

/** In ms. Shorter than another tab waits for an `Outbox` that is still sending. */
const TIME_LIMIT = 40_000;

/** Aborts only the calls of `we.api`. */
export function limitTime<T>(call: PromiseLike<T>): ApiCall<T> {
  const limited = new Deferred<T, ApiError>();
  const timer = setTimeout(() => {
    limited.reject({ type: ClientErrorType.badConnection });
    abortCall(call);
  }, TIME_LIMIT);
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
