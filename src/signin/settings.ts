/** What the maker of the app sets for signing in. */
export const signInSettings = {
  /** Its web pages leave out their own frame when the phone shell shows them. */
  makerDomain: 'trovane.example',
  /** Single sign-on of the phone shell ends on this page, which closes the in-app tab. */
  signOnLandingPage: 'https://www.trovane.example/sso/loggedin.html',
};
