/** The page that a signed-out person asked for. The start opens it once somebody is signed in. */
import { App } from '~/foundation/app/App';
import { LocalStore } from '~/foundation/state/storage/LocalStore';

/** Only browsers come back to it: a phone app begins with its home page. */
export function rememberWantedPage(path = '') {
  if (App.isWeb) LocalStore.setItem('after-signin-url', path.startsWith('/') ? path : `/${path}`);
}
