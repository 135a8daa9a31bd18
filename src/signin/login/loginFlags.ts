/** The branch's flags that change the login page. Before any session those of the built app count. */
const has = (flag: string) => we.authMgr.hasFlag(flag);

export const loginFlags = {
  /** People sign in with an identifier, and can recover and change their password here. */
  get isReworked() {
    return has('preview_signin_rework');
  },
  /** The identifier is the e-mail address. */
  get usesEmail() {
    return has('preview_signin_rework_email');
  },
  /** New people complete their profile here, and nothing typed is remembered. */
  get completesProfile() {
    return has('preview_signin_rework_complete_profile');
  },
  /** An access code alone is enough. */
  get usesSimpleCode() {
    return has('preview_simple_code_login');
  },
  /** A new password comes by mail instead of a recovery code. */
  get resetsByMail() {
    return this.usesEmail || this.completesProfile;
  },
};
