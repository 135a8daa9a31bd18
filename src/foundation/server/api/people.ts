/** Colleagues, groups and invitations. */
import type { Achievements, EntityList, Group, Token, User } from '../records';
import type { CallOptions } from './call';
import { at, get, type PageRange, post, remove } from './request';

/**
 * `search.installationUsers` copies these fields one by one, so a field added here reaches that
 * request only if it is added there too.
 */
export interface UserFilter extends PageRange {
  query?: string;
  filter?: string;
  enabled?: boolean;
  extended?: boolean;
  pending?: boolean;
  sourceType?: string;
}

export const getUser = (id: string) => get<User>(at`users/${id}`);
export const getUsers = (params?: UserFilter) => get<EntityList<User>>('users', params);
/**
 * Sends the request even without a search term. `search.installationUsers` uses the same address
 * but resolves with null if the user, the id or the term is missing.
 */
export const getInstallationUsers = (installationID: string, params?: UserFilter) =>
  get<EntityList<User>>(at`installations/${installationID}/users`, params);
export const getAchievements = () => get<Achievements>('users/me/achievements');
/**
 * Without a type argument the result is typed as null, so callers learn only whether it succeeded.
 */
export const recommend = (emails: string[]) => post('recommendations', { emails });

/**
 * The index signature admits further parameters, and `CallOptions` travel in the same object,
 * which is handed to `call` as a whole.
 */
export const getGroups = (
  filter?: CallOptions & { public?: boolean; query?: string; [name: string]: unknown },
) => get<EntityList<Group>>('groups', filter);
export const getGroup = (id: string) => get<Group>(at`groups/${id}`);
export const getManagedGroups = (params?: PageRange & { query?: string; type?: string; public?: boolean }) =>
  get<EntityList<Group>>('groups/managed', params);
export const getUserVisibleGroups = (userID: string, params?: PageRange & { query?: string }) =>
  get<EntityList<Group>>(at`users/${userID}/groups`, params);
export const getGroupAccessors = (id: string, params?: PageRange & { query?: string; filter?: string }) =>
  get<EntityList<User>>(at`groups/${id}/accessors`, params);

/** `session` is set during a sign-up, which has a session of its own. */
export const addGroupUsers = (id: string, userID: string, session?: CallOptions) =>
  post(at`groups/${id}/users/${userID}`, session);
/**
 * Both ids go into the path, and `session` takes the place of the parameters. During a sign-up it
 * must be passed here as well as to `addGroupUsers`.
 */
export const removeGroupUsers = (id: string, userID: string, session?: CallOptions) =>
  remove(at`groups/${id}/users/${userID}`, session);

export const getBranchTokens = (params?: PageRange) => get<EntityList<Token>>('tokens', params);
