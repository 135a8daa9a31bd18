/** Moves the stored data along when the app is configured for another backend than before. */
import { App } from '~/foundation/app/App';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { startSettings } from './settings';
import { hideStartSpinner } from './startSpinner';

/** An expired session needs no error here: the next discovery asks the user to sign in again. */
const harmlessFailures = ['req-abort-server-down', 'SessionInvalidException'];

const storageKey = () => `${App.branchSlug}__backendURL`;
const remember = (url: string) => LocalStore.setItem(storageKey(), url, true);

/** Finds data that was stored before the app recorded which backend it belongs to. */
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
    // Without a stored session there is nothing to migrate on the backend.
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
