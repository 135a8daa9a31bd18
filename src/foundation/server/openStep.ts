/**
 * Gives up an open step of the sign-in (new password, profile, terms, groups): nobody can go on with it or see its form
 * any more. Unlike signing out, this keeps the drafts on the device.
 */
import { LocalStore } from '../state/storage/LocalStore';
import type { ApiCall } from './api';
import { isSignedInAppRunning } from './appPhase';
import { authMgr } from './session/authMgr';
import { readStoredSession } from './session/state';

const steps = ['change_password', 'complete_profile'];

/** Ends the step's session on the server, also its cookie. An ended one is no failure. */
export const endStepSession = (sessionID = authMgr.getSessionID()): ApiCall<null> =>
  we.api.call('sessions', { sessionID, reason: 'left a step of the sign-in' }, { type: 'DELETE' });

/**
 * Forgets the step on this device. A running page keeps its user until it reloads, as there may be something to save.
 */
export function forgetOpenStep(sessionID = authMgr.getSessionID()) {
  const ended = [sessionID, authMgr.getSessionID()];
  we._completeProfileLink = undefined;
  authMgr.forgetOpenSteps();
  LocalStore.setItem('no_discover', null);
  if (steps.includes(LocalStore.getItem('login_view', ''))) LocalStore.setItem('login_view', null);

  authMgr.resetTemporarySessionInfo();
  if (authMgr.getSessionID() && !isSignedInAppRunning()) authMgr._applySessionInfo(null);
  // Another tab may have stored the session of somebody else since.
  const storedID = readStoredSession()?.sessionID;
  if (storedID && [...ended, authMgr.getSessionID()].includes(storedID))
    LocalStore.setItem('sessionInfo', null);
}
