/** What each request needs from the session, read through getters so that requests always use the current one. */
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import { AppHeaders } from '../rest/AppHeaders';
import type { SessionRequestOptions } from '../rest/SessionRequestBuilder';
import { createRequestId, getCsrfToken, getSessionID } from './session';
import { hasUser } from './state';

/**
 * Copying this object with a spread would read each getter once and freeze the session's values at
 * that moment.
 */
export const sessionRequestOptions = (): SessionRequestOptions => ({
  get baseUrl() {
    return App.system.baseURL;
  },
  // Runs again at every read, so a caller that needs the same id twice must keep the first result.
  get requestId() {
    return createRequestId();
  },
  get sessionId() {
    return getSessionID();
  },
  get csrfToken() {
    return getCsrfToken();
  },
  get sessionHeader() {
    return FlagMgr.has(FeatureFlag.USE_SESSION_CUSTOM_HEADER);
  },
  // Left out as soon as a session id is held, even if its user is still unknown.
  get publicAreaToken() {
    return hasUser() ? undefined : App.publicAreaToken;
  },
  withCredentials: true,
  get trovaneApp() {
    return AppHeaders.trovaneApp;
  },
  xTrovaneAppVersion: AppHeaders.xTrovaneAppVersion,
  xTrovaneFeatures: AppHeaders.xTrovaneFeatures,
});
