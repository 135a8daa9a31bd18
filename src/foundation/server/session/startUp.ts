/** What the session manager does before the app starts: start URL, stored session, requests, sign-in set-up. */
import { App } from '../../app/App';
import { type GrowlMessage, growlStore } from '../../app/growlStore';
import { zura } from '../../app/zura';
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

export async function startUp() {
  we.urlParameters = Object.fromEntries(new URLSearchParams(location.search));
  if (we.urlParameters.error) showErrorFromURL(we.urlParameters.error);
  // The simulation of the public area shows it as a stranger sees it, whoever is signed in beside it.
  _applySessionInfo(App.isInPublicSimulationMode ? null : readStoredSession());
  setRequestBuilder(new SessionRequestBuilder(sessionRequestOptions()));
  if (!hasUser() && !App.hasPublicArea && !we.urlParameters.embedMode) await discoverSignIn();
}

function showErrorFromURL(parameter: string) {
  // An embedded app stays embedded, also after the next reload.
  const { embedMode } = we.urlParameters;
  const query = embedMode ? `?${new URLSearchParams({ embedMode })}` : '';
  history.replaceState(history.state, '', location.href.split('?')[0] + query);
  setTimeout(async () => {
    showGrowl((await readErrorFromURL(parameter)) ?? '');
  }, 100);
}

/** Waits for the texts, as start functions do, and for the messages, which are installed a little later. */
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
 * A signed-out visitor has to see the branch's own sign-in page. Without a response in time, the app's own shows, and
 * a message says why nobody can sign in there yet.
 */
async function discoverSignIn() {
  const tooLate = new Promise<never>((_, reject) => setTimeout(reject, discoveryTimeout));
  try {
    const answer = await Promise.race([discoverAsStranger(), tooLate]);
    if (answer?.app) applySignInInfo(answer.app);
  } catch (error) {
    showGrowl(toErrorRecord(error));
  }
}

/** A session that a sign-on has left in a cookie must not speak here: with a step open, it would be refused. */
async function discoverAsStranger() {
  const endpoint = '/auth/discover';
  const request = getRequestBuilder().buildRequest({ endpoint });
  const response = await getRuntimeAdapter().fetch({ ...request, credentials: 'omit' });
  return (await readResponse(response, { endpoint })) as SessionInfo | null;
}
