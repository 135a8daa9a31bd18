/**
 * Sends the requests that the last start has noted, while the app's code is still on its way. It runs in the entry,
 * before the configuration is read, and therefore reads the browser's storage itself.
 */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { sendEarly } from '~/foundation/runtime/web/earlyResponses';
import { createRequestId, describeApp, features } from '~/foundation/server/rest/appIdentity';
import { SessionRequestBuilder } from '~/foundation/server/rest/SessionRequestBuilder';
import type { HeldSession } from '~/foundation/server/session/state';
import { type StartNote, startNoteKey } from './StartNote';

/** With one of these stored, the start asks for something else, or the backend would refuse. */
const blockingKeys = [
  'no_discover',
  'enforce-change-password',
  'enforce-complete-profile',
  'ongoing-confirmation',
];

export function sendStartRequests() {
  if (we.native || we.simulated || location.search) return;
  try {
    send();
  } catch {
    // The storage is blocked or damaged: the app asks when it gets there.
  }
}

function send() {
  const suffix = `__${startNoteKey}`;
  const baseUrl = Object.keys(localStorage)
    .find(key => key.endsWith(suffix))
    ?.slice(0, -suffix.length);
  if (!baseUrl) return;
  const read = (key: string) => JSON.parse(localStorage.getItem(`${baseUrl}__${key}`) ?? 'null');

  const note: StartNote = read(startNoteKey);
  const { user, sessionID, pending }: HeldSession = read('sessionInfo') ?? {};
  if (!user || pending || user.id !== note.userID || blockingKeys.some(read)) return;

  const flags = [user.config?.flags, user.branch?.config?.flags].flat();
  const builder = new SessionRequestBuilder({
    baseUrl,
    sessionId: sessionID,
    sessionHeader: flags.includes(FeatureFlag.USE_SESSION_CUSTOM_HEADER),
    withCredentials: true,
    trovaneApp: describeApp(note.branchSlug, note.distMode),
    xTrovaneAppVersion: we.version,
    xTrovaneFeatures: features,
    get requestId() {
      return createRequestId();
    },
  });
  const endpoints = [...note.common, ...(location.pathname === '/' ? note.home : [])];
  sendEarly(
    endpoints.map(endpoint => builder.buildRequest({ endpoint })),
    () => we.authMgr?.getUser()?.id === user.id && we.authMgr.getSessionID() === sessionID,
  );
}
