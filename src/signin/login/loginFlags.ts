/** The branch's flags that change the login page. Before any session those of the built app count. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';

export const loginFlags = {
  /** People sign in with an identifier, and can recover and change their password here. */
  get isReworked() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIGNIN_REWORK);
  },
  /** The identifier is the e-mail address. */
  get usesEmail() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIGNIN_REWORK_EMAIL);
  },
  /** New people complete their profile here, and nothing typed is remembered. */
  get completesProfile() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIGNIN_REWORK_COMPLETE_PROFILE);
  },
  /** An access code alone is enough. */
  get usesSimpleCode() {
    return we.authMgr.hasFlag(FeatureFlag.PREVIEW_SIMPLE_CODE_LOGIN);
  },
  /** A new password comes by mail instead of a recovery code. */
  get resetsByMail() {
    return this.usesEmail || this.completesProfile;
  },
};
