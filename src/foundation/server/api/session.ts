/** Signing in and out, and applying the resulting session. */
import { App } from '../../app/App';
import { LocalStore } from '../../state/storage/LocalStore';
import { forgetOwnWantedURL } from '../../state/storage/wantedPage';
import { isAppInitialized, isSignedInAppRunning } from '../appPhase';
import type { SessionInfo, SsoConfig, User } from '../records';
import { AppHeaders } from '../rest/AppHeaders';
import { authMgr } from '../session/authMgr';
import { endSession, noteSignOut } from '../session/signOut';
import type { HeldSession } from '../session/state';
import type { ApiError } from './ApiError';
import { type ApiCall, type ApiCallParams, adoptSession, type CallOptions, isSessionInfo } from './call';
import { get, post, remove } from './request';
import { reportEndedSession } from './serverExceptions';

/** Also used as the callback of another call. Of that call's response only `sessionID` and `skipToken` matter. */
export function discover(params?: CallOptions | null, callParams?: ApiCallParams): ApiCall<SessionInfo> {
  const { sessionID, skipToken } = params ?? {};
  const currentID = authMgr.getSessionID();
  const call = get<SessionInfo>('discover', { sessionID, skipToken }, { ...callParams, apiPath: 'auth/' });
  return callParams?.sessionProcessing === false ? call : call.done(info => followSession(info, currentID));
}

/** The running app was set up for a signed-in or a signed-out user. When that changes, it has to restart. */
function followSession(info: SessionInfo, sessionID?: string) {
  if (!isAppInitialized() || !isSessionInfo(info)) return;
  if (info.user && !isSignedInAppRunning()) we.reload();
  if (!info.user) void reportEndedSession(sessionID);
}

/** Applies the session of a finished sign-in and restarts the app if it is running. */
export function obtainSessionInfo(info: HeldSession | ApiError) {
  // The session of a finished step is a new sign-in, which replaces a session that another tab has stored since.
  if (!('identifier' in info)) authMgr.resetTemporarySessionInfo();
  const isSomebodyElse = isSignedInAppRunning() && info.user?.id !== authMgr.getUserId();
  // An exception arrives here when a sign-in step is still open; the next start asks for it.
  if ('identifier' in info) authMgr.applyTemporarySessionInfo(info);
  else adoptSession(info as HeldSession);
  if (isSomebodyElse) {
    endSession();
    restartAtHome();
  } else if (isAppInitialized()) we.reload();
}

export const login = (identifier: string, secret: string): ApiCall<SessionInfo> =>
  post<SessionInfo>('sessions', { identifier, secret }).done(obtainSessionInfo);

export const signin = (identifier: string, secret: string, extra?: object): ApiCall<SessionInfo> =>
  post('sessions', { ...extra, identifier, secret });

export const signinAccessCode = (data: {
  companySlug: string;
  secret: string;
  locale: string;
}): ApiCall<SessionInfo> => post('sessions', data);

export const signup = (data: {
  email: string;
  firstName: string;
  lastName: string;
  password: string;
  locale: string;
}): ApiCall<SessionInfo> => post('users', data);

interface Verification {
  pendingUser?: Pick<User, 'firstName' | 'lastName'> & { credentials?: { email: string } };
}
export const verify = (
  data: { email: string; code?: string } | { handle: string; code: string },
): ApiCall<Verification> => post('verifications', data);

export const recover = (identifier: string, recoveryCode: string): ApiCall<{ identifier?: string } | null> =>
  post('recoveries', { identifier, recoveryCode });

export const resetPassword = (email: string) => post('passwordResets', { email });

const teamsKey = 'ADD_TEAMS_URL_PARAMETER_AFTER_LOGOUT';

export const logout = (reason: string) => remove('sessions', { reason }).done(startSignedOut);

/** Reloads after the caller's own callbacks, which may still store something for the next start. */
export function startSignedOut() {
  const usesTeams = LocalStore.getItem(teamsKey);
  endSession();
  forgetOwnWantedURL();
  LocalStore.clear();
  noteSignOut();
  setTimeout(() => restartAtHome(!!usesTeams), 0);
}

/** The next person must not arrive at the page of the one who has signed out. */
export function restartAtHome(usesTeams = false) {
  // On phones the address does not contain the page.
  const home = we.component === 'client' ? '/' : `/${we.component}`;
  const address = new URL(App.isMobile ? location.href : home, location.href);
  if (usesTeams) address.searchParams.set('openSSOFlowInTeamsPopup', 'true');
  history.replaceState(null, '', address);
  we.reload();
}

export const checkHealth = () => get('health', null, { skipSession: true });

/** Moves the session that was stored under the former URL of the backend. */
export function migrateSession(baseURL: string) {
  const session = LocalStore.getItem<HeldSession>(`${baseURL}__sessionInfo`, null, true);
  return post('sessions/migrations', { baseURL, sessionID: session?.sessionID });
}

/** The URL already has a query. */
export const getSessionsFormURL = (): string =>
  `${App.system.baseURL}/api/sessions/form?deployedSlug=${encodeURIComponent(App.branchSlug ?? '')}`;

export const getSSOConfigs = (): SsoConfig[] => Object.values(App.ssoConfig ?? {});
export const getForcedSSO = (): SsoConfig | undefined => getSSOConfigs().find(config => config.forced);

/** For forms that the browser submits itself. */
export const _getAppInfo = (): string => AppHeaders.trovaneApp;
