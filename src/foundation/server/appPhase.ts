/** How far the app has started. The navigation marks the document element once it is running. */
const isMarked = (className: string) => document.documentElement.classList.contains(className);

export const isSignedInAppRunning = () => isMarked('loggedin');
export const isAppInitialized = () => isSignedInAppRunning() || isMarked('loggedout');

/** Whether the address is that of a legal document, which can be read before its terms are accepted. */
export const isLegalPage = (address: string) =>
  new URL(address, `${location.origin}/`).pathname.split('/')[1] === 'legal';
