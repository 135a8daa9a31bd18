/** The row that signs the user out. */
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { createButtonRow } from './lists';

/**
 * Creates the logout button and handles its click: the row shows a spinner during the request and
 * is restored only if that fails.
 */
export const createLogoutRow = () =>
  createButtonRow(we.i18n.get('settings.account.logout'), 'action-logout', logout);

function logout(row: HTMLElement) {
  if (we.publicMode) return void new Growl(we.i18n.get('error.callNotAllowedInSimulatedMode'));
  // The class doubles as a lock, so further clicks during a request send no second logout.
  if (row.classList.contains('loading')) return;
  const spinner = new Spinner({ parent: row }, { radius: 4, length: 3 });
  row.classList.add('loading');
  we.api.logout('settings: normal logout').fail(error => {
    spinner.wrapper.remove();
    row.classList.remove('loading');
    defaultOnError(error);
  });
}
