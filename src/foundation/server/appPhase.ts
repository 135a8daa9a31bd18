/** How far the app has come. The navigation marks the document once it has started. */
const { classList } = document.documentElement;

export const isSignedInAppRunning = () => classList.contains('loggedin');
export const isAppInitialized = () => isSignedInAppRunning() || classList.contains('loggedout');
