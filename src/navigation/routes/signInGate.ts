/** Shows the sign-in, whatever the URL, to users who are not signed in or have not completed all its steps. */
import { App } from '~/foundation/app/App';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { RuleGroup } from './Visit';
import { rememberWantedPage } from './wantedPage';

export const signInGate: RuleGroup = async ({ path, segments: [first], data, show }) => {
  const needsPassword = !!LocalStore.getItem('enforce-change-password');
  const needsProfile = !!LocalStore.getItem('enforce-complete-profile');
  // A link can be opened during a step that follows the sign-in. Its session has a user, but no rights yet.
  const hasUser = we.authMgr.getUser() && !we.authMgr.getSessionInfo()?.pending;
  const isSignedOut = !hasUser && (!we.isPublic || (App.isMobile && first === 'login'));
  if (!isSignedOut && !needsPassword && !needsProfile) return false;

  if (first && first !== 'login') rememberWantedPage(path, data);
  if (needsPassword) LocalStore.setItem('login_view', 'change_password');
  if (needsProfile) LocalStore.setItem('login_view', 'complete_profile');
  const { loadSignIn } = await import('~/signin/loadSignIn');
  return show(await loadSignIn(), undefined, '/');
};
