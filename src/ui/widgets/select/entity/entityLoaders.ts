/** Loads people, groups and API tokens for the entity select. */
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { EntityList, Group, Id, User } from '~/foundation/server/records';
import { toPlainText } from '../../../util/text/plainText';
import { getFirstName, getLastName, name } from '../../../util/ui/people/names';
import { TokensApi } from './TokensApi';

/**
 * Fetches users, groups and tokens and converts the records to one option shape, with a flag that
 * tells whether the server has more. The user and group loaders send the same kind of query and
 * cut the answer to the same limit, which grows with the number of chosen options. Tokens are
 * fetched without a query and filtered here. Failed requests are not caught, so they reject the
 * loader's promise.
 */
export interface EntityOption {
  value: Id;
  label: string;
  type: 'user' | 'group' | 'token';
  /** The whole record, if the person was found by a search. */
  user?: User;
}

export interface FoundEntities {
  options: EntityOption[];
  hasMore: boolean;
}

/** `selected` are the chosen options of the same type. */
export type EntityLoader = (search: string, selected: EntityOption[]) => Promise<FoundEntities>;

const SHOWN = 10;
const tokensApi = new TokensApi();

/** The menu does not show entries that are already chosen, so their number is added. */
const getLimit = (selected: EntityOption[]) => SHOWN + selected.length;

const toQuery = (search: string, selected: EntityOption[]) => ({
  limit: getLimit(selected),
  offset: 0,
  query: search.toLowerCase(),
});

/**
 * Either a "next" link or the counts can show that there is more. With offset 0 and limit 10, a
 * total of 25 gives true and a total of 4 gives false. Missing numbers count as 0.
 */
const hasMore = (list: Partial<EntityList<unknown>>) =>
  linksStore.hasAction(list, 'next') || (list.total ?? 0) > (list.offset ?? 0) + (list.limit ?? 0);

export const loadUsers: EntityLoader = async (search, selected) => {
  const list = await we.api.getUsers({ ...toQuery(search, selected), enabled: true });
  const words = search.trim().toLowerCase().split(/\s+/);
  // One word at the start of the first or last name is enough: "an" keeps Anna Smith and Bob
  // Andrews but not Joan Ray. A blank search becomes a single empty word, which matches everyone.
  const isMeant = (user: User) =>
    [getFirstName(user), getLastName(user)].some(part =>
      words.some(word => part.toLowerCase().startsWith(word)),
    );
  const options = (list.data ?? [])
    .filter(isMeant)
    .slice(0, getLimit(selected))
    .map(user => ({ value: user.id, label: name(user), type: 'user' as const, user }));
  // The flag describes the server's list, so it can be true even if the filter has left no
  // options.
  return { options, hasMore: hasMore(list) };
};

const toGroupOptions = (list: EntityList<Group>, selected: EntityOption[]): FoundEntities => ({
  options: (list.data ?? [])
    .slice(0, getLimit(selected))
    .map(({ id, lastName }) => ({ value: id, label: toPlainText(lastName), type: 'group' })),
  hasMore: hasMore(list),
});

export const loadManagedGroups: EntityLoader = async (search, selected) =>
  toGroupOptions(await we.api.getManagedGroups(toQuery(search, selected)), selected);

export const loadPublicGroups: EntityLoader = async (search, selected) =>
  toGroupOptions(await we.api.getManagedGroups({ ...toQuery(search, selected), public: true }), selected);

export const loadVisibleGroups =
  (userId: Id): EntityLoader =>
  async (search, selected) =>
    toGroupOptions(await we.api.getUserVisibleGroups(userId, toQuery(search, selected)), selected);

/** The server cannot search tokens, but a branch has only a few. */
export const loadTokens: EntityLoader = async search => {
  const list = await tokensApi.getTokens();
  const options = (list.data ?? [])
    .map(token => ({ value: token.id, label: toPlainText(token.name), type: 'token' as const }))
    .filter(({ label }) => label.toLowerCase().includes(search.trim().toLowerCase()));
  return { options, hasMore: hasMore(list) };
};
