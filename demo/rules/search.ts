/** Searches posts, pages, people and apps: what a reader may see, best match first. */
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

interface Found {
  entry: SearchEntry;
  score: number;
  channelID?: string;
  authorID?: string;
}

const POST_KINDS = { articles: 'article', pictures: 'picture', updates: 'update' };
const TYPES: SearchType[] = ['content', 'installation', 'launchpadApp', 'post', 'user'];

const plain = (html = '') =>
  html
    .replace(/<[^>]*>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();

/** Every word has to occur; the title counts more than the text. */
function scoreOf(term: string, title: string, text: string): number {
  const words = term.toLowerCase().split(/\s+/).filter(Boolean);
  const [inTitle, inText] = [title.toLowerCase(), text.toLowerCase()];
  if (!words.length || !words.every(word => inTitle.includes(word) || inText.includes(word))) return 0;
  return 1 + words.filter(word => inTitle.includes(word)).length * 4 + (inTitle.startsWith(words[0]) ? 3 : 0);
}

function excerpt(text: string, term: string): string {
  const at = text.toLowerCase().indexOf(term.toLowerCase().split(/\s+/)[0] ?? '');
  const start = at > 60 ? text.indexOf(' ', at - 60) + 1 : 0;
  return `${start > 0 ? '… ' : ''}${text.slice(start, start + 180)}`;
}

export function search(state: DemoState, reader: Reader, request: SearchRequest): SearchResult {
  const { types, limit, q = '', cursor, sort, filters, include } = request;
  if (!Array.isArray(types) || !types.length || types.some(type => !TYPES.includes(type)))
    throw invalidParameter('types');
  if (!Number.isInteger(limit) || limit < 0) throw invalidParameter('limit');
  const wants = (type: SearchType) => types.includes(type);
  const everything = [
    ...(wants('post') || wants('content') ? findPosts(state, reader, q) : []),
    ...(wants('installation') || wants('content') ? findInstallations(state, reader, q) : []),
    ...(wants('launchpadApp') ? findApps(state, reader, q) : []),
    ...(wants('user') ? findUsers(state, reader, q) : []),
  ];
  const { from, to } = filters?.updatedAt ?? {};
  const found = everything
    .filter(({ channelID }) => !filters?.newsChannel?.length || filters.newsChannel.includes(channelID ?? ''))
    .filter(({ authorID }) => !filters?.author?.length || filters.author.includes(authorID ?? ''))
    .filter(({ entry }) => (!from || isAfter(entry, from)) && (!to || !isAfter(entry, to)))
    .sort(orderOf(sort));
  const page = cursorPage(found, limit, cursor);
  const next = { ...request, ...(page.cursor && { cursor: page.cursor }) };
  if (!page.cursor) delete next.cursor;
  return {
    entries: page.data.map(({ entry }) => entry),
    total: found.length,
    ...(page.cursor && { cursor: page.cursor }),
    request,
    nextRequest: next,
    ...(include?.filterSuggestions && { filterSuggestions: suggestions(state, everything) }),
    ...(include?.filterDescriptions && { filterDescriptions: descriptions(state, filters) }),
  };
}

const isAfter = ({ updatedAt }: SearchEntry, time: string) => Date.parse(updatedAt ?? '') >= Date.parse(time);

function orderOf(sort: SearchRequest['sort']): (one: Found, other: Found) => number {
  const type = sort?.[0]?.type ?? 'relevance';
  if (type === 'alphabetical') return (one, other) => one.entry.title.localeCompare(other.entry.title);
  const byDate = (one: Found, other: Found) =>
    (other.entry.updatedAt ?? '').localeCompare(one.entry.updatedAt ?? '');
  return type === 'recent' ? byDate : (one, other) => other.score - one.score || byDate(one, other);
}

function findPosts(state: DemoState, reader: Reader, term: string): Found[] {
  const locale = userLocale(state, reader.person);
  return [...state.posts.values()].flatMap(post => {
    if (!isPublished(post) || !canSeePost(state, reader, post)) return [];
    const text = post.contents[locale] ?? Object.values(post.contents)[0] ?? {};
    const body = plain(`${text.teaser ?? ''} ${text.content ?? ''}`);
    const title = text.title ?? body.slice(0, 80);
    const score = scoreOf(term, title, body);
    if (!score) return [];
    const kind = POST_KINDS[state.installations.get(post.channelID)?.contentType ?? 'articles'];
    const picture = text.image?.thumb?.url;
    const entry: SearchEntry = {
      id: post.id,
      type: 'post',
      title,
      content: excerpt(body, term),
      link: `/content/news/${kind}/${post.id}`,
      updatedAt: post.published,
      ...(picture ? { image: { type: 'image', href: picture } } : { icon: { char: 'N' } }),
    };
    return [{ entry, score, channelID: post.channelID, authorID: post.authorID }];
  });
}

interface Spot {
  item: StoredMenuItem;
  above: StoredMenuItem[];
}

const spotsOf = (items: StoredMenuItem[], above: StoredMenuItem[] = []): Spot[] =>
  items.flatMap(item => [{ item, above }, ...spotsOf(item.children, [...above, item])]);

function linkTo(item: StoredMenuItem, installation: StoredInstallation | undefined): string {
  if (!installation) return `/content/${item.restrictedPluginID === 'news' ? 'news' : 'menu'}/${item.id}`;
  if (installation.pluginID === 'news')
    return `/content/news/archive/${installation.id}/${installation.contentType}/0`;
  return installation.targetURL ?? `/content/${installation.pluginID}/${item.id}`;
}

function findInstallations(state: DemoState, reader: Reader, term: string): Found[] {
  const locale = userLocale(state, reader.person);
  const view = { state, reader, platform: 'web' as const };
  const titleOf = ({ config }: StoredMenuItem) =>
    (config.localization[locale] ?? Object.values(config.localization)[0])?.title ?? '';
  return spotsOf(state.menu).flatMap(({ item, above }) => {
    const installation = state.installations.get(item.installationID ?? '');
    if (!installation || !canSee(state, reader, installation) || !visibleItems(view, [item]).length)
      return [];
    const text = installation.contents?.[locale] ?? Object.values(installation.contents ?? {})[0];
    const body = plain(text?.content);
    const score = scoreOf(term, titleOf(item), body);
    if (!score) return [];
    const entry: SearchEntry = {
      id: installation.id,
      type: 'installation',
      title: titleOf(item),
      content: excerpt(body, term),
      link: linkTo(item, installation),
      updatedAt: installation.updated,
      icon: { char: item.config.icon ?? 'n' },
      ...(above.length && {
        breadcrumbs: above.map(parent => ({ title: titleOf(parent), link: linkTo(parent, undefined) })),
      }),
    };
    return [{ entry, score }];
  });
}

function findApps(state: DemoState, { person }: Reader, term: string): Found[] {
  if (!person) return [];
  return state.apps.flatMap(({ id, title, link, image, enforceNewWindow }) => {
    const score = scoreOf(term, title, '');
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

function findUsers(state: DemoState, { person: reader }: Reader, term: string): Found[] {
  if (!reader) return [];
  return [...state.people.values()].flatMap(person => {
    const { position, department, location } = person.profile;
    const summary = [position, department, location].filter(Boolean).join(', ');
    const score = person.status === 'activated' ? scoreOf(term, fullName(person), summary) : 0;
    const entry: SearchEntry = {
      id: person.id,
      type: 'user',
      title: fullName(person),
      content: summary,
      link: `/profile/${person.id}`,
      authorId: person.id,
      icon: { char: 'p' },
    };
    return score ? [{ entry, score }] : [];
  });
}

const channelValue = (state: DemoState, id: string): FilterValue => ({
  id,
  title: state.installations.get(id)?.config.localization.en_US?.title ?? id,
});
function authorValue(state: DemoState, id: string): FilterValue {
  const person = state.people.get(id);
  return { id, title: person ? fullName(person) : id };
}
const unique = (ids: (string | undefined)[]) => [...new Set(ids.filter(id => id !== undefined))];

const suggestions = (state: DemoState, found: Found[]) => ({
  newsChannel: unique(found.map(({ channelID }) => channelID)).map(id => channelValue(state, id)),
  author: unique(found.map(({ authorID }) => authorID)).map(id => authorValue(state, id)),
});

const descriptions = (state: DemoState, filters: SearchRequest['filters']) => ({
  newsChannel: Object.fromEntries((filters?.newsChannel ?? []).map(id => [id, channelValue(state, id)])),
  author: Object.fromEntries((filters?.author ?? []).map(id => [id, authorValue(state, id)])),
});
