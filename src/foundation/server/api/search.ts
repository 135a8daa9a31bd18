/** Searches within spaces and installations. Without a search term they send no request and resolve with null. */
import type { EntityList, SpaceList, User } from '../records';
import { authMgr } from '../session/authMgr';
import type { ApiCall } from './call';
import type { UserFilter } from './people';
import { answer, at, get, type PageRange } from './request';

export const search = {
  // A getter, so each read asks `authMgr` anew. Spreading `search` into another object would
  // freeze the value of that moment.
  get available(): boolean {
    return authMgr.hasUser();
  },

  spaces({ limit, offset, query }: PageRange & { query?: string }): ApiCall<SpaceList | null> {
    // `answer` wraps null in the same kind of promise, so callers need no separate path for an
    // empty term.
    return query ? get<SpaceList | null>('spaces', { limit, offset, query }) : answer(null);
  },

  installationUsers(
    id: string | null | undefined,
    {
      query,
      offset,
      limit,
      groupID,
      enabled,
      extended,
      pending,
      sourceType,
    }: UserFilter & { groupID?: string },
  ): ApiCall<EntityList<User> | null> {
    // Checked before the path is built, so a missing id never becomes part of an address.
    if (!authMgr.hasUser() || !id || !query) return answer(null);
    // An `offset` or `limit` of 0 is passed as undefined, while `extended` becomes false when
    // omitted.
    return get<EntityList<User> | null>(at`installations/${id}/users`, {
      query,
      offset: offset || undefined,
      limit: limit || undefined,
      groupID,
      enabled,
      extended: extended === true,
      pending,
      sourceType,
    });
  },
};
