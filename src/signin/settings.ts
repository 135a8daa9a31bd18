/** Sign-in settings of the app's maker. */
export const signInSettings = {
  /** Web pages of this domain hide their own header when the phone shell shows them. */
  makerDomain: 'trovane.example',
  /** The phone shell's single sign-on ends on this page, which closes the in-app tab. */
  signOnLandingPage: 'https://www.trovane.example/sso/loggedin.html',
};
