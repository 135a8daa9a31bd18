/** The sign-in pages as far as the handlers of server exceptions drive them. */
import { App } from '../../app/App';
import type { HypermediaLink } from '../links/HypermediaLink';
import { currentPageID } from './util';

interface ShowOptions {
  asDialog?: boolean;
  asPage?: boolean;
  preventHide?: boolean;
  /** The app's own login page then offers this view alone. */
  forcedView?: string;
}

interface SignInPage {
  show(options?: ShowOptions): unknown;
  /** Set while the page stands in a dialog. */
  dialog?: unknown;
  initCompleteProfileView?(link: HypermediaLink): void;
  showView?(name: string): void;
}

const completeProfile = 'complete_profile';
const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

/** The branch's own sign-in where it has one, else the app's login page. */
async function loadPage(): Promise<SignInPage> {
  const { loadSignIn } = await import('~/signin/loadSignIn');
  return (await loadSignIn()) as SignInPage;
}

const ownLogin = () => (we.ui as { login?: SignInPage } | undefined)?.login;

export const isLoginShown = () =>
  we.authMgr.isAccessPage()
    ? currentPageID() === 'signin'
    : currentPageID() === 'login' || !!ownLogin()?.dialog;

/** The user cannot close it. A page that is just moving in or out goes first, for at most 800 ms. */
export async function openSignIn() {
  for (let tries = 0; tries < 4 && NavigationMgr.isTransitioning; tries += 1) await wait(200);
  const options: ShowOptions = { asDialog: !App.isMobile, asPage: false, preventHide: true };
  if (!we.authMgr.hasOnboardingConfig()) options.forcedView = completeProfile;
  (await loadPage()).show(options);
}

export async function openLoginOfPublicArea(link: HypermediaLink) {
  (await loadPage()).show({ preventHide: true });
  await wait(50);
  showCompleteProfile(link);
}

/** Turns the open login into the form for the missing profile data. */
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
