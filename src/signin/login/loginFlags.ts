/**
 * Feature flags of the branch that change the login page. Without a session, those of the app's configuration apply.
 */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';

export const loginFlags = {
  /** Users sign in with an identifier, and can recover and change their password here. */
  get isReworked() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIGNIN_REWORK);
  },
  /** The identifier is the e-mail address. */
  get usesEmail() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIGNIN_REWORK_EMAIL);
  },
  /** New users complete their profile here, and typed values are not remembered. */
  get completesProfile() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIGNIN_REWORK_COMPLETE_PROFILE);
  },
  /** Users can sign in with only an access code. */
  get usesSimpleCode() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIMPLE_CODE_LOGIN);
  },
  /** A new password is sent by e-mail instead of a recovery code. */
  get resetsByMail() {
    return this.usesEmail || this.completesProfile;
  },
};
