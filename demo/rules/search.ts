/** Searches the posts, pages, people and apps that a reader may see. */
import type {
  FilterValue,
  IconRecord,
  SearchEntry,
  SearchRequest,
  SearchResult,
  SearchType,
} from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { invalidParameter } from '../http/errors';
import { cursorPage } from '../http/lists';
import { type DemoState, type StoredInstallation, type StoredMenuItem, userLocale } from '../state';
import { visibleItems } from '../views/menu';
import { fullName } from '../views/people';
import { canSee, canSeePost, isPublished } from './rights';
import { findMatch, scoreOf, toHtml, toPlainText, toWords } from './searchText';

/**
 * Collects the matching entries of the wanted types in one list, then filters, sorts and pages it.
 * Each finder leaves out what the reader may not see, scores the rest against the words, and wraps
 * the entry in a `Found`, whose other fields serve filtering and sorting and are not returned.
 * Posts and installations are matched in several languages, starting with the reader's.
 */
interface Found {
  entry: SearchEntry;
  score: number;
  channelID?: string;
  authorID?: string;
}

const POST_KINDS = { articles: 'article', pictures: 'picture', updates: 'update' };
const TYPES: SearchType[] = ['content', 'installation', 'launchpadApp', 'post', 'user'];

const DAY = 86_400_000;

/** Returns the entries of a localized record, starting with the reader's language. */
const inOrder = <T>(versions: { [locale: string]: T } | undefined, locale: string): [string, T][] =>
  Object.entries(versions ?? {}).sort(([one], [other]) => Number(other === locale) - Number(one === locale));

export function search(state: DemoState, reader: Reader, request: SearchRequest): SearchResult {
  const { types, limit, q = '', cursor, sort, filters, include } = request;
  // An empty list of types is an error, like an unknown type, and does not give an empty result.
  if (!Array.isArray(types) || !types.length || types.some(type => !TYPES.includes(type)))
    throw invalidParameter('types');
  if (!Number.isInteger(limit) || limit < 0) throw invalidParameter('limit');
  const wants = (type: SearchType) => types.includes(type);
  const words = toWords(String(q));
  const locale = userLocale(state, reader.person);
  // `content` stands for posts and installations together. Asking for both `content` and `post`
  // still runs each finder once, so nothing is listed twice for that reason.
  const everything = [
    ...(wants('post') || wants('content') ? findPosts(state, reader, words) : []),
    ...(wants('installation') || wants('content') ? findInstallations(state, reader, words) : []),
    ...(wants('launchpadApp') ? findApps(state, reader, words) : []),
    ...(wants('user') ? findUsers(state, reader, words) : []),
  ];
  const { from, to } = filters?.updatedAt ?? {};
  // Entries without a channel or an author, such as apps, drop out as soon as that filter lists
  // ids.
  const found = everything
    .filter(({ channelID }) => !filters?.newsChannel?.length || filters.newsChannel.includes(channelID ?? ''))
    .filter(({ authorID }) => !filters?.author?.length || filters.author.includes(authorID ?? ''))
    .filter(({ entry }) => isWithin(entry, from, to))
    .sort(orderOf(sort));
  const page = cursorPage(found, limit, cursor);
  // A copy of the request with the new cursor. After the last page the old cursor is deleted, as
  // it would only lead to the current page again.
  const next = { ...request, ...(page.cursor && { cursor: page.cursor }) };
  if (!page.cursor) delete next.cursor;
  return {
    entries: page.data.map(({ entry }) => entry),
    total: found.length,
    ...(page.cursor && { cursor: page.cursor }),
    request,
    nextRequest: next,
    ...(include?.filterSuggestions && { filterSuggestions: suggestions(state, locale, everything) }),
    ...(include?.filterDescriptions && { filterDescriptions: descriptions(state, locale, filters) }),
  };
}

/** `to` is a date, and includes the whole day. */
function isWithin({ updatedAt = '' }: SearchEntry, from?: string, to?: string) {
  // An entry without a time gives NaN, which fails every comparison, so apps and people drop out
  // once `from` or `to` is set. A `to` of the 5th is read as midnight UTC, and admits times until
  // just before the 6th.
  const time = Date.parse(updatedAt);
  return (!from || time >= Date.parse(from)) && (!to || time < Date.parse(to) + DAY);
}

function orderOf(sort: SearchRequest['sort']): (one: Found, other: Found) => number {
  // Only the first sort entry counts. For relevance, equal scores are ordered by date, newest
  // first.
  const type = sort?.[0]?.type ?? 'relevance';
  if (type === 'alphabetical') return (one, other) => one.entry.title.localeCompare(other.entry.title);
  const byDate = (one: Found, other: Found) =>
    (other.entry.updatedAt ?? '').localeCompare(one.entry.updatedAt ?? '');
  return type === 'recent' ? byDate : (one, other) => other.score - one.score || byDate(one, other);
}

function findPosts(state: DemoState, reader: Reader, words: string[]): Found[] {
  const locale = userLocale(state, reader.person);
  return [...state.posts.values()].flatMap(post => {
    // canSeePost also admits drafts for people who can edit them, so isPublished is checked
    // separately to keep drafts out of the results.
    if (!isPublished(post) || !canSeePost(state, reader, post)) return [];
    const contents = inOrder(post.contents, locale).map(([, content]) => content);
    // One version for each language. A post without a title uses the first 80 characters of its
    // text instead.
    const versions = contents.map(({ title, teaser = '', content = '' }) => {
      const text = toPlainText(`${teaser} ${content}`);
      return { title: toPlainText(title) || text.slice(0, 80), text };
    });
    const match = findMatch(words, versions);
    if (!match) return [];
    const kind = POST_KINDS[state.installations.get(post.channelID)?.contentType ?? 'articles'];
    const picture = contents[0].image?.thumb?.url;
    const entry: SearchEntry = {
      id: post.id,
      type: 'post',
      title: toHtml(versions[0].title),
      // Not for short updates, whose text is already the title.
      ...(!match.excerpt.startsWith(toHtml(versions[0].title)) && { content: match.excerpt }),
      link: `/content/news/${kind}/${post.id}`,
      updatedAt: post.published,
      ...(picture ? { image: { type: 'image', href: picture } } : { icon: { char: 'N' } }),
    };
    return [{ entry, score: match.score, channelID: post.channelID, authorID: post.authorID }];
  });
}

interface Spot {
  item: StoredMenuItem;
  above: StoredMenuItem[];
}

/**
 * Flattens the menu, with each item before its children. For "Football" inside "Sport" inside
 * "News", `above` is News, Sport, which is the order of the breadcrumbs. Each level gets a new
 * array, so siblings do not affect each other.
 */
const spotsOf = (items: StoredMenuItem[], above: StoredMenuItem[] = []): Spot[] =>
  items.flatMap(item => [{ item, above }, ...spotsOf(item.children, [...above, item])]);

/**
 * Without an installation, the link leads to the menu item itself. News channels link to their
 * archive by the installation's id; other plugins use their `targetURL`, or else a path with the
 * item's id.
 */
function linkTo(item: StoredMenuItem, installation: StoredInstallation | undefined): string {
  if (!installation) return `/content/${item.restrictedPluginID === 'news' ? 'news' : 'menu'}/${item.id}`;
  if (installation.pluginID === 'news')
    return `/content/news/archive/${installation.id}/${installation.contentType}/0`;
  return installation.targetURL ?? `/content/${installation.pluginID}/${item.id}`;
}

function findInstallations(state: DemoState, reader: Reader, words: string[]): Found[] {
  const locale = userLocale(state, reader.person);
  const view = { state, reader, platform: 'web' as const };
  const titleOf = ({ config }: StoredMenuItem) =>
    (config.localization[locale] ?? Object.values(config.localization)[0])?.title ?? '';
  return spotsOf(state.menu).flatMap(({ item, above }) => {
    // Both the installation and its menu item must be visible. An item without an installation
    // gives no entry of its own, but can appear in breadcrumbs.
    const installation = state.installations.get(item.installationID ?? '');
    if (!installation || !canSee(state, reader, installation) || !visibleItems(view, [item]).length)
      return [];
    const { localization } = item.config;
    // The records are merged only to collect the languages of both. Title and text are then read
    // by language, so a language with contents but no title falls back to titleOf.
    const versions = inOrder({ ...localization, ...installation.contents }, locale).map(([language]) => ({
      title: toPlainText(localization[language]?.title ?? titleOf(item)),
      text: toPlainText(installation.contents?.[language]?.content),
    }));
    const match = findMatch(words, versions);
    if (!match) return [];
    const entry: SearchEntry = {
      id: installation.id,
      type: 'installation',
      title: titleOf(item),
      content: match.excerpt,
      link: linkTo(item, installation),
      updatedAt: installation.updated,
      icon: { char: item.config.icon ?? 'n' },
      ...(above.length && {
        breadcrumbs: above.map(parent => ({
          title: titleOf(parent),
          link: linkTo(parent, state.installations.get(parent.installationID ?? '')),
        })),
      }),
    };
    return [{ entry, score: match.score }];
  });
}

/**
 * Guests get no apps. An app is matched by its title alone, and a score of 0 leaves it out.
 */
function findApps(state: DemoState, { person }: Reader, words: string[]): Found[] {
  if (!person) return [];
  return state.apps.flatMap(({ id, title, link, image, enforceNewWindow }) => {
    const score = scoreOf(words, { title, text: '' });
    const entry: SearchEntry = {
      id,
      type: 'launchpadApp',
      title,
      link,
      image: image as IconRecord,
      enforceNewWindow,
    };
    return score ? [{ entry, score }] : [];
  });
}

function findUsers(state: DemoState, { person: reader }: Reader, words: string[]): Found[] {
  if (!reader) return [];
  return [...state.people.values()].flatMap(person => {
    const { position, department, location } = person.profile;
    const name = toPlainText(fullName(person));
    const summary = toPlainText([position, department, location].filter(Boolean).join(' · '));
    // People who are not activated get 0, and are left out like those who do not match.
    const score = person.status === 'activated' ? scoreOf(words, { title: name, text: summary }) : 0;
    const entry: SearchEntry = {
      id: person.id,
      type: 'user',
      title: toHtml(name),
      content: toHtml(summary),
      link: `/profile/${person.id}`,
      authorId: person.id,
      icon: { char: 'p' },
    };
    return score ? [{ entry, score }] : [];
  });
}

/**
 * Uses the id as the title if the installation is gone, so a filter with an old id can still be
 * shown.
 */
const channelValue = (state: DemoState, locale: string, id: string): FilterValue => ({
  id,
  title: inOrder(state.installations.get(id)?.config.localization, locale)[0]?.[1].title ?? id,
});
function authorValue(state: DemoState, id: string): FilterValue {
  const person = state.people.get(id);
  return { id, title: person ? fullName(person) : id };
}
const unique = (ids: (string | undefined)[]) => [...new Set(ids.filter(id => id !== undefined))];

/**
 * search passes the entries from before the filtering, so the other channels and authors are still
 * offered after one is chosen.
 */
const suggestions = (state: DemoState, locale: string, found: Found[]) => ({
  newsChannel: unique(found.map(({ channelID }) => channelID)).map(id => channelValue(state, locale, id)),
  author: unique(found.map(({ authorID }) => authorID)).map(id => authorValue(state, id)),
});

/**
 * Describes the ids in the request itself, so a chosen filter has a title even if it matches no
 * entry.
 */
const descriptions = (state: DemoState, locale: string, filters: SearchRequest['filters']) => ({
  newsChannel: Object.fromEntries(
    (filters?.newsChannel ?? []).map(id => [id, channelValue(state, locale, id)]),
  ),
  author: Object.fromEntries((filters?.author ?? []).map(id => [id, authorValue(state, id)])),
});
