/**
 * Records the requests that the start makes up to its first page, stores them for the next start, and drops early
 * responses that were not used.
 */
import { App } from '~/foundation/app/App';
import { dropEarlyResponses, watchRequests } from '~/foundation/runtime/web/earlyResponses';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { type StartNote, startNoteKey } from './StartNote';

const COMMON = ['/auth/discover', '/api/menu', '/api/widgets'];
/** In ms. Pages made of components are shown before they request their content. */
const MAX_WAIT_FOR_HOME = 5000;

let endpoints: string[] = [];
let startsAtHome = false;
let afterRequest: (() => void) | undefined;

export function watchStartRequests() {
  endpoints = [];
  startsAtHome = location.pathname === '/';
  watchRequests(({ origin, pathname, search }) => {
    if (origin !== new URL(App.system.baseURL).origin) return;
    endpoints.push(pathname.replace(/;wesessid=.*/, '') + search);
    afterRequest?.();
  });
}

/** Call it when the first page is shown. `hasStopped`: an error, the lock page or a required step is shown instead. */
export function finishStartRequests(hasStopped: boolean) {
  const finish = () => {
    clearTimeout(timer);
    NavigationMgr.off('onNavigate', finish);
    afterRequest = undefined;
    watchRequests();
    dropEarlyResponses();
    if (!hasStopped) writeNote();
  };
  const timer = setTimeout(finish, MAX_WAIT_FOR_HOME);
  if (hasStopped || !startsAtHome || findHomeRequests().isComplete) return finish();

  NavigationMgr.on('onNavigate', finish);
  // Deferred, so that the current request can still take its early response.
  afterRequest = () => findHomeRequests().isComplete && queueMicrotask(finish);
}

/**
 * Returns the first request to one of the paths. Skips the menu's channel list, which requests a dashboard with
 * `postLimit=0`.
 */
const findRequest = (...paths: string[]) =>
  endpoints.find(endpoint => paths.includes(endpoint.split('?')[0]) && !/[?&]postLimit=0/.test(endpoint));

function findHomeRequests() {
  const home = we.authMgr.getHomeMenuItem();
  if (!home) return { requests: [], isComplete: true };
  const path = `/api/menu/${home.id}`;
  const isNews = (home.restrictedPluginID ?? home.installation?.pluginID) === 'news';
  const item = findRequest(path);
  const posts = isNews ? findRequest(`${path}/dashboard`, `${path}/posts`) : undefined;
  return { requests: [posts ?? [], item ?? []].flat(), isComplete: !!(isNews ? posts : item) };
}

function writeNote() {
  const { user, pending } = we.authMgr.getSessionInfo() ?? {};
  // After a sign-out the session stays in memory until the page reloads.
  if (!user || pending || !LocalStore.getItem('sessionInfo')) return;
  if (App.isNative || we.simulated || !we.authMgr.isClient()) return;

  const former = LocalStore.getItem<StartNote>(startNoteKey);
  const formerHome = former?.userID === user.id ? former.home : [];
  const note: StartNote = {
    userID: user.id,
    branchSlug: App.branchSlug,
    distMode: App.distConfig.type,
    // A start with "no_discover" skips the discovery, but the next one needs it.
    common: COMMON.flatMap(path => findRequest(path) ?? (path === '/auth/discover' ? path : [])),
    home: startsAtHome ? findHomeRequests().requests : formerHome,
  };
  // Only the current backend's note may remain, since the entry script cannot tell which backend is current.
  for (const key of LocalStore.getKeys(`__${startNoteKey}$`)) LocalStore.setItem(key, null, true);
  LocalStore.setItem(startNoteKey, note);
}
