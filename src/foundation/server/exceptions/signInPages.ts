/** The members of the sign-in pages that the handlers of server exceptions use. */
import { App } from '../../app/App';
import type { HypermediaLink } from '../links/HypermediaLink';
import { currentPageID } from './util';

interface ShowOptions {
  asDialog?: boolean;
  asPage?: boolean;
  preventHide?: boolean;
  /** Restricts the app's own login page to this view. */
  forcedView?: string;
}

interface SignInPage {
  show(options?: ShowOptions): unknown;
  /** Set while the page is shown in a dialog. */
  dialog?: unknown;
  initCompleteProfileView?(link: HypermediaLink): void;
  showView?(name: string): void;
}

const completeProfile = 'complete_profile';
const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

/** The branch's own sign-in page, or else the app's login page. */
async function loadPage(): Promise<SignInPage> {
  const { loadSignIn } = await import('~/signin/loadSignIn');
  return (await loadSignIn()) as SignInPage;
}

const ownLogin = () => (we.ui as { login?: SignInPage } | undefined)?.login;

export const isLoginShown = () =>
  we.authMgr.isAccessPage()
    ? currentPageID() === 'signin'
    : currentPageID() === 'login' || !!ownLogin()?.dialog;

/** Opens the sign-in, which the user cannot close. Waits up to 800 ms for a running page transition. */
export async function openSignIn() {
  const page = await loadPage();
  for (let tries = 0; tries < 4 && NavigationMgr.isTransitioning; tries += 1) await wait(200);
  const options: ShowOptions = { asDialog: !App.isMobile, asPage: false, preventHide: true };
  if (!we.authMgr.hasOnboardingConfig()) options.forcedView = completeProfile;
  page.show(options);
}

/** Opens the sign-in above the page, which stays as it is. */
export async function openSignInAbove() {
  (await loadPage()).show({ asDialog: !App.isMobile, asPage: false });
}

export async function openLoginOfPublicArea(link: HypermediaLink) {
  (await loadPage()).show({ preventHide: true });
  await wait(50);
  showCompleteProfile(link);
}

/** Shows the form for the missing profile data in the open login page. */
export async function showCompleteProfile(link: HypermediaLink) {
  if (we.authMgr.isAccessPage()) {
    const page = NavigationMgr.getPage() as {
      _renderCompleteProfileView?(link: HypermediaLink): void;
    } | null;
    return page?._renderCompleteProfileView?.(link);
  }
  const login = await loadPage();
  login.initCompleteProfileView?.(link);
  await wait(100);
  login.showView?.(completeProfile);
}
