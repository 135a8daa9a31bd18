/**
 * The seam to the manager that turns some failures into steps for the user. It needs dialogs and sign-in pages,
 * which stand above this code, so it registers itself and is loaded with the first failure.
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
  /** Declining the legal terms signs the user out. */
  needsLogout?: boolean;
}

/** Resolved: the call counts as successful with that value. Pending for ever: the page is being left. */
type HandleError = (error: ApiError, context?: ErrorContext) => DeferredPromise<unknown, ApiError>;

let loadManager: (() => Promise<{ handleError: HandleError }>) | undefined;

export function registerErrorMgr(load: NonNullable<typeof loadManager>) {
  loadManager = load;
}

const ignore = () => {};

/** The person has to sign in again, whichever call has met the end of the session. The start notices it by itself. */
export function reportEndedSession() {
  if (isSignedInAppRunning())
    void handleServerException({ type: 'SessionInvalidException' }, {}, ignore, ignore);
}

/** Without the manager (its bundle is lost) the failure stands as it is. */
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
