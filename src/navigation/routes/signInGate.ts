/** Shows the sign-in, whatever the URL, to users who are not signed in or have not completed all its steps. */
import { App } from '~/foundation/app/App';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { RuleGroup } from './Visit';
import { rememberWantedPage } from './wantedPage';

export const signInGate: RuleGroup = async ({ path, segments: [first], data, show }) => {
  const needsPassword = !!LocalStore.getItem('enforce-change-password');
  const needsProfile = !!LocalStore.getItem('enforce-complete-profile');
  const isSignedOut = !we.authMgr.getUser() && (!we.isPublic || (App.isMobile && first === 'login'));
  if (!isSignedOut && !needsPassword && !needsProfile) return false;

  if (first && first !== 'login') rememberWantedPage(path, data);
  if (needsPassword) LocalStore.setItem('login_view', 'change_password');
  if (needsProfile) LocalStore.setItem('login_view', 'complete_profile');
  const { loadSignIn } = await import('~/signin/loadSignIn');
  return show(await loadSignIn(), undefined, '/');
};
