/** What the maker of the app sets for its own staff, its earlier backends and outside services. */
export const startSettings = {
  /** Backends that earlier versions of the app talked to; what they left on the device is taken over. */
  earlierBackendURLs: [] as string[],
  /** Accounts that see client errors in a dialog outside production. */
  staffMailDomains: [] as string[],
  partnerName: '',
  testerMailDomain: '',
  /** The session-recording service: the URL of its script and the account it records for. */
  sessionRecording: { scriptURL: '', organisationID: '' },
  outdatedBrowserPage: '/img/shared/outdated.html',
};
