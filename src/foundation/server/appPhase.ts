/** How far the app has come. The navigation marks the document once it has started. */
const isMarked = (className: string) => document.documentElement.classList.contains(className);

export const isSignedInAppRunning = () => isMarked('loggedin');
export const isAppInitialized = () => isSignedInAppRunning() || isMarked('loggedout');
