/** Whether a dialog is telling the user that the session has ended. */
export const signInOffer = { isOpen: false };
