/** Loads the sign-in page: the steps configured by the branch, or the app's own login. */
import type { SessionInfo } from '~/foundation/server/records';
import type { Page } from '~/navigation/page';
import { loadComponentHeader } from '~/navigation/shell/header/componentHeader';

export interface SignInPage extends Page {
  /** Opens the step that the URL asks for. */
  handleURLAction(parameters: Record<string, string | undefined>): unknown;
  /** Lets new users choose their groups. */
  showGroupChooser(answer: SessionInfo): unknown;
  /** Whether the only option is a single sign-on, which can start without showing the page. */
  canSubmitWithoutShow(): boolean;
  submitWithoutShow(event?: Event): unknown;
  /** Continues with the session of a completed single sign-on. Only available with configured steps. */
  afterSSO?(sessionID: string): unknown;
}

export async function loadSignIn(): Promise<SignInPage> {
  // A step required by the backend can be shown before the router has started.
  const [page] = await Promise.all([loadPage(), loadComponentHeader()]);
  return page;
}

async function loadPage(): Promise<SignInPage> {
  if (we.authMgr.hasOnboardingConfig()) return (await import('./onboarding')).signin;
  return (await import('./login')).login;
}
