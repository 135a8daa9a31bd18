/** The URLs that a start had to wait for, stored for the next start. Never holds a session or a response. */
export interface StartNote {
  userID: string;
  /** Copied from the configuration, which the next start has not loaded yet when it sends the requests. */
  branchSlug?: string;
  distMode: string;
  /** Paths with their query, relative to the backend's URL. Needed at every start. */
  common: string[];
  /** Paths of the home item and of its first page of posts. */
  home: string[];
}

/** Key in the `LocalStore`, which prefixes it with the backend's URL and deletes it at sign-out. */
export const startNoteKey = 'start-requests';
