/** The page on which people sign in: the branch's own steps where it has configured them, else the app's login. */
import type { SessionInfo } from '~/foundation/server/records';
import type { Page } from '~/navigation/page';
import { loadComponentHeader } from '~/navigation/shell/header/componentHeader';

export interface SignInPage extends Page {
  /** Takes the step that a link into the app asks for. */
  handleURLAction(parameters: Record<string, string | undefined>): unknown;
  /** Lets somebody new choose their groups. */
  showGroupChooser(answer: SessionInfo): unknown;
  /** One single sign-on is all there is: it can start without the page. */
  canSubmitWithoutShow(): boolean;
  submitWithoutShow(event?: Event): unknown;
  /** Goes on with the session of a finished single sign-on; only the branch's own steps have it. */
  afterSSO?(sessionID: string): unknown;
}

export async function loadSignIn(): Promise<SignInPage> {
  // A step that the backend demands may show before the router has started.
  const [page] = await Promise.all([loadPage(), loadComponentHeader()]);
  return page;
}

async function loadPage(): Promise<SignInPage> {
  if (we.authMgr.hasOnboardingConfig()) return (await import('./onboarding')).signin;
  return (await import('./login')).login;
}
