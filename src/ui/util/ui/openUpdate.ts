/** Downloads the recommended version of the phone app, after a click on a link to `getCustomDownloadLink`. */
import { App } from '~/foundation/app/App';
import { openLink } from './openLink';

export function openUpdate(event?: Event) {
  const link = we.authMgr.getCustomDownloadLink() ?? '';
  // The shell would follow the link, too.
  if (App.isIOS) event?.preventDefault();
  openLink({ useDefault: true }, App.isIOS ? we.authMgr.getRedirectURL(link) : event);
}
