/** The session: its id and tokens, and the responses of the backend that update it. */
import { FlagMgr } from '../../app/FlagMgr';
import { LocalStore } from '../../state/storage/LocalStore';
import type { User } from '../records';
import { signInOffer } from '../signInOffer';
import { getMenu, setMenuItems } from './menu';
import { applySignInInfo, differs, type HeldSession, hold, state } from './state';

/** A session with an unfinished sign-in step. Error records have the same members. */
export interface TemporarySession {
  sessionID?: string;
  csrfToken?: string;
  user?: User;
  type?: string;
}

export const getSessionID = (): string | undefined => state.session?.sessionID;

/** A new session id for the same user: after single sign-on with cookies, or after accepting the legal terms. */
export function patchSessionID(sessionID: string) {
  const { session } = state;
  hold({ app: state.signIn, ...session, sessionID, pending: session?.pending || !session?.user });
}

export const getSessionInfo = (): HeldSession | undefined => state.session;

/** Applies a session response of the backend, or the session stored by the last start. */
export function _applySessionInfo(info?: HeldSession | null) {
  const session = info ? { ...info } : undefined;
  // A complete response without a user means that nobody is signed in, even if it has an id.
  if (session?.versions && !session.user && !session.pending) delete session.sessionID;

  const isSameSession = !!session?.sessionID && session.sessionID === getSessionID();
  state.csrfToken = session?.csrfToken ?? (isSameSession ? state.csrfToken : undefined);
  if (session && state.csrfToken) session.csrfToken = state.csrfToken;
  state.setAside = undefined;

  hold(session, () => {
    FlagMgr.parseFromSessionInfo(session?.pending ? null : session);
    if (session?.app) applySignInInfo(session.app);
    const publicMenu = session?.token && !session.user && (session.token.menuNodes?.data ?? []);
    if (publicMenu && differs(publicMenu, getMenu())) setMenuItems(publicMenu);
  });
}

/**
 * Continues in the session with which the user of this page has signed in again, here or in another window, so that
 * open work can be saved. Sessions of other people are ignored.
 */
export function continueIn(info: HeldSession | null | undefined) {
  const { session, hasEnded } = state;
  const isSamePerson = !!session?.user && info?.user?.id === session.user.id;
  const isComplete = !session?.pending && !info?.pending;
  if (hasEnded || !isSamePerson || !isComplete || info?.sessionID === session.sessionID) return;
  _applySessionInfo(info);
  signInOffer.withdraw?.();
  signInOffer.closeStep?.();
}

/**
 * Stored like a full session, so that it survives a reload. It includes the branch's sign-in configuration, which the
 * next start may need and cannot get otherwise.
 */
export function applyTemporarySessionInfo({ sessionID, csrfToken, user, type }: TemporarySession) {
  if (state.session && !state.session.pending) state.setAside = state.session;
  if (csrfToken) state.csrfToken = csrfToken;
  hold({ sessionID, csrfToken: state.csrfToken, user, type, app: state.signIn, pending: true });
}

export function resetTemporarySessionInfo() {
  if (!state.session?.pending) return;
  const former = state.setAside;
  state.setAside = undefined;
  state.csrfToken = former?.csrfToken;
  hold(former);
}

/** The backend has responded with a signed-in user, so no sign-in step is open any more. */
export function forgetOpenSteps() {
  for (const key of ['enforce-change-password', 'enforce-complete-profile', 'code-step'])
    LocalStore.setItem(key, null);
}

export const getCsrfToken = (): string | undefined => state.csrfToken;

export function setCsrfToken(token: string | undefined) {
  state.csrfToken = token;
  if (state.session) hold({ ...state.session, csrfToken: token });
}

export { createRequestId } from '../rest/appIdentity';
