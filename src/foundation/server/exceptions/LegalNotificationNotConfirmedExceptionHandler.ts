/**
 * The user has to accept the branch's legal terms first. One dialog asks for it; the calls that failed meanwhile are
 * repeated afterwards, one after the other.
 */
import { App } from '../../app/App';
import { Deferred, type DeferredPromise } from '../../app/Deferred';
import { FeatureFlag } from '../../app/FeatureFlag';
import { zura } from '../../app/zura';
import { NativeBridge } from '../../runtime/NativeBridge';
import { LocalStore } from '../../state/storage/LocalStore';
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isAppInitialized, isLegalPage } from '../appPhase';
import { endStepSession, forgetOpenStep } from '../openStep';
import { authMgr } from '../session/authMgr';
import { signInAtNextStart } from '../session/signInAtNextStart';
import {
  blockAndResumeIfPossible,
  type Handling,
  isInTheApp,
  matchesApiCall,
  type ServerExceptionHandler,
  succeedWith,
} from './util';

const ongoingKey = 'ongoing-confirmation';

let confirmation: DeferredPromise<unknown, unknown> | undefined;
/** What the next call waits for: the user's decision, or the repetition of the previous failed call. */
let lastInLine: DeferredPromise<unknown, unknown>;

function handleError(error: ApiError, context: ErrorContext): Handling {
  if (!authMgr.getBranchConfig(false)) {
    const { sessionID, user, type } = error;
    authMgr.applyTemporarySessionInfo({ sessionID, user, type });
  }
  const address = globalThis.NavigationMgr?.getCurrentURL() ?? location.pathname;
  if (authMgr.isClient() && !App.isMobile && isLegalPage(address)) return succeedWith(error);

  if (!confirmation) {
    confirmation = lastInLine = confirm(error, context);
    confirmation.always(() => {
      confirmation = undefined;
    });
  }
  const repeated = blockAndResumeIfPossible(lastInLine, context);
  lastInLine = repeated;
  return repeated;
}

/** Resolves once the acceptance is saved. */
function confirm(error: ApiError, context: ErrorContext): DeferredPromise<unknown, unknown> {
  const answer = new Deferred<unknown, unknown>();
  showTermsConfirmation(error, context, answer).catch(failure => void answer.reject(failure));
  return answer.promise();
}

async function showTermsConfirmation(
  error: ApiError,
  context: ErrorContext,
  answer: Deferred<unknown, unknown>,
) {
  const [{ TermsConfirmationDialog }, { LegalDocuments }] = await Promise.all([
    import('~/signin/legal/TermsConfirmationDialog'),
    import('~/signin/legal/LegalDocuments'),
  ]);
  const confirmsBeforeSSO = authMgr.hasFlag(FeatureFlag.LEGAL_SSO_CONFIRM) && !isInTheApp();
  context.needsLogout = !isAppInitialized() || isInTheApp() || confirmsBeforeSSO;
  if (!isAppInitialized() && matchesApiCall('GET /auth/discover', context)) uncoverScreen();

  if (!authMgr.isAdminPanel()) authMgr.updateBranchLegalConfig(error.legalConfig);
  const termsConfirmation = LegalDocuments.needsTermsConfirmation(error.legalConfig);
  // Signing out reloads the page; only if it fails do the blocked calls continue.
  const signOut = (why: string) => void we.api.logout(why).fail(reason => void answer.reject(reason));
  if (!termsConfirmation) return signOut('Unable to obtain legal terms. Logout user ...');

  // Also read by the tabs in which the documents open, as long as this one is asking.
  const stopAsking = () => void LocalStore.setItem(ongoingKey, null);
  /** Back to the sign-in, or to the running app. A reload must not resume the sign-in without a password. */
  const giveUp = () => {
    if (!isInTheApp()) forgetOpenStep(error.sessionID);
    answer.reject(error);
  };
  LocalStore.setItem(ongoingKey, true);
  window.addEventListener('pagehide', stopAsking);
  answer.always(() => {
    stopAsking();
    window.removeEventListener('pagehide', stopAsking);
  });
  new TermsConfirmationDialog({
    termsConfirmation,
    needsLogout: context.needsLogout,
    onAccept(close) {
      if (error.sessionID) authMgr.patchSessionID(error.sessionID);
      const listsDocuments = authMgr.hasFlag(FeatureFlag.LEGAL_DOC_TARGETING_V2);
      const acceptedDocuments = listsDocuments ? LegalDocuments.getConfirmedLegalDocuments() : null;
      we.api
        .updateUserConfig({ acceptedLegalNotification: true, acceptedDocuments })
        .done(() => {
          close();
          answer.resolve();
        })
        .fail(failure => {
          we.util.ui.defaultOnError(failure);
          // Otherwise the dialog stays open for another try.
          if (failure.type !== 'SessionInvalidException') return;
          if (!isAppInitialized()) {
            // The start begins again, and then shows the message.
            LocalStore.setItem('showErrorAfterLogout', failure);
            signInAtNextStart();
          }
          close();
          giveUp();
        });
    },
    onDeny() {
      stopAsking();
      if (context.needsLogout) return signOut('declined legal terms');
      endStepSession(error.sessionID);
      giveUp();
    },
  });
}

/** The dialog may be the first thing shown, while the phone's splash screen still covers the page. */
function uncoverScreen() {
  if (App.isNative) {
    NativeBridge.setStatusBarTransparent();
    NativeBridge.hideSplashScreen();
  }
  if (App.isMobile) we.util.ui.applySafeAreaInsets();
}

export const LegalNotificationNotConfirmedExceptionHandler: ServerExceptionHandler = {
  identifier: 40325,
  type: 'LegalNotificationNotConfirmedException',
  handleError,
};

declare global {
  interface TrovaneErrors {
    LegalNotificationNotConfirmedExceptionHandler: ServerExceptionHandler;
  }
}
zura.deploy(
  'trovane.errors.LegalNotificationNotConfirmedExceptionHandler',
  () => LegalNotificationNotConfirmedExceptionHandler,
);
