/** Holds the place of the phone's bottom toolbar, which is still to come. */
export const toolbar = { init: () => undefined };
