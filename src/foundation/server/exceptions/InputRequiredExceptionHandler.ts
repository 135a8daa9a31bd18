/** The backend requires more profile data before the session can continue. */
import { App } from '../../app/App';
import { FeatureFlag } from '../../app/FeatureFlag';
import { zura } from '../../app/zura';
import { LocalStore } from '../../state/storage/LocalStore';
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { isAppInitialized } from '../appPhase';
import type { HypermediaLink } from '../links/HypermediaLink';
import { linksStore } from '../links/LinksStore';
import { authMgr } from '../session/authMgr';
import { isLoginShown, openLoginOfPublicArea, openSignIn, showCompleteProfile } from './signInPages';
import {
  continueInClient,
  currentPageID,
  getApiCall,
  type Handling,
  isInTheApp,
  type ServerExceptionHandler,
  skipHandling,
  skipWithoutSession,
  succeedWith,
} from './util';

const discovery = 'GET /auth/discover';
const signIn = 'POST /api/sessions';

function handleError(error: ApiError, context: ErrorContext): Handling {
  linksStore.addLinksFromEntity(error);
  const link = linksStore.getLink(error.ref ?? '', 'update');
  const call = getApiCall(context);
  if (!link || call === callOf(link) || call === 'POST /tracking/event') return skipHandling(error, context);
  if (authMgr.isPrivilegedArea()) return continueInClient(error);

  // The sign-in above an open page asks for the data by itself. The page stays in its own session until that is complete.
  if (call === signIn && isInTheApp()) return skipHandling(error, context);

  const isDiscovery = call === discovery;
  if (isDiscovery && we._completeProfileLink) return skipWithoutSession(error, context);
  if (isInTheApp() && currentPageID() !== 'signin') {
    enforce(link);
    void openSignIn();
    if (isDiscovery) return skipWithoutSession(error, context);
  }
  // The page of the access area has the same id, but does not ask for the data by itself.
  if (currentPageID() === 'signin' && authMgr.hasOnboardingConfig() && !authMgr.isAccessPage())
    return skipWithoutSession(error, context);

  if (call === signIn && !authMgr.isAccessPage()) authMgr.applyTemporarySessionInfo(error);
  if (call === 'GET /api/menu') return skipHandling(error, context);
  if (isLoginShown()) {
    enforce(link);
    void showCompleteProfile(link);
    return skipHandling(error, context);
  }
  if (isDiscovery && !isAppInitialized()) {
    enforce(link);
    return succeedWith(error);
  }
  if (isDiscovery && authMgr.isClient() && we.isPublic && !authMgr.hasOnboardingConfig()) {
    enforce(link);
    void openLoginOfPublicArea(link);
  }
  return skipHandling(error, context);
}

/** The link's request in the format of `getApiCall`. */
const callOf = (link: HypermediaLink) => `POST ${link.data.href.replace(/^[^:]+:\/\/[^/]*/, '')}`;

/** Makes the sign-in pages ask for the data, also after a reload. */
function enforce(link: HypermediaLink) {
  const usesCookies = authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE);
  if (usesCookies) we._completeProfileLink = link;
  const readsLegalPage = usesCookies && !App.isMobile && location.href.includes('/legal/');
  if (authMgr.isAccessPage() || readsLegalPage) return;
  we._completeProfileLink = link;
  LocalStore.setItem('enforce-complete-profile', true);
}

export const InputRequiredExceptionHandler: ServerExceptionHandler = {
  identifier: 403010,
  type: 'InputRequiredException',
  handleError,
};

declare global {
  interface TrovaneErrors {
    InputRequiredExceptionHandler: ServerExceptionHandler;
  }
}
zura.deploy('trovane.errors.InputRequiredExceptionHandler', () => InputRequiredExceptionHandler);
