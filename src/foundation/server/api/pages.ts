/** The menu, installations, plugins and spaces. */
import { App } from '../../app/App';
import type { Channel, EntityList, Installation, MenuItem, Plugin, Post, Space, SpaceList } from '../records';
import type { ApiCall } from './call';
import { at, get, type PageRange, post } from './request';

/** The backend omits what the branch does not show on this platform. */
const forPlatform = (params?: object) => ({ platform: App.platform, ...params });

export const getMenuItem = (id: string) => get<MenuItem>(at`menu/${id}`, forPlatform());

export const getMenuItemChildren = (id: string) =>
  get<EntityList<MenuItem>>(at`menu/${id}/children`, forPlatform());

/**
 * `postLimit` and `postType` are passed on with the page range as parameters of the same request.
 */
type NewsfeedParams = PageRange & { postLimit?: number; postType?: string[] };
/**
 * The overloads tie the type of the entries to `feedType`: "dashboard" gives channels, "posts"
 * gives posts.
 */
export function getMenuItemNewsfeed(
  id: string,
  feedType: 'dashboard',
  params?: NewsfeedParams,
): ApiCall<EntityList<Channel>>;
export function getMenuItemNewsfeed(
  id: string,
  feedType: 'posts',
  params?: NewsfeedParams,
): ApiCall<EntityList<Post>>;
/**
 * For callers that hold `feedType` as a variable of either value, which neither of the overloads
 * above accepts.
 */
export function getMenuItemNewsfeed(
  id: string,
  feedType: 'dashboard' | 'posts',
  params?: NewsfeedParams,
): ApiCall<EntityList<Channel> | EntityList<Post>>;
export function getMenuItemNewsfeed(id: string, feedType: 'dashboard' | 'posts', params?: NewsfeedParams) {
  // `feedType` is also the last part of the path, so a new value needs a matching address at the
  // backend. `params` are spread after the platform and would override it if they had a field of
  // that name.
  return get<EntityList<Channel> | EntityList<Post>>(at`menu/${id}/${feedType}`, forPlatform(params));
}

export const getInstallation = (id: string) => get<Installation>(at`installations/${id}`);

export const getInstallationMenuItems = (id: string) =>
  get<EntityList<MenuItem>>(at`installations/${id}/menuItems`, forPlatform());

export const updateInstallation = (id: string, data: object) =>
  post<Installation>(at`installations/${id}`, data);

export const getManagedInstallations = (params: PageRange & { pluginId: string; query?: string }) =>
  get<EntityList<Installation>>('installations/managed', params);

export const getManagablePluginTypes = () => get<EntityList<Plugin>>('plugins/managed');

export const getSpace = (id: string, params?: object) => get<Space>(at`spaces/${id}`, params);
export const getSpaces = (params?: PageRange) => get<SpaceList>('spaces', params);
export const createSpaceInstallation = (spaceID: string, data: object) =>
  post<Installation>(at`spaces/${spaceID}/installations`, data);

/**
 * Splits at the first mark and drops it: "a?b?c" cut at "?" gives "a" and "b?c". Without the mark,
 * the second part is empty. The mark must be a single character, as only one is skipped.
 */
const cut = (text: string, mark: string): [before: string, after: string] => {
  const index = text.indexOf(mark);
  return index < 0 ? [text, ''] : [text.slice(0, index), text.slice(index + 1)];
};

/** The URL of the plugin's own pages: for readers, or with "backoffice" for those who manage it. */
export function getPluginLink(
  item: Pick<MenuItem, 'installation'> | Pick<Installation, 'links'> | null | undefined,
  target?: 'frontend' | 'backoffice' | '' | null,
  deepLink?: string | null,
): string {
  // A menu item is replaced by the installation it carries. Anything else is taken as the
  // installation itself, and null or missing links lead to an empty string below.
  const installation = item && 'installation' in item && item.installation ? item.installation : item;
  const links = (installation as Pick<Installation, 'links'> | null | undefined)?.links;
  // With `||`, null and an empty string also mean "frontend".
  const href = links?.[target || 'frontend']?.href ?? '';
  if (!href || !deepLink) return href;

  const [base, ownRest] = cut(href, '?');
  const [ownQuery, ownHash] = cut(ownRest, '#');
  // The hash is cut off first, so a question mark within it stays there: "list#a?b" has the hash
  // "a?b" and no query.
  const [deepAddress, deepHash] = cut(deepLink, '#');
  const [deepPath, deepQuery] = cut(deepAddress, '?');
  // Slashes at the joint are stripped on both sides and one is put back. A deep link with only a
  // query or hash leaves the base as it is.
  const path = deepPath ? `${base.replace(/\/+$/, '')}/${deepPath.replace(/^\/+/, '')}` : base;
  const query = [ownQuery, deepQuery].filter(Boolean).join('&');
  // There can be only one hash, so the deep link's wins, while the queries are joined.
  const hash = deepHash || ownHash;
  // For example, "app/?a=1#x" with the deep link "edit?b=2" becomes "app/edit?a=1&b=2#x".
  return path + (query && `?${query}`) + (hash && `#${hash}`);
}
