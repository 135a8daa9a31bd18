/** The backend requires a new password before the session can continue. */
import { zura } from '../../app/zura';
import { whenTypingPauses } from '../../runtime/userActivity';
import { LocalStore } from '../../state/storage/LocalStore';
import { type ApiError, ClientErrorType } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isAppInitialized } from '../appPhase';
import { authMgr } from '../session/authMgr';
import { hasSessionEnded } from '../session/signOut';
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

let isWaiting = false;

/** Once for all requests that fail meanwhile. */
async function restart() {
  if (isWaiting) return;
  isWaiting = true;
  await whenTypingPauses();
  isWaiting = false;
  if (!isInTheApp() || hasSessionEnded()) return;
  LocalStore.setItem(enforcedKey, true);
  reloadPage();
}

function handleError(error: ApiError, context: ErrorContext): Handling {
  const call = getApiCall(context);
  if (leftAlone.includes(call)) return skipHandling(error, context);
  if (authMgr.isPrivilegedArea()) return continueInClient(error);
  if (isInTheApp()) {
    const isRequested = !!LocalStore.getItem(enforcedKey);
    // The sign-in page is about to be shown, and reloading again would never end.
    if (isRequested && !globalThis.NavigationMgr?.getPage()) return skipHandling(error, context);
    // If the user stays, because something could not be kept, the editor can be used again, and only saving asks again.
    if (!isRequested || context.callParams?.type !== 'GET') void restart();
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
