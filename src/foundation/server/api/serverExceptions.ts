/**
 * Loads and calls the manager that handles some failures by showing steps to the user. Its dialogs and sign-in pages
 * belong to higher layers, so it registers itself, and is loaded with the first failure.
 */
import type { DeferredPromise } from '../../app/Deferred';
import { logger } from '../../app/logger';
import { isSignedInAppRunning } from '../appPhase';
import type { ApiError } from './ApiError';
import type { ApiCallParams, CallOptions } from './call';

export interface ErrorContext {
  callParams?: ApiCallParams;
  /** The parameters of the failed call. */
  callOpts?: CallOptions | null;
  /** The session in which the call was sent. */
  sessionID?: string;
  /** Whether the user is signed out on declining the legal terms. */
  needsLogout?: boolean;
  /** Repeats the call if it is not one of `we.api`. */
  repeat?: () => void;
}

/** When it resolves, the call succeeds with that value. It stays pending when the page is being left. */
type HandleError = (error: ApiError, context?: ErrorContext) => DeferredPromise<unknown, ApiError>;

let loadManager: (() => Promise<{ handleError: HandleError }>) | undefined;

export function registerErrorMgr(load: NonNullable<typeof loadManager>) {
  loadManager = load;
}

const ignore = () => {};

/**
 * Asks the user to sign in again; for any request that finds the session ended. While the app is starting, it does
 * nothing, as the start checks the session itself. Resolves once it is decided whether to ask.
 */
export async function reportEndedSession(sessionID?: string) {
  if (isSignedInAppRunning())
    await handleServerException({ type: 'SessionInvalidException' }, { sessionID }, ignore, ignore);
}

/**
 * Asks the user to accept new terms, for the REST client. Resolves with whether the failed request can now be repeated.
 */
export const askForTerms = (error: ApiError) =>
  new Promise<boolean>(done => {
    const giveUp = () => done(false);
    void handleServerException(error, { repeat: () => done(true) }, giveUp, giveUp);
  });

/** If the manager's bundle cannot be loaded, the call fails with the original error. */
export async function handleServerException(
  error: ApiError,
  context: ErrorContext,
  resolve: (value: unknown) => void,
  reject: (error: ApiError) => void,
) {
  const handling = await loadManager?.()
    .then(manager => ({ result: manager.handleError(error, context) }))
    .catch(failure => void logger.error('A server exception could not be handled.', failure));
  if (handling) handling.result.done(resolve).fail(reject);
  else reject(error);
}
