/** Saves changes to posts and pages. Missing fields are left unchanged. */
import type {
  Localized,
  NotificationChannel,
  PostContents,
  Timestamp,
} from '../../src/foundation/server/records';
import type { Body, UserCall } from '../http/call';
import { accessDenied, invalidParameter, notFound } from '../http/errors';
import { type StoredInstallation, type StoredPost, stamp } from '../state';
import { canContribute, canManage } from './rights';

/**
 * Turns request bodies into changes of a stored post or page. savePost collects the checked values
 * in a partial post and assigns it in one go: a key that is absent there keeps its stored value,
 * while a key set to undefined erases it. savePage checks the right to manage itself; for posts,
 * channelForWriting finds the channel and checks the right to contribute. Both merge the contents
 * by language and field, and renew `updated`.
 */
const SWITCHES = [
  'commentingEnabled',
  'likingEnabled',
  'acknowledgingEnabled',
  'sharingEnabled',
  'highlighted',
] as const;

type Contents = Localized<{ [slug: string]: unknown }>;

/** Returns the changed contents. Null deletes a field or a language. */
function mergedContents(present: Contents, wanted: unknown, locales: string[]): Contents {
  if (wanted === undefined) return present;
  if (!isRecord(wanted)) throw invalidParameter('contents');
  // Works on a copy, so an error in a later language leaves the stored contents unchanged.
  const contents = { ...present };
  for (const [locale, change] of Object.entries(wanted)) {
    if (!locales.includes(locale)) throw invalidParameter('contents');
    // Null removes the whole language. Otherwise only the named fields change: `{ title: 'A',
    // teaser: 'B' }` with the change `{ teaser: null, content: 'C' }` becomes `{ title: 'A',
    // content: 'C' }`.
    if (change === null) delete contents[locale];
    else if (isRecord(change)) contents[locale] = withoutCleared({ ...present[locale], ...change });
    else throw invalidParameter('contents');
  }
  return contents;
}

const isRecord = (value: unknown): value is Body =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const withoutCleared = (values: Body) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== null));

/**
 * Converts the time to UTC, so that isPublished can compare it as text: 10:00 with the offset
 * +02:00 becomes 08:00Z. Text that Date.parse cannot read is an error.
 */
export function readTime(value: unknown, name: string): Timestamp {
  const time = typeof value === 'string' ? Date.parse(value) : Number.NaN;
  if (Number.isNaN(time)) throw invalidParameter(name);
  return new Date(time).toISOString();
}

function readChannels(value: unknown): NotificationChannel[] {
  // Takes comma-separated text or an array, and null as an empty list. `push, email` gives two
  // channels; empty parts are dropped before the names are checked.
  const names = typeof value === 'string' ? value.split(',').map(name => name.trim()) : (value ?? []);
  if (!Array.isArray(names)) throw invalidParameter('notificationChannels');
  const wanted = names.filter(Boolean);
  if (wanted.some(name => name !== 'push' && name !== 'email'))
    throw invalidParameter('notificationChannels');
  return wanted as NotificationChannel[];
}

/** Validates the whole request first, so that the post is unchanged if an error is thrown. */
export function savePost(call: UserCall, post: StoredPost) {
  const { body, state } = call;
  const change: Partial<StoredPost> = {
    contents: mergedContents(
      post.contents as Contents,
      body.contents,
      state.branch.config.availableLocales,
    ) as Localized<PostContents>,
  };
  for (const name of SWITCHES) {
    const value = body[name];
    if (value === undefined) continue;
    if (typeof value !== 'boolean') throw invalidParameter(name);
    change[name] = value;
  }
  if (body.published !== undefined) change.published = readPublished(post, body.published);
  if (body.unpublished !== undefined) {
    change.unpublished = body.unpublished === null ? undefined : readTime(body.unpublished, 'unpublished');
  }
  if (body.notificationChannels !== undefined) {
    change.notificationChannels = readChannels(body.notificationChannels);
  }
  if (body.sharingURLs !== undefined) change.sharingURLs = readSharing(body.sharingURLs);
  if (body.source !== undefined) change.source = readSource(body.source);
  if (body.campaignId !== undefined) {
    // Null detaches the post from its campaign, while an unknown id is an error.
    if (body.campaignId !== null && !state.campaigns.has(String(body.campaignId))) throw notFound('campaign');
    change.campaignId = body.campaignId as string | null;
  }
  Object.assign(post, change, { updated: stamp(state) });
}

function readPublished(post: StoredPost, wanted: unknown): Timestamp | undefined {
  // These values withdraw the post. True publishes it now, but keeps a time in the past: at 12:00,
  // a post from 09:00 stays at 09:00, while one scheduled for 15:00 moves to 12:00.
  if (wanted === false || wanted === null || wanted === 'null') return undefined;
  if (wanted !== true) return readTime(wanted, 'published');
  const now = new Date().toISOString();
  return post.published && post.published <= now ? post.published : now;
}

function readSharing(value: unknown): StoredPost['sharingURLs'] {
  // The value may be JSON text or an object. Only `default` is kept, and an empty one removes the
  // setting.
  const urls = typeof value === 'string' ? parse(value) : value;
  const address = isRecord(urls) ? urls.default : undefined;
  if (address === undefined || address === null || address === '') return undefined;
  if (typeof address !== 'string' || !/^https?:\/\//i.test(address)) throw invalidParameter('sharingURLs');
  return { default: address };
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw invalidParameter('sharingURLs');
  }
}

function readSource(value: unknown): StoredPost['source'] {
  if (!isRecord(value)) throw invalidParameter('source');
  const { name, externalLink } = value;
  // Both fields are required, and others are dropped. Null is refused above, so a source can be
  // replaced here, but not removed.
  if (typeof name !== 'string' || typeof externalLink !== 'string' || !/^https?:\/\//i.test(externalLink)) {
    throw invalidParameter('source');
  }
  return { name, externalLink };
}

export function channelForWriting({ state, reader }: UserCall, id: string): StoredInstallation {
  const channel = state.installations.get(id);
  // An unknown id and an installation of another plugin give the same error, which comes before
  // the check of rights.
  if (channel?.pluginID !== 'news') throw notFound('channel');
  if (!canContribute(state, reader, channel)) throw accessDenied();
  return channel;
}

/** For pages, `published` may be a time, a boolean, or the string "null". */
export function savePage(call: UserCall, page: StoredInstallation) {
  const { body, state, reader } = call;
  if (!canManage(state, reader, page)) throw accessDenied();
  const contents = mergedContents(
    (page.contents ?? {}) as Contents,
    body.contents,
    state.branch.config.availableLocales,
  ) as StoredInstallation['contents'];
  const { published, config, spaceID } = body;
  if (config !== undefined && !isRecord(config)) throw invalidParameter('config');
  if (spaceID !== undefined && !state.spaces.has(String(spaceID))) throw notFound('space');
  // Only checks the format: below, a valid time is stored as true, and the text "null" as false.
  if (typeof published === 'string' && published !== 'null') readTime(published, 'published');
  // The config is merged at its top level only, so a nested object in the request replaces the
  // stored one as a whole.
  Object.assign(page, {
    ...(page.pluginID === 'page' && { contents }),
    config: { ...page.config, ...config },
    ...(spaceID !== undefined && { spaceID }),
    ...(published !== undefined && { published: Boolean(published) && published !== 'null' }),
    updated: stamp(state),
  });
}
