/** The sources of the member picker: how it searches people, groups and tokens, and how it shows them. */

import { escapeText } from '~/foundation/app/markup';
import type { ApiCall } from '~/foundation/server/api/call';
import type { UserFilter } from '~/foundation/server/api/people';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { EntityList, Group, Token, User } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { groupName, name } from '~/ui/util/ui/people/names';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import { getMatchedTerm } from './getMatchedTerm';

export type MemberEntity = User | Group | Token;
export type MemberPage<Entity = MemberEntity> = Partial<EntityList<Entity>>;

export interface QueryOptions {
  limit?: number;
  offset?: number;
  type?: string;
  public?: boolean;
  extended?: boolean;
  groupId?: string;
  filter?: string;
}

export interface SourceState {
  hasMore?: boolean;
  nextLink?: HypermediaLink | null;
}

export interface MemberSource<Entity = MemberEntity> {
  /** The kind of entity that it returns. */
  entity: string;
  fetch(term: string, options: QueryOptions, state: SourceState): ApiCall<MemberPage<Entity>>;
  icon(entity: Entity): HTMLElement;
  /** Returns safe markup. */
  title(entity: Entity): string;
}

export interface MemberItem {
  id: string;
  icon: HTMLElement;
  title: string;
  type: string;
  /** The name of the item's source. */
  handlerType: string;
  entity: MemberEntity;
}

/** Entities by the name of their source. */
export type SelectionMap = Record<string, MemberEntity[] | { data: MemberEntity[] } | undefined>;
export type ItemFilter = (entity: MemberEntity, item: MemberItem) => unknown;

const createPic = (className: string, glyph: string) =>
  createTextEl('span', `${className} we-icon`, glyph, { 'aria-hidden': true });

export const getUserIcon = (user: User) => getUserPic(user, 24);
export const getGroupIcon = () => createPic('group-pic', IconChar.group);

export function getUserTitle(user: User): string {
  const title = escapeText(name(user));
  if (user.pending) return title + we.i18n.get('plugin.add.add-user.pending');
  return user.enabled ? title : title + we.i18n.get('plugin.add.add-user.inactive');
}

export function getGroupTitle(group: Group): string {
  const kind = group.type === 'conditional' ? ` (${we.i18n.get('users.groups.type.conditional')})` : '';
  const size = group.users ? we.i18n.get('plugin.add.add-user.groupcount', group.users.total ?? 0) : '';
  return escapeText(groupName(group, true)) + kind + size;
}

const tokens: MemberSource<Token> = {
  entity: 'token',
  icon: () => createPic('token-pic', IconChar.key),
  title: token => escapeText(toPlainText(token.name)) + we.i18n.get('plugin.add.add-user.token'),
  fetch: (term, { offset = 0, limit = 10 }) =>
    we.api.getBranchTokens({ limit: 1000 }).then(({ data }) => {
      const found = data.filter(token => !term || getMatchedTerm(escapeText(toPlainText(token.name)), term));
      return { total: found.length, data: found.slice(offset, offset + limit) };
    }),
};

const groups: MemberSource<Group> = {
  entity: 'group',
  icon: getGroupIcon,
  title: getGroupTitle,
  fetch: (query, { type, limit, offset, public: isPublic }) =>
    we.api.getManagedGroups({ query, type, public: isPublic, limit, offset }),
};

const groupAccessors: MemberSource<User> = {
  entity: 'group_accessors',
  icon: getUserIcon,
  title: getUserTitle,
  fetch: (query, { groupId = '', limit, offset, filter }) =>
    we.api.getGroupAccessors(groupId, { query, limit, offset, filter }),
};

const createUserSource = (getFilter: (options: QueryOptions) => UserFilter): MemberSource<User> => ({
  entity: 'user',
  icon: getUserIcon,
  title: getUserTitle,
  fetch: (query, options) =>
    we.api.getUsers({ limit: options.limit, offset: options.offset, query, ...getFilter(options) }),
});

/** In the default order of the results. */
export const builtInSources: Record<string, MemberSource> = {
  tokens,
  groups,
  users: createUserSource(({ extended }) => ({ enabled: true, extended })),
  users_pending: createUserSource(() => ({ enabled: false })),
  users_inactive: createUserSource(() => ({
    pending: true,
    sourceType: 'invite_mail,bonding,user_directory,open_id',
  })),
  group_accessors: groupAccessors,
};

export interface SourceOptions {
  typeMap?: Record<string, MemberSource>;
  queryOpts?: Record<string, QueryOptions>;
  itemFilter?: ItemFilter;
}

const isComplete = (source?: MemberSource) =>
  typeof source?.entity === 'string' &&
  [source.fetch, source.icon, source.title].every(member => typeof member === 'function');

/** Built-in sources take precedence over the caller's with the same name. */
export const findSource = (type: string, { typeMap }: SourceOptions): MemberSource | undefined =>
  builtInSources[type] ?? (isComplete(typeMap?.[type]) ? typeMap?.[type] : undefined);

export function buildItems(types: string[], map: SelectionMap, options: SourceOptions): MemberItem[] {
  const items = types.flatMap(handlerType => {
    const source = findSource(handlerType, options);
    const entry = map[handlerType];
    if (!source || !entry) return [];
    return (Array.isArray(entry) ? entry : entry.data).map(entity => ({
      id: entity.id,
      icon: source.icon(entity),
      title: source.title(entity),
      type: source.entity,
      handlerType,
      entity,
    }));
  });
  return items.filter(item => !options.itemFilter || options.itemFilter(item.entity, item));
}
