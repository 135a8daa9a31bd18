/** Small valid backend records for tests; pass only the fields that matter to the test. */
import type { Branch, Channel, Installation, MenuItem, Post, User } from '~/foundation/server/records';

/**
 * Fixed, so that results do not depend on the day of the run.
 */
const timestamp = '2020-05-04T08:00:00.000Z';

/**
 * `fields` replaces whole top-level values and does not merge them: a test that passes `config`
 * for its flags must also pass the locales if it needs them.
 */
export const buildBranch = (fields: Partial<Branch> = {}): Branch => ({
  id: 'branch1',
  slug: 'test',
  name: 'Trovane',
  colors: { backgroundColor: '#0b6b61' },
  profilefields: [],
  config: { flags: [], availableLocales: ['en_US', 'de_DE'], defaultLocale: 'en_US' },
  ...fields,
});

/**
 * The names also appear in `profile`, so they are taken from `fields` there too: `{ firstName:
 * 'Eva' }` gives the profile Eva Berg. A `profile` in `fields` replaces this one entirely.
 */
export const buildUser = (fields: Partial<User> = {}): User => ({
  id: 'user1',
  entityType: 'user',
  firstName: 'Ada',
  lastName: 'Berg',
  status: 'activated',
  enabled: true,
  pending: false,
  profile: { firstName: fields.firstName ?? 'Ada', lastName: fields.lastName ?? 'Berg' },
  ...fields,
});

export const buildInstallation = (fields: Partial<Installation> = {}): Installation => ({
  id: 'page1',
  entityType: 'installation',
  pluginID: 'page',
  published: true,
  rights: [],
  config: { localization: { en_US: { title: 'Handbook' } } },
  links: {},
  ...fields,
});

/**
 * `fields` is spread after the installation's values and the news defaults, so it wins over both.
 */
export const buildChannel = (fields: Partial<Channel> = {}): Channel => ({
  ...buildInstallation({ id: 'channel1', config: { localization: { en_US: { title: 'Company news' } } } }),
  pluginID: 'news',
  contentType: 'articles',
  ...fields,
});

/**
 * The `channelID` follows a given `channel`: one with the ID "c2" gives "c2". The reverse does not
 * hold: with a `channelID` alone, `channel` remains the default record with the ID "channel1".
 */
export const buildPost = (fields: Partial<Post> = {}): Post => ({
  id: 'post1',
  entityType: 'post',
  contentType: 'articles',
  channelID: fields.channel?.id ?? 'channel1',
  channel: buildChannel(),
  contents: { en_US: { title: 'A post' } },
  published: timestamp,
  updated: timestamp,
  rights: [],
  likes: { total: 0, isLiked: false },
  comments: { total: 0, rights: [] },
  acknowledgements: { isAcknowledged: false },
  links: {},
  ...fields,
});

export const buildMenuItem = (fields: Partial<MenuItem> = {}): MenuItem => ({
  id: 'item1',
  nodeType: 'installation',
  level: 1,
  config: { localization: { en_US: { title: 'Handbook' } } },
  ...fields,
});
