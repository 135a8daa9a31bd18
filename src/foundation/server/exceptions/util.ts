/** What the handlers of server exceptions ask about the app and the failed call. */
import { Deferred, type DeferredPromise } from '../../app/Deferred';
import { type ApiError, ClientErrorType } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isAppInitialized, isSignedInAppRunning } from '../appPhase';

export { isAppInitialized };
export type Handling = DeferredPromise<unknown, ApiError>;

/** One kind of server exception that the user can settle. */
export interface ServerExceptionHandler {
  identifier?: number;
  type: string;
  /** Resolved: the failed call counts as successful. Pending for ever: the page is being left. */
  handleError(error: ApiError, context: ErrorContext): Handling;
}

/** The topmost page; none before the router has started. */
export const currentPageID = (): string | undefined => globalThis.NavigationMgr?.getPage()?.id;

export const isInTheApp = () => currentPageID() !== 'login' && isSignedInAppRunning();

/** Names a call by verb and path, such as "GET /auth/discover". */
export const getApiCall = ({ callParams = {} }: ErrorContext) =>
  `${callParams.type} /${callParams.apiPath}${callParams.apiMethodName}`;

export const matchesApiCall = (signature: string, context: ErrorContext) => getApiCall(context) === signature;

/** The call fails as it did. */
export const skipHandling = (error: ApiError, _context?: ErrorContext): Handling =>
  new Deferred<unknown, ApiError>().reject(error).promise();

/** The same, and a session that comes with the response is left alone. */
export function skipWithoutSession(error: ApiError, context: ErrorContext): Handling {
  if (context.callParams) context.callParams.sessionProcessing = false;
  return skipHandling(error, context);
}

export const succeedWith = (value: unknown): Handling =>
  new Deferred<unknown, ApiError>().resolve(value).promise();

/** The page is being left, so nobody hears of the call again. */
export function leaveBy(leave: () => void): Handling {
  leave();
  return new Deferred<unknown, ApiError>().promise();
}

/** Steps of the sign-in belong to the client app; the other front ends send the user there. */
export const continueInClient = ({ sessionID = '' }: ApiError): Handling =>
  leaveBy(() => location.assign(`/?sessionID=${encodeURIComponent(sessionID)}`));

/**
 * Repeats the call once `blocker` is resolved; otherwise it counts as aborted, which callers pass over. Before the
 * first page, the whole start is repeated instead.
 */
export function blockAndResumeIfPossible(
  blocker: DeferredPromise<unknown, unknown>,
  { callParams = {}, callOpts }: ErrorContext,
): Handling {
  const result = new Deferred<unknown, ApiError>();
  blocker
    .done(() => {
      if (!isAppInitialized()) return we.reload();
      we.api
        .call(callParams.apiMethodName ?? '', callOpts, callParams, false)
        .done(value => void result.resolve(value))
        .fail(error => void result.reject(error));
    })
    .fail(reason => {
      // The step's own screen is lost: a new start would lose it again, and again.
      if (reason instanceof Error) result.reject({ type: ClientErrorType.badConnection });
      else if (isAppInitialized()) result.reject({ type: ClientErrorType.aborted });
      else we.reload();
    });
  return result.promise();
}
