/**
 * The session of the running app has ended. The page stays open, so that no input is lost, and a dialog offers to sign
 * in.
 */
import type { Dialog } from '~/ui/widgets/dialog/Dialog';
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { getSignInWindowURL } from '../../runtime/hostParameters';
import { whenTypingPauses } from '../../runtime/userActivity';
import { storeWantedURL } from '../../state/storage/wantedPage';
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { authMgr } from '../session/authMgr';
import { signInAtNextStart } from '../session/signInAtNextStart';
import { signInOffer } from '../signInOffer';
import { reloadPage } from './reloadPage';
import { openSignInAbove } from './signInPages';
import { isInTheApp, matchesApiCall, type ServerExceptionHandler, skipHandling } from './util';

/** A failure this soon (ms) after a click or key press counts as caused by it. */
const ACTION_TIME = 10_000;

let wasDeclined = false;
let lastInputTime = Number.NEGATIVE_INFINITY;

/** Typing causes no request, and must not be interrupted. */
function noteInput(event: Event) {
  if (!(event instanceof KeyboardEvent) || event.key === 'Enter') lastInputTime = Date.now();
}

/** From now on only a user's action opens the dialog; background requests would open it every minute. */
function stopAsking() {
  wasDeclined = true;
  lastInputTime = Number.NEGATIVE_INFINITY;
  for (const type of ['click', 'keydown']) document.addEventListener(type, noteInput, true);
}

/** The user is signing in above the page. A required step, which cannot be closed, may need a new session itself. */
function isSigningIn(): boolean {
  const signIn = trovane.ui?.signin;
  return !!signIn?.widget && !signIn.options.preventHide;
}

const mayAsk = () =>
  !signInOffer.isOpen && !isSigningIn() && (!wasDeclined || Date.now() - lastInputTime < ACTION_TIME);

/** The response has come late: the user has signed in again since. */
const isOfFormerSession = ({ sessionID }: ErrorContext) =>
  !!sessionID && sessionID !== authMgr.getSessionID();

/**
 * Opens the sign-in in a window of its own, as a reload would close the editor and end its uploads. The page continues
 * in the new session (`watchSignOut`); in a frame, whose storage is separate, the window sends it. It has no name, as a
 * frame with the same name would get the sign-in. Returns false if the browser refuses to open it.
 */
function signInBeside(): boolean {
  if (!window.open(getSignInWindowURL(), '', 'popup,width=480,height=720')) return false;
  window.onmessage = ({ origin, data }) => {
    if (origin !== location.origin || data?.type !== 'embeddedSSOFinished') return;
    we.api
      .discover({ sessionID: data.sessionID, skipToken: true }, { sessionProcessing: false })
      .done(authMgr.continueIn);
  };
  return true;
}

/** On phones the address does not contain the page. */
function restart() {
  const path = App.isMobile && globalThis.NavigationMgr?.getOpenPath();
  if (path && `/${path}` !== we.getHomeLink()) storeWantedURL(`/${path}`, authMgr.getUserId());
  signInAtNextStart();
  we.reload();
}

const reload = () => reloadPage(restart);

/** The app's own login page and the form that sets cookies need a reload. */
function signInHere() {
  const staysOnPage = authMgr.hasOnboardingConfig() && !authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE);
  return staysOnPage ? openSignInAbove() : reload();
}

async function offerSignIn() {
  let dialog: Dialog | undefined;
  let hasNewSession = false;
  signInOffer.withdraw = () => {
    wasDeclined = false;
    hasNewSession = true;
    dialog?.hide();
  };
  const module = await import('~/ui/widgets/dialog/Dialog');
  await whenTypingPauses();
  if (hasNewSession || isSigningIn() || !isInTheApp()) {
    signInOffer.isOpen = false;
    return;
  }
  let goOn: (() => unknown) | undefined;
  dialog = new module.Dialog(
    {
      type: 'confirm',
      content: we.i18n.get('error.SessionInvalidException'),
      okButtonText: we.i18n.get('signin.submit'),
      cancelButtonText: we.i18n.get('dialog.cancel'),
      // The failed request may belong to a page that is only just arriving.
      keepOnNavigation: true,
      isUnasked: true,
      // Only once the dialog has removed its history entry: going back would cancel the reload.
      onHide() {
        // Also before a reload: the user may refuse to leave the page.
        signInOffer.isOpen = false;
        goOn?.();
      },
    },
    () => {
      stopAsking();
      if (!trovane.ui?.editor?.widget) goOn = reload;
      // Browsers open a window only during the click, and the phone shell has only one.
      else if (App.isNative || !signInBeside()) goOn = signInHere;
    },
    stopAsking,
  );
}

export const SessionInvalidExceptionHandler: ServerExceptionHandler = {
  type: 'SessionInvalidException',

  handleError(error: ApiError, context: ErrorContext) {
    const isIgnored = isOfFormerSession(context) || matchesApiCall('POST /tracking/event', context);
    if (mayAsk() && isInTheApp() && !isIgnored) {
      signInOffer.isOpen = true;
      offerSignIn().catch(() => {
        signInOffer.isOpen = false;
      });
    }
    return skipHandling(error, context);
  },
};
