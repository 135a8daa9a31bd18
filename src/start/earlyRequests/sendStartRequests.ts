/**
 * Sends the requests recorded by the last start while the app's code is still loading. It runs in the entry script,
 * before the configuration is loaded, so it reads `localStorage` directly.
 */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { sendEarly } from '~/foundation/runtime/web/earlyResponses';
import { createRequestId, describeApp, features } from '~/foundation/server/rest/appIdentity';
import { SessionRequestBuilder } from '~/foundation/server/rest/SessionRequestBuilder';
import type { HeldSession } from '~/foundation/server/session/state';
import { type StartNote, startNoteKey } from './StartNote';

/** If one of these keys is set, the start makes other requests, or the backend would refuse these. */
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
    // Storage is blocked or damaged: the app sends the requests itself later.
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
