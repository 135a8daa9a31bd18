/** The dialog that tells the user that the session has ended. */
export const signInOffer: {
  isOpen: boolean;
  /** Closes it, because the user has signed in again. */
  withdraw?(): void;
  /** Closes a step of the sign-in that is open above the app, for the same reason. */
  closeStep?(): void;
} = { isOpen: false };
