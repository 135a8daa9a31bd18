/** The menu of the signed-in user or of the public area, cached until the backend has a new version. */
import { Deferred, type DeferredPromise } from '../../app/Deferred';
import { LocalStore } from '../../state/storage/LocalStore';
import { type ApiError, ClientErrorType } from '../api/ApiError';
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

/** The top-level items; undefined before the first load. */
export const getMenu = (): Menu => menu.items;

/** Why there is no menu. Undefined if there is one, even a stale one. */
export const getMenuFailure = (): ApiError | undefined => (menu.items ? undefined : lastFailure);

/** The backend's response, if it is only moments old. Other copies of the menu can use it instead of a request. */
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

/** Replaces the user's own menu, for example with that of the space being administrated. */
export function overwriteMenu(root: MenuItem) {
  setMenuItems(root.children?.data ?? [], root.etag);
}

/** While the user must set a password or complete the profile, the backend refuses all other requests. */
const isStepOpen = () =>
  !!state.session?.pending ||
  !!LocalStore.getItem('enforce-change-password') ||
  !!LocalStore.getItem('enforce-complete-profile');

const hasMenu = () => (hasUser() || !!we.isPublic) && !isStepOpen();

let early: Promise<MenuItem | undefined> | undefined;

/** At start-up: requests the menu of a stored session in parallel with its discovery, and ignores failures. */
export function requestMenuEarly() {
  if (hasMenu()) early = new MenuApi().getRootMenuItem().catch(() => undefined);
}

/** The first page waits for it. Also resolves after a failure: see `getMenuFailure`. */
export async function getMenuAsync(): Promise<Menu> {
  const root = await early;
  early = undefined;
  if (isMenu(root) && !menu.items && hasMenu()) applyMenu(root);
  return menu.items ?? refreshMenu();
}

/** Resolves with the current menu, even when the request failed. */
export function refreshMenu(): DeferredPromise<Menu> {
  if (!hasMenu()) return new Deferred<Menu>().resolve(menu.items).promise();
  // The response to the running request lacks later changes, so request the menu once more after it.
  if (refresh.isRunning) return (refresh.next ??= new Deferred<Menu>()).promise();

  refresh.isRunning = true;
  const finished = new Deferred<Menu>();
  we.api
    .call<MenuItem | null>('menu', { platform: we.platform }, { type: 'GET' }, false)
    .done(root => {
      if (isMenu(root)) applyMenu(root);
      else if (root) lastFailure = { type: ClientErrorType.serverDown };
    })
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

const isMenu = (root: MenuItem | null | undefined): root is MenuItem => typeof root?.etag === 'string';

/** An empty etag means that there is no menu. */
function applyMenu(root: MenuItem) {
  latest = { root, time: Date.now() };
  const isNew = !menu.items || root.etag !== menu.etag;
  if (isNew) setMenuItems(root.etag ? (root.children?.data ?? []) : [], root.etag);
  events.emit('menuRefreshed', root);
}

/** Updates the installation in the menu, too. */
export function updateInstallation(installation: Installation) {
  cacheInstallations([installation]);
  for (const item of menu.byID.values())
    if (item.installation?.id === installation.id) item.installation = installation;
}
