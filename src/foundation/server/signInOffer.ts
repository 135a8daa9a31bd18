/** The dialog that tells the user that the session has ended. */
export const signInOffer: {
  isOpen: boolean;
  /** Closes it, because the user has signed in again. */
  withdraw?(): void;
} = { isOpen: false };
