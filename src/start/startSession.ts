/** Decides which session the app starts with. The first rule that applies wins. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { type ApiError, ClientErrorType } from '~/foundation/server/api/ApiError';
import { isSessionInfo } from '~/foundation/server/api/call';
import type { SessionInfo } from '~/foundation/server/records';
import { openLoginNext } from '~/foundation/server/session/openLoginNext';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';
import { initializeApp } from './initializeApp';
import { failStart } from './startFailure';
import { haltWith, type StartResult, startContext } from './startState';
import { initialSSOInTeamsRedirect, notifySuccessInTeamsSSOFlow } from './teamsSignOn';

const initialize = (result?: StartResult) => initializeApp(result).catch(failStart);

function haltAndInitialize(error: ApiError) {
  haltWith(error);
  initialize();
}

export function startSession() {
  const parameters = we.urlParameters;
  if ('startSSOFlowInTeamsPopup' in parameters && parameters.SSOUrl) return initialSSOInTeamsRedirect();

  if (parameters.sessionID && isPopup()) return passToOpener(parameters.sessionID);

  const usesCookies = we.authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE);
  if (usesCookies && LocalStore.getItem('session_cookie_sso_finished')) {
    LocalStore.setItem('session_cookie_sso_finished', false);
    parameters.sso = 'true';
  }

  if (we.authMgr.hasUser()) {
    if (!LocalStore.getItem('no_discover')) return rediscover();
  } else if (parameters.sessionID || (usesCookies && parameters.sso)) {
    return returnFromSignOn(parameters.sessionID);
  } else if (App.autoLoginData) {
    const { user, password } = App.autoLoginData;
    we.api
      .login(user, password)
      .done(initialize)
      .fail(error => {
        // With the wrong password, somebody can still sign in by hand.
        if (error.type === 'LoginFailedException') startContext.failure = error;
        else haltWith(error);
        initialize(error);
      });
    return forgetNoDiscover();
  } else if (parameters.action === 'restart-SSO' && isPopup() && goToProvider()) return;
  else if (App.hasPublicArea && !uiUtil.embedMode && !isPopup() && !LocalStore.getItem(signInFirst))
    return startPublicArea();
  else if (App.hasPublicArea || uiUtil.embedMode) return startWithSignIn();

  initialize().then(forgetNoDiscover);
}

/** Whether this is the app's own popup. The provider's pages may have cut the connection to its opener. */
const isPopup = () => uiUtil.SSOFlowInPopup && !App.isNative && !!window.opener;

/** Goes on to the sign-on that the user has chosen in the opener, which is only readable if it is a page of this app. */
function goToProvider(): boolean {
  try {
    const { signOnURL } = window.opener.we;
    // In a foreign opener, a frame called "we" could contain an element of that id.
    if (typeof signOnURL !== 'string') return false;
    location.replace(signOnURL);
    return true;
  } catch {
    return false;
  }
}

/** Set before a reload that is to lead to the sign-in. */
const signInFirst = 'sign-in-first';
const forgetNoDiscover = () => LocalStore.setItem('no_discover', null);

/** Validates the stored session. If it has expired, `startSession` runs again without it. */
function rediscover() {
  const wasSignedIn = !!we.authMgr.getUser();
  we.api
    .discover()
    .done((answer: SessionInfo | ApiError | null) => {
      const isException = !!answer && 'identifier' in answer;
      if (!isException && !isSessionInfo(answer))
        return haltAndInitialize({ type: ClientErrorType.serverDown });
      // The user may have signed in here with a password.
      const sessionID = isPopup() && !isException && !we.urlParameters.error && we.authMgr.getSessionID();
      if (answer.user && sessionID) return passToOpener(sessionID);
      if (answer.user) LocalStore.setItem(signInFirst, null);
      if (answer.user || isException) return initialize(answer);
      if (wasSignedIn) {
        startContext.failure = { type: 'SessionInvalidException' };
        openLoginNext();
      }
      startSession();
    })
    .fail(haltAndInitialize);
  we.authMgr.requestMenuEarly();
  forgetNoDiscover();
}

/** The app that opened this popup may be in a frame, which has a separate storage. No other site gets the session. */
function passToOpener(sessionID: string) {
  window.opener.postMessage({ type: 'embeddedSSOFinished', sessionID }, location.origin);
  window.close();
}

function returnFromSignOn(sessionID: string | undefined) {
  if (uiUtil.SSOFlowInTeamsPopup && !App.isNative) return void notifySuccessInTeamsSSOFlow();

  history.replaceState(history.state, '', location.pathname + location.hash);
  we.afterSignupStep(undefined, sessionID, initialize, error => {
    haltWith(error);
    initialize(error);
  });
  forgetNoDiscover();
}

function startPublicArea() {
  we.isPublic = true;
  we.api
    .discover()
    .done(answer => {
      const platforms = App.publicAreaRestrictedPlatforms;
      const isAllowedHere = !platforms?.length || platforms.includes(we.platform);
      if (!we.hasPublicArea(answer) || !isAllowedHere) {
        App.disablePublicArea();
        we.isPublic = false;
      }
      initialize(answer);
    })
    .fail(haltAndInitialize);
  forgetNoDiscover();
}

/** An embedded app and the popup never show the public area, nor does a reload for a new sign-in. */
function startWithSignIn() {
  we.isPublic = false;
  we.api
    .discover()
    .done(answer => {
      LocalStore.setItem(signInFirst, null);
      App.disablePublicArea();
      initialize(answer);
    })
    .fail(haltAndInitialize);
  forgetNoDiscover();
}
