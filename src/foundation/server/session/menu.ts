/** The menu of the signed-in user or of the public area, kept until the backend has another one. */
import { Deferred, type DeferredPromise } from '../../app/Deferred';
import { LocalStore } from '../../state/storage/LocalStore';
import type { ApiError } from '../api/ApiError';
import type { Installation, MenuItem } from '../records';
import { MenuApi } from '../rest/MenuApi';
import { events } from './events';
import { cacheInstallations } from './installations';
import { hasUser, state } from './state';

type Menu = MenuItem[] | undefined;

const menu = {
  items: undefined as Menu,
  etag: undefined as string | undefined,
  byID: new Map<string, MenuItem>(),
};
const refresh = { isRunning: false, next: undefined as Deferred<Menu> | undefined };
const SAME_MOMENT = 5000;
let lastFailure: ApiError | undefined;
let latest: { root: MenuItem; time: number } | undefined;

/** The top-level items; nothing before the first load. */
export const getMenu = (): Menu => menu.items;

/** Why there is no menu at all. Undefined once there is one, even a stale one. */
export const getMenuFailure = (): ApiError | undefined => (menu.items ? undefined : lastFailure);

/** The backend's response of a moment ago. Other copies of the menu then need no request of their own. */
export const getRecentRootMenuItem = (): MenuItem | undefined =>
  latest && Date.now() - latest.time < SAME_MOMENT ? latest.root : undefined;

export const getMenuItem = (id: string): MenuItem | undefined => menu.byID.get(id);

export const getHomeMenuItem = (): MenuItem | undefined => menu.items?.find(item => item.isHome);

const withChildren = (items: MenuItem[]): MenuItem[] =>
  items.flatMap(item => [item, ...withChildren(item.children?.data ?? [])]);

export function setMenuItems(items: MenuItem[], etag?: string) {
  const all = withChildren(items);
  menu.items = items;
  menu.etag = etag;
  menu.byID = new Map(all.map(item => [item.id, item]));
  cacheInstallations(all.map(item => item.installation));
  events.emit('menuChanged', items);
}

/** Another menu in place of the user's own, for example that of the space being administrated. */
export function overwriteMenu(root: MenuItem) {
  setMenuItems(root.children?.data ?? [], root.etag);
}

/** While a new password or missing profile data is asked for, the backend refuses everything else. */
const isStepOpen = () =>
  !!state.session?.pending ||
  !!LocalStore.getItem('enforce-change-password') ||
  !!LocalStore.getItem('enforce-complete-profile');

const hasMenu = () => (hasUser() || !!we.isPublic) && !isStepOpen();

let early: Promise<MenuItem | undefined> | undefined;

/** For the start: the menu of a stored session comes beside its discovery. A failure there has nothing to say. */
export function requestMenuEarly() {
  if (hasMenu()) early = new MenuApi().getRootMenuItem().catch(() => undefined);
}

/** The first page waits for it. Resolves after a failure too: see `getMenuFailure`. */
export async function getMenuAsync(): Promise<Menu> {
  const root = await early;
  early = undefined;
  if (root && !menu.items && hasMenu()) applyMenu(root);
  return menu.items ?? refreshMenu();
}

/** Ends with the menu then in force, also when the backend could not be asked. */
export function refreshMenu(): DeferredPromise<Menu> {
  if (!hasMenu()) return new Deferred<Menu>().resolve(menu.items).promise();
  // What has changed since the request under way was sent is missing in its response: ask once more after it.
  if (refresh.isRunning) return (refresh.next ??= new Deferred<Menu>()).promise();

  refresh.isRunning = true;
  const finished = new Deferred<Menu>();
  we.api
    .call<MenuItem | null>('menu', { platform: we.platform }, { type: 'GET' }, false)
    .done(root => root && applyMenu(root))
    .fail(error => {
      lastFailure = error;
    })
    .always(() => {
      const { next } = refresh;
      Object.assign(refresh, { isRunning: false, next: undefined });
      finished.resolve(menu.items);
      if (next) refreshMenu().always(() => next.resolve(menu.items));
    });
  return finished.promise();
}

/** An empty version of the menu means that there is none. */
function applyMenu(root: MenuItem) {
  latest = { root, time: Date.now() };
  const isNew = !menu.items || root.etag !== menu.etag;
  if (isNew) setMenuItems(root.etag ? (root.children?.data ?? []) : [], root.etag);
  events.emit('menuRefreshed', root);
}

/** The menu shows the changed installation, too. */
export function updateInstallation(installation: Installation) {
  cacheInstallations([installation]);
  for (const item of menu.byID.values())
    if (item.installation?.id === installation.id) item.installation = installation;
}
