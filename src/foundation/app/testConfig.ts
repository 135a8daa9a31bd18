/** The configuration that unit tests run with. */
import type { AppConfig } from '../server/records';

/**
 * The hosts end in `.example`, a reserved domain, so a request that a test forgets to fake reaches
 * no real server. The default locale is among the available ones.
 */
export const testConfig: AppConfig = {
  appSlug: 'trovanetest',
  appTitle: { en_US: 'Trovane' },
  branchSlug: '',
  branchSnapshot: {
    id: '000000000000000000000001',
    name: 'Trovane',
    config: { flags: [], availableLocales: ['en_US', 'de_DE'], defaultLocale: 'en_US' },
  },
  distConfig: { storeLinks: [], type: 'web' },
  system: {
    baseURL: 'https://backend.example',
    webURLs: { default: 'https://app.example' },
    type: 'test',
    region: 'de',
    systemSlug: 'testDE',
  },
};
