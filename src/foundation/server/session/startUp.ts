/** What the session manager does before the app starts: start address, stored session, requests, sign-in set-up. */
import { App } from '../../app/App';
import { type GrowlMessage, growlStore } from '../../app/growlStore';
import type { SessionInfo } from '../records';
import { ApiClient } from '../rest/ApiClient';
import { setRequestBuilder } from '../rest/requestBuilderStore';
import { SessionRequestBuilder } from '../rest/SessionRequestBuilder';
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
  if (we.urlParameters.error) showErrorOfAddress(we.urlParameters.error);
  // The simulation of the public area shows it as a stranger sees it, whoever is signed in beside it.
  _applySessionInfo(App.isInPublicSimulationMode ? null : readStoredSession());
  setRequestBuilder(new SessionRequestBuilder(sessionRequestOptions()));
  if (!hasUser() && !App.hasPublicArea && !we.urlParameters.embedMode) await learnSignIn();
}

/** Single sign-on reports a failure in the address. Anybody can make such an address, so its texts lose all markup. */
function showErrorOfAddress(parameter: string) {
  history.replaceState(history.state, '', location.href.split('?')[0]);
  setTimeout(async () => {
    const { sanitize } = await import('../../../ui/util/ui/html');
    const message = cleanTexts(readError(parameter), text => sanitize(text, 'flat')) as GrowlMessage;
    showGrowl(message ?? '');
  }, 100);
}

/** The messages are installed a little later in the start. */
function showGrowl(message: GrowlMessage) {
  const { Growl } = we.ui?.widget ?? {};
  if (Growl) return void new Growl(message, { type: 'error' });
  const stop = growlStore.subscribe(growl => {
    stop();
    growl.show(message, { type: 'error' });
  });
}

/** The address bar has decoded the value once already; some senders encode it twice. */
function readError(text: string): unknown {
  for (const decode of [(value: string) => value, decodeURIComponent]) {
    try {
      return JSON.parse(decode(text));
    } catch {
      // Not in this form.
    }
  }
  return undefined;
}

function cleanTexts(value: unknown, clean: (text: string) => string): unknown {
  if (typeof value === 'string') return clean(value);
  if (Array.isArray(value)) return value.map(entry => cleanTexts(entry, clean));
  if (typeof value !== 'object' || !value) return value;
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, cleanTexts(entry, clean)]));
}

/** A signed-out visitor has to see the branch's own sign-in page. Without an answer in time, the app's own shows. */
async function learnSignIn() {
  const answer = await Promise.race([
    new ApiClient().get<SessionInfo>({ endpoint: '/auth/discover' }).catch(() => undefined),
    new Promise<undefined>(resolve => setTimeout(resolve, discoveryTimeout)),
  ]);
  if (answer?.app) applySignInInfo(answer.app);
}
