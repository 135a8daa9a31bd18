/** How far the app has started. The navigation marks the document element once it is running. */
const isMarked = (className: string) => document.documentElement.classList.contains(className);

export const isSignedInAppRunning = () => isMarked('loggedin');
export const isAppInitialized = () => isSignedInAppRunning() || isMarked('loggedout');
