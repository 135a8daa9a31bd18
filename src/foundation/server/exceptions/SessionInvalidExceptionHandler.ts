/** The session of the running app has ended. The page stays, so that nothing typed is lost, and offers the sign-in. */
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isInTheApp, matchesApiCall, type ServerExceptionHandler, skipHandling } from './util';

let isAsked = false;

async function offerSignIn() {
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  let wantsSignIn = false;
  new Dialog(
    {
      type: 'confirm',
      content: we.i18n.get('error.SessionInvalidException'),
      okButtonText: we.i18n.get('signin.submit'),
      cancelButtonText: we.i18n.get('dialog.cancel'),
      // Not before the dialog has left the browser's history: going back would cancel the reload.
      onHide: () => wantsSignIn && we.reload(),
    },
    () => {
      wantsSignIn = true;
    },
  );
}

export const SessionInvalidExceptionHandler: ServerExceptionHandler = {
  type: 'SessionInvalidException',

  handleError(error: ApiError, context: ErrorContext) {
    if (!isAsked && isInTheApp() && !matchesApiCall('POST /tracking/event', context)) {
      isAsked = true;
      offerSignIn().catch(() => {
        isAsked = false;
      });
    }
    return skipHandling(error, context);
  },
};
