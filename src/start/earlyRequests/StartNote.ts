/** What a start leaves for the next one: the URLs that it had to wait for. Never a session or a response. */
export interface StartNote {
  userID: string;
  /** From the configuration, which the next start has not read yet when it sends. */
  branchSlug?: string;
  distMode: string;
  /** Paths with their query, below the backend's URL. Every start needs them. */
  common: string[];
  /** The home item and its first page of posts. */
  home: string[];
}

/** In the `LocalStore`: it stands under the backend's URL, beside the session, and goes at sign-out. */
export const startNoteKey = 'start-requests';
