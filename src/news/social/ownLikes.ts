/** The user's latest likes. The response to an earlier request does not contain them yet, and must not revert them. */
import type { Id, Likes } from '~/foundation/server/records';

const ownLikes = new Map<Id, { likes: Likes; time: number }>();

/** Call it with the response, after the user has liked a post or comment or taken the like back. */
export const noteLikes = (id: Id, likes: Likes) => void ownLikes.set(id, { likes, time: Date.now() });

/** `requested` is the time at which the record was requested. */
export function keepOwnLikes<T extends { id: Id; likes?: Likes }>(record: T, requested = Date.now()): T {
  const own = ownLikes.get(record.id);
  return own && own.time > requested ? { ...record, likes: own.likes } : record;
}
