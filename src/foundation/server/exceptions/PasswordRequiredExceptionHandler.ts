/** The backend requires a new password before the session can continue. */
import { zura } from '../../app/zura';
import { LocalStore } from '../../state/storage/LocalStore';
import { type ApiError, ClientErrorType } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isAppInitialized } from '../appPhase';
import { authMgr } from '../session/authMgr';
import { reloadPage } from './reloadPage';
import {
  continueInClient,
  getApiCall,
  type Handling,
  isInTheApp,
  type ServerExceptionHandler,
  skipHandling,
  succeedWith,
} from './util';

const enforcedKey = 'enforce-change-password';
/** The sign-in pages handle the failures of the first two themselves; tracking must not open anything. */
const leftAlone = ['POST /api/recoveries', 'POST /api/sessions', 'POST /tracking/event'];

function handleError(error: ApiError, context: ErrorContext): Handling {
  const call = getApiCall(context);
  if (leftAlone.includes(call)) return skipHandling(error, context);
  if (authMgr.isPrivilegedArea()) return continueInClient(error);
  if (isInTheApp()) {
    // Already requested: the sign-in page is about to be shown, and reloading again would never end.
    if (LocalStore.getItem(enforcedKey) && !globalThis.NavigationMgr?.getPage())
      return skipHandling(error, context);
    LocalStore.setItem(enforcedKey, true);
    reloadPage();
    // If the user stays, because something could not be kept, the editor can be used again.
    return skipHandling({ type: ClientErrorType.aborted });
  }
  if (call === 'GET /auth/discover' && !isAppInitialized()) {
    LocalStore.setItem(enforcedKey, true);
    // The password is changed in the session of the exception, which may differ from the stored one.
    if (error.sessionID && error.sessionID !== authMgr.getSessionID())
      authMgr.applyTemporarySessionInfo(error);
    return succeedWith(error);
  }
  return skipHandling(error, context);
}

export const PasswordRequiredExceptionHandler: ServerExceptionHandler = {
  identifier: 403042,
  type: 'PasswordRequiredException',
  handleError,
};

declare global {
  interface TrovaneErrors {
    PasswordRequiredExceptionHandler: ServerExceptionHandler;
  }
}
zura.deploy('trovane.errors.PasswordRequiredExceptionHandler', () => PasswordRequiredExceptionHandler);
