/** Holds the place of the desktop's search, quick links and profile, which are still to come. */
export const DesktopHeader = (_props: { loggedIn: boolean }) => null;
