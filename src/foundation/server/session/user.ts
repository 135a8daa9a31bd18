/** The signed-in user: configuration, ways to sign in, tags and groups. */
import type { NotificationSettings, User, UserConfig } from '../records';
import { getUser, hold, liveBranch, state } from './state';

export type FeedType = 'dashboard' | 'posts';
const feedTypes = new Map<string, FeedType>();

export const getUserId = (): string | undefined => getUser()?.id;
export const getUserName = (): string | undefined => getUser()?.userName?.value;

/** What the responses about a person may leave out although it still holds for the signed-in one. */
const ownMembers = [
  'branch',
  'config',
  'rights',
  'role',
  'signinMethods',
  'pushChannel',
  'groupIDs',
  'tags',
] as const satisfies (keyof User)[];

export function updateUser(user: User) {
  const former = getUser();
  const kept: Partial<User> = {};
  if (former?.id === user.id) for (const name of ownMembers) Object.assign(kept, { [name]: former[name] });
  hold({ ...state.session, user: { ...kept, ...user } });
}

export function getUserConfig(): UserConfig | undefined;
export function getUserConfig<K extends keyof UserConfig>(key: K): UserConfig[K] | undefined;
export function getUserConfig(key?: keyof UserConfig) {
  const config = getUser()?.config;
  return key ? config?.[key] : config;
}

/** Saved settings take effect at once, without another response of the backend. */
export function mergeUserConfig(changes: Partial<UserConfig>) {
  const user = getUser();
  if (user) updateUser({ ...user, config: { flags: [], ...user.config, ...changes } });
}

/** The sign-up is not complete yet. */
export const isTemporaryUser = (): boolean => !!state.session?.type;

const signsInWith = (method: 'credentials' | 'sso' | 'simple_code') =>
  !!getUser()?.signinMethods?.includes(method);
export const hasCredentials = (): boolean => signsInWith('credentials');
export const isSimpleCodeUser = (): boolean => signsInWith('simple_code');
export const isSSOUserOnly = (): boolean => signsInWith('sso') && getUser()?.signinMethods?.length === 1;

export const getPrimaryEmailAddress = (
  user: Pick<User, 'emails'> | undefined = getUser(),
): string | undefined => user?.emails?.primary;
export const hasEmailAddress = (): boolean => !!getPrimaryEmailAddress();
export const hasPlaceholderEmailAddress = (): boolean => !!getUser()?.emails?.placeholder;

export const hasPreventTracking = (): boolean => !!getUserConfig('preventTracking');
export const isChatOptOut = (): boolean => !!getUserConfig('chatOptOut');
export const getNotificationSettings = (): NotificationSettings | undefined =>
  getUserConfig('notificationSettings');

/** Tags of the user and of the branch decide which content shows. */
export const hasTag = (tag: string): boolean =>
  !!(getUser()?.tags?.includes(tag) || liveBranch()?.tags?.includes(tag));

/** The user may join and leave groups. */
export const hasGroups = (): boolean => !!state.session?.groups?.total;

/** Changes whenever the user's groups do; content with group conditions is rendered again then. */
export const getGroupIDsKey = (): string => [...(getUser()?.groupIDs ?? [])].sort().join(',');

export const getFeedTypePreference = (menuItemID: string): FeedType | undefined => feedTypes.get(menuItemID);
export function setFeedTypePreference(menuItemID: string, feedType: FeedType) {
  feedTypes.set(menuItemID, feedType);
}
