/** Fixtures for news tests: user, device and posts. */
import { vi } from 'vitest';
import '~/foundation/app/App';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { Channel, Post } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import '~/foundation/state/cache/cacheMgr';
import { i18n } from '~/foundation/state/i18n';

// Text bundles are not loaded: the response could arrive after the test has ended.
vi.hoisted(() => {
  // Hoisted code runs before the imports, so modules that fetch while loading already get this
  // function. Its promise never settles, so waiting code neither continues nor fails.
  globalThis.fetch = () => new Promise(() => undefined);
});

/**
 * An empty reader is a signed-in user without tags or flags, while null means that nobody is
 * signed in.
 */
export interface Reader {
  tags?: string[];
  flags?: string[];
}

/** Simulates a desktop browser by default. Texts are rendered as their keys. */
export function setUp(screen: Partial<We> = {}, reader: Reader | null = {}) {
  // Has to come first, as it would undo the spies set below. Tests must therefore add their own
  // spies after calling this, and may call it again to switch device or user.
  vi.restoreAllMocks();
  // Writes all defaults each time, so a previous screen does not persist; `screen` comes last and
  // wins.
  Object.assign(
    we,
    { mobile: false, compact: false, touch: false, isPublic: false, platform: 'web' },
    screen,
  );
  // Posts cached by one test would otherwise be found by the next.
  we.cacheMgr.cleanPosts();
  vi.spyOn(authMgr, 'hasUser').mockReturnValue(!!reader);
  vi.spyOn(authMgr, 'hasTag').mockImplementation(tag => !!reader?.tags?.includes(tag));
  vi.spyOn(authMgr, 'hasFlag').mockImplementation(flag => !!reader?.flags?.includes(flag));
  vi.spyOn(FlagMgr, 'has').mockReturnValue(false);
  // Arguments are appended to the key: "a" with ["x", "y"] gives "a(x|y)", and without arguments
  // it stays "a".
  vi.spyOn(i18n, 'get').mockImplementation(((key: string, args?: unknown) =>
    args ? `${key}(${[args].flat().join('|')})` : key) as typeof i18n.get);
}

/**
 * Fields in `more` replace whole values, so a new `config` drops the default title. That title
 * holds an entity to show whether texts are decoded.
 */
export const channel = (more: Partial<Channel> = {}) =>
  ({
    id: 'c1',
    entityType: 'installation',
    contentType: 'articles',
    rights: [],
    config: { localization: { en_US: { title: 'Nord &amp; South' } } },
    ...more,
  }) as Channel;

const allowed = {
  likingAllowed: true,
  likingEnabled: true,
  commentingAllowed: true,
  commentingEnabled: true,
  sharingAllowed: true,
  sharingEnabled: true,
};

/**
 * `contents` is merged into the English texts and keeps the default title unless it brings one.
 * `more` replaces top-level fields entirely, including `contents` and the permissions.
 */
export const post = (id: string, more: Partial<Post> = {}, contents: Post['contents'][string] = {}) =>
  ({
    id,
    entityType: 'post',
    channel: channel(),
    published: '2020-05-04T08:00:00.000Z',
    contents: { en_US: { title: `Title ${id}`, ...contents } },
    likes: { total: 2, isLiked: false },
    comments: { total: 1, rights: [] },
    ...allowed,
    ...more,
  }) as Post;

export const picture = {
  wide: { url: 'https://pictures.example/wide.jpg', width: 700, height: 394 },
  wide_first: { url: 'https://pictures.example/first.jpg', width: 1900, height: 1069 },
  compact: { url: 'https://pictures.example/compact.jpg', width: 400, height: 225 },
  compact_first: { url: 'https://pictures.example/compact-first.jpg', width: 800, height: 450 },
};
