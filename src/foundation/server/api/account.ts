/** The signed-in user's account and settings, and the settings of the branch. */
import type { BranchConfig, ConfirmedDocument, LegalConfig, User, UserConfig } from '../records';
import { authMgr } from '../session/authMgr';
import type { CallOptions } from './call';
import { at, get, post, remove } from './request';
import { startSignedOut } from './session';

export const updatePassword = (secret: string) => post<User>('users/me', { secret });

export const updateCredentials = (data: { oldPassword: string | null; password: string | null }) =>
  post('users/me/credentials', data);

/** When it is the signed-in user, the session is updated before the caller's callbacks run. */
export function updateUser(id: string, changes: object) {
  // The callback registered here precedes those that the caller adds to the returned call, hence
  // the order. The response is the complete user, which is handed to authMgr as it is.
  const call = post<User>(at`users/${id}`, changes);
  const isOwn = id === 'me' || id === authMgr.getUserId();
  return isOwn ? call.done(authMgr.updateUser) : call;
}

/**
 * Signs out only if the deletion succeeds; after a failure the session stays.
 */
export const deleteAccount = () => remove('users/me').done(startSignedOut);

type UserConfigUpdate = Partial<Omit<UserConfig, 'flags'>> & {
  acceptedLegalNotification?: boolean;
  acceptedDocuments?: ConfirmedDocument[] | null;
} & CallOptions;

export function updateUserConfig(changes: UserConfigUpdate) {
  // Everything is posted, but only the rest, config, is merged into the session. The two
  // acceptance fields and the call options are not settings of the user.
  const { acceptedLegalNotification, acceptedDocuments, sessionID, skipToken, ...config } = changes;
  const call = post('users/me/config', changes);
  // A call made in another session must not change the settings held for the current one.
  const isOwn = !sessionID || sessionID === authMgr.getSessionID();
  return isOwn ? call.done(() => authMgr.mergeUserConfig(config)) : call;
}

export const updateBranchConfig = (changes: Partial<BranchConfig>) =>
  post('branch/config', changes).done(() => authMgr.mergeBranchConfig(changes));

/**
 * A null answer is passed on as undefined, so it replaces the legal settings held before.
 */
export const discoverLegalConfig = () =>
  get<LegalConfig | null>('branch/legal').done(config =>
    authMgr.updateBranchLegalConfig(config ?? undefined),
  );
