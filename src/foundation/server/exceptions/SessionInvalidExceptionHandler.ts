/** The session of the running app has ended. The page stays, so that nothing typed is lost, and offers the sign-in. */
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isInTheApp, matchesApiCall, type ServerExceptionHandler, skipHandling } from './util';

/** A failure this soon after a click or key press counts as the result of it. */
const ACTION_TIME = 10_000;

let isOpen = false;
let wasDeclined = false;
let lastInputTime = Number.NEGATIVE_INFINITY;

function noteInput() {
  lastInputTime = Date.now();
}

/** From now on only an action of the person asks again; requests in the background would do so every minute. */
function decline() {
  isOpen = false;
  wasDeclined = true;
  lastInputTime = Number.NEGATIVE_INFINITY;
  for (const type of ['click', 'keydown']) document.addEventListener(type, noteInput, true);
}

const mayAsk = () => !isOpen && (!wasDeclined || Date.now() - lastInputTime < ACTION_TIME);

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
      onHide: () => (wantsSignIn ? we.reload() : decline()),
    },
    () => {
      wantsSignIn = true;
    },
  );
}

export const SessionInvalidExceptionHandler: ServerExceptionHandler = {
  type: 'SessionInvalidException',

  handleError(error: ApiError, context: ErrorContext) {
    if (mayAsk() && isInTheApp() && !matchesApiCall('POST /tracking/event', context)) {
      isOpen = true;
      offerSignIn().catch(() => {
        isOpen = false;
      });
    }
    return skipHandling(error, context);
  },
};
