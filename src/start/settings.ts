/** Settings of the app's maker: own staff, earlier backends, external services. */
export const startSettings = {
  /** Backends used by earlier versions of the app. Data stored for them is migrated. */
  earlierBackendURLs: [] as string[],
  /** Mail domains of accounts that see client errors in a dialog outside production. */
  staffMailDomains: [] as string[],
  partnerName: '',
  testerMailDomain: '',
  /** The session-recording service: script URL and account. */
  sessionRecording: { scriptURL: '', organisationID: '' },
  outdatedBrowserPage: '/img/shared/outdated.html',
};
