/** Chooses the first view of the app's own login for people whose session has ended. */
import { FeatureFlag } from '../../app/FeatureFlag';
import { LocalStore } from '../../state/storage/LocalStore';
import { authMgr } from './authMgr';

/** It would open with the registration. Where people sign in with a code, it opens with that form. */
export function openLoginNext() {
  if (!authMgr.hasFlag(FeatureFlag.PREVIEW_SIMPLE_CODE_LOGIN)) LocalStore.setItem('login_view', 'login');
}
