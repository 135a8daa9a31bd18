/** Helpers for the handlers of server exceptions. */
import { Deferred, type DeferredPromise } from '../../app/Deferred';
import { type ApiError, ClientErrorType } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isAppInitialized, isSignedInAppRunning } from '../appPhase';

export { isAppInitialized };
export type Handling = DeferredPromise<unknown, ApiError>;

/** Handles one kind of server exception. */
export interface ServerExceptionHandler {
  identifier?: number;
  type: string;
  /** When it resolves, the failed call succeeds with that value. It stays pending when the page is being left. */
  handleError(error: ApiError, context: ErrorContext): Handling;
}

/** The id of the topmost page; undefined before the router has started. */
export const currentPageID = (): string | undefined => globalThis.NavigationMgr?.getPage()?.id;

export const isInTheApp = () => currentPageID() !== 'login' && isSignedInAppRunning();

/** Verb and path of a call, such as "GET /auth/discover". */
export const getApiCall = ({ callParams = {} }: ErrorContext) =>
  `${callParams.type} /${callParams.apiPath}${callParams.apiMethodName}`;

export const matchesApiCall = (signature: string, context: ErrorContext) => getApiCall(context) === signature;

/** Lets the call fail with the original error. */
export const skipHandling = (error: ApiError, _context?: ErrorContext): Handling =>
  new Deferred<unknown, ApiError>().reject(error).promise();

/** Like `skipHandling`, and ignores the session in the response. */
export function skipWithoutSession(error: ApiError, context: ErrorContext): Handling {
  if (context.callParams) context.callParams.sessionProcessing = false;
  return skipHandling(error, context);
}

export const succeedWith = (value: unknown): Handling =>
  new Deferred<unknown, ApiError>().resolve(value).promise();

/** For leaving the page: the returned call stays pending. */
export function leaveBy(leave: () => void): Handling {
  leave();
  return new Deferred<unknown, ApiError>().promise();
}

/** Only the client app has the sign-in steps; the other front ends redirect the user there. */
export const continueInClient = ({ sessionID = '' }: ApiError): Handling =>
  leaveBy(() => location.assign(`/?sessionID=${encodeURIComponent(sessionID)}`));

/**
 * Repeats the call once `blocker` is resolved. If it is rejected, the call fails as aborted, which callers ignore.
 * Before the first page is shown, the app restarts instead.
 */
export function blockAndResumeIfPossible(
  blocker: DeferredPromise<unknown, unknown>,
  { callParams = {}, callOpts, repeat }: ErrorContext,
): Handling {
  const result = new Deferred<unknown, ApiError>();
  blocker
    .done(() => {
      if (!isAppInitialized()) return we.reload();
      if (repeat) {
        repeat();
        return void result.resolve();
      }
      we.api
        .call(callParams.apiMethodName ?? '', callOpts, callParams, false)
        .done(value => void result.resolve(value))
        .fail(error => void result.reject(error));
    })
    .fail(reason => {
      // The step's own screen could not be loaded: restarting could fail the same way, endlessly.
      if (reason instanceof Error) result.reject({ type: ClientErrorType.badConnection });
      else if (isAppInitialized()) result.reject({ type: ClientErrorType.aborted });
      else we.reload();
    });
  return result.promise();
}
