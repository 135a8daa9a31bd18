/** The signed-in user: settings, tags and groups. */
import { LocalStore } from '../../state/storage/LocalStore';
import type { NotificationSettings, User, UserConfig } from '../records';
import { getUser, hold, liveBranch, state } from './state';

export type FeedType = 'dashboard' | 'posts';
const feedTypes = new Map<string, FeedType>();

export const getUserId = (): string | undefined => getUser()?.id;
export const getUserName = (): string | undefined => getUser()?.userName?.value;

/** Members that some responses leave out, although they are still valid for the signed-in user. */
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

/** Saved settings take effect immediately, without another response of the backend. */
export function mergeUserConfig(changes: Partial<UserConfig>) {
  const user = getUser();
  if (user) updateUser({ ...user, config: { flags: [], ...user.config, ...changes } });
}

/** Whether the sign-up is still incomplete. */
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

/** Tags of the user or the branch; they decide which content is shown. */
export const hasTag = (tag: string): boolean =>
  !!(getUser()?.tags?.includes(tag) || liveBranch()?.tags?.includes(tag));

/** Whether the user may join and leave groups. */
export const hasGroups = (): boolean => !!state.session?.groups?.total;

/** Changes whenever the user's groups do, so that content with group conditions can be rendered again. */
export const getGroupIDsKey = (): string => [...(getUser()?.groupIDs ?? [])].sort().join(',');

/** The storage outlives an ended session, after which somebody else may sign in. */
const getFeedTypeKey = (menuItemID: string) => `feed-type-${menuItemID}-${getUser()?.id}`;
export const getFeedTypePreference = (menuItemID: string): FeedType | undefined =>
  feedTypes.get(menuItemID) ?? LocalStore.getItem<FeedType>(getFeedTypeKey(menuItemID)) ?? undefined;
export function setFeedTypePreference(menuItemID: string, feedType: FeedType) {
  feedTypes.set(menuItemID, feedType);
  LocalStore.setItem(getFeedTypeKey(menuItemID), feedType);
}
