/** When the app talks to another backend than before, what is stored on the device moves with it. */
import { App } from '~/foundation/app/App';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { startSettings } from './settings';
import { hideStartSpinner } from './startSpinner';

/** An ended session shows at the next discovery: its owner signs in again. */
const harmlessFailures = ['req-abort-server-down', 'SessionInvalidException'];

const storageKey = () => `${App.branchSlug}__backendURL`;
const remember = (url: string) => LocalStore.setItem(storageKey(), url, true);

/** Data of an earlier backend that was stored before the app noted which one it belongs to. */
const findEarlierBackend = () =>
  startSettings.earlierBackendURLs.findLast(url =>
    LocalStore.getKeys(/^/).some(key => key.startsWith(`${url}__`)),
  ) ?? '';

export async function migrateBackendUrl(next: () => void) {
  const recorded = LocalStore.getItem<string>(storageKey(), '', true);
  const candidate = recorded || findEarlierBackend();
  const { baseURL } = App.system;
  if (!recorded) remember(candidate || baseURL);
  if (!candidate || candidate === baseURL) return next();

  try {
    // Whoever was signed out has no session to hand over.
    if (LocalStore.getItem(`${candidate}__sessionInfo`, null, true)) await we.api.migrateSession(candidate);
  } catch (error) {
    if (!harmlessFailures.includes((error as Partial<ApiError>).type ?? '')) return showServerDown();
  }
  LocalStore.changePrefix(candidate);
  remember(baseURL);
  we.authMgr._applySessionInfo(LocalStore.getItem('sessionInfo'));
  next();
}

async function showServerDown() {
  hideStartSpinner();
  const { ErrorPage } = await import('./errors/ErrorPage');
  ErrorPage.show({ type: 'req-abort-server-down' });
}
