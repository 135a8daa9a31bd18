/** Watches what the start asks for up to its first page, notes it for the next start, and drops what was sent in vain. */
import { App } from '~/foundation/app/App';
import { dropEarlyResponses, watchRequests } from '~/foundation/runtime/web/earlyResponses';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { type StartNote, startNoteKey } from './StartNote';

const COMMON = ['/auth/discover', '/api/menu', '/api/widgets'];
/** A page of components is on screen before it asks for its content. */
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

/** Call it when the first page is shown. `hasStopped`: an error, a lock or a step stands in its place. */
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
  // Not at once: the request that is being reported has yet to take its early response.
  afterRequest = () => findHomeRequests().isComplete && queueMicrotask(finish);
}

/** The first request to one of the paths. The menu's list of channels asks for a dashboard without posts. */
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
  // After a sign-out the session lives on in memory until the page has gone.
  if (!user || pending || !LocalStore.getItem('sessionInfo')) return;
  if (App.isNative || we.simulated || !we.authMgr.isClient()) return;

  const former = LocalStore.getItem<StartNote>(startNoteKey);
  const formerHome = former?.userID === user.id ? former.home : [];
  const note: StartNote = {
    userID: user.id,
    branchSlug: App.branchSlug,
    distMode: App.distConfig.type,
    // A start with "no_discover" has left out what the next one begins with.
    common: COMMON.flatMap(path => findRequest(path) ?? (path === '/auth/discover' ? path : [])),
    home: startsAtHome ? findHomeRequests().requests : formerHome,
  };
  // The entry cannot tell which backend is the current one, so only its note may stay.
  for (const key of LocalStore.getKeys(`__${startNoteKey}$`)) LocalStore.setItem(key, null, true);
  LocalStore.setItem(startNoteKey, note);
}
