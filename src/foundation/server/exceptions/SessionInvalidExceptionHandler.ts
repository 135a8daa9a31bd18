/**
 * The session of the running app has ended. The page stays open, so that no input is lost, and a dialog offers to sign
 * in.
 */
import { App } from '../../app/App';
import { storeWantedURL } from '../../state/storage/wantedPage';
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { authMgr } from '../session/authMgr';
import { signInOffer } from '../signInOffer';
import { isInTheApp, matchesApiCall, type ServerExceptionHandler, skipHandling } from './util';

/** A failure this soon (ms) after a click or key press counts as caused by it. */
const ACTION_TIME = 10_000;

let wasDeclined = false;
let lastInputTime = Number.NEGATIVE_INFINITY;

function noteInput() {
  lastInputTime = Date.now();
}

/** From now on only a user's action opens the dialog; background requests would open it every minute. */
function decline() {
  signInOffer.isOpen = false;
  wasDeclined = true;
  lastInputTime = Number.NEGATIVE_INFINITY;
  for (const type of ['click', 'keydown']) document.addEventListener(type, noteInput, true);
}

const mayAsk = () => !signInOffer.isOpen && (!wasDeclined || Date.now() - lastInputTime < ACTION_TIME);

/** Browsers ask by themselves before a reload discards unsaved work; iOS and the native shell do not. */
function reload() {
  const mustAsk = (App.isIOS || App.isNative) && globalThis.NavigationMgr?.getPage()?.hasChanged?.();
  if (mustAsk) NavigationMgr.confirmChangeDiscard(restart, decline);
  else restart();
}

/** In a phone's browser the address does not contain the page. */
function restart() {
  const path = App.isMobile && !App.isNative && globalThis.NavigationMgr?.getOpenPath();
  if (path && `/${path}` !== we.getHomeLink()) storeWantedURL(`/${path}`, authMgr.getUserId());
  we.reload();
}

async function offerSignIn() {
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  let wantsSignIn = false;
  new Dialog(
    {
      type: 'confirm',
      content: we.i18n.get('error.SessionInvalidException'),
      okButtonText: we.i18n.get('signin.submit'),
      cancelButtonText: we.i18n.get('dialog.cancel'),
      // The failed request may belong to a page that is only just arriving.
      keepOnNavigation: true,
      // Only once the dialog has removed its history entry: going back would cancel the reload.
      onHide: () => (wantsSignIn ? reload() : decline()),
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
      signInOffer.isOpen = true;
      offerSignIn().catch(() => {
        signInOffer.isOpen = false;
      });
    }
    return skipHandling(error, context);
  },
};
