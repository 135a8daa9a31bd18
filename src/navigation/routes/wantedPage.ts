/** Stores the page that a signed-out user asked for. The start opens it after the sign-in. */
import { App } from '~/foundation/app/App';
import { LocalStore } from '~/foundation/state/storage/LocalStore';

/** Only in browsers: the phone app always starts with its home page. */
export function rememberWantedPage(path = '') {
  if (App.isWeb) LocalStore.setItem('after-signin-url', path.startsWith('/') ? path : `/${path}`);
}
