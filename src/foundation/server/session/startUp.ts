/**
 * The session manager's work before the app starts: start URL, stored session, request builder and sign-in
 * configuration.
 */
import { App } from '../../app/App';
import { type GrowlMessage, growlStore } from '../../app/growlStore';
import { zura } from '../../app/zura';
import { withHostParameters } from '../../runtime/hostParameters';
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import type { SessionInfo } from '../records';
import { toErrorRecord } from '../rest/errorRecord';
import { readResponse } from '../rest/readResponse';
import { getRequestBuilder, setRequestBuilder } from '../rest/requestBuilderStore';
import { SessionRequestBuilder } from '../rest/SessionRequestBuilder';
import { readErrorFromURL } from './readErrorFromURL';
import { sessionRequestOptions } from './requestOptions';
import { _applySessionInfo } from './session';
import { applySignInInfo, hasUser, readStoredSession } from './state';

declare global {
  interface We {
    /** The query parameters with which the page was opened. */
    urlParameters: Record<string, string>;
  }
}

const discoveryTimeout = 5000;

/** The discovery without which the app has started: late, or failed. The login page goes on with it. */
export const missedDiscovery: { answer?: Promise<SessionInfo | null> } = {};

export async function startUp() {
  we.urlParameters ??= Object.fromEntries(new URLSearchParams(location.search));
  if (we.urlParameters.error) showErrorFromURL(we.urlParameters.error);
  // A simulated public area is shown as to a signed-out visitor, even if somebody is signed in.
  _applySessionInfo(App.isInPublicSimulationMode ? null : readStoredSession());
  setRequestBuilder(new SessionRequestBuilder(sessionRequestOptions()));
  if (!hasUser() && !App.hasPublicArea && !we.urlParameters.embedMode) await discoverSignIn();
}

function showErrorFromURL(parameter: string) {
  history.replaceState(history.state, '', withHostParameters(location.href.split('?')[0]));
  setTimeout(async () => {
    const error = (await readErrorFromURL(parameter)) as object | undefined;
    // Anybody can write such a link, so the app shows its own text for the type, not the message.
    showGrowl({ ...error, message: undefined });
  }, 100);
}

/** Waits for the texts and for the messages' implementation, which is installed a little later. */
function showGrowl(message: GrowlMessage) {
  zura.initialize(() => {
    const { Growl } = we.ui?.widget ?? {};
    if (Growl) return void new Growl(message, { type: 'error' });
    const stop = growlStore.subscribe(growl => {
      stop();
      growl.show(message, { type: 'error' });
    });
  }, true);
}

/**
 * A signed-out visitor has to see the branch's own sign-in page. If the backend does not respond in time, the app's
 * own login page is shown, with a message about the failure.
 */
async function discoverSignIn() {
  const tooLate = new Promise<never>((_, reject) => setTimeout(reject, discoveryTimeout));
  const discovery = discoverAsStranger();
  try {
    const answer = await Promise.race([discovery, tooLate]);
    if (answer?.app) applySignInInfo(answer.app);
  } catch (error) {
    missedDiscovery.answer = discovery;
    showGrowl(toErrorRecord(error));
  }
}

/** Sends no cookies: with a session whose sign-in is unfinished, the backend would refuse the request. */
export async function discoverAsStranger() {
  const endpoint = '/auth/discover';
  const request = getRequestBuilder().buildRequest({ endpoint });
  const response = await getRuntimeAdapter().fetch({ ...request, credentials: 'omit' });
  return (await readResponse(response, { endpoint })) as SessionInfo | null;
}
