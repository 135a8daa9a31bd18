/** The people whom the settings of the user profile widget offer. */
import type { User } from '~/foundation/server/records';
import { name } from '~/ui/util/ui/people/names';

export interface UserOption {
  id: string;
  name: string;
  /** For the avatar. */
  user: User;
}

const PAGE_SIZE = 10;
const ACTIVATED = 'trovane.status eq "activated"';

export const toUserOption = (user: User): UserOption => ({
  id: user.id,
  name: name(user),
  user,
});

/** `withPending` is for those who may edit widgets. A failure gives no options. */
export async function loadUserOptions(query: string, loaded: readonly UserOption[], withPending: boolean) {
  const filter = withPending ? `${ACTIVATED} or trovane.status eq "pending"` : ACTIVATED;
  try {
    const { data, total, offset } = await we.api.getUsers({
      query,
      limit: PAGE_SIZE,
      offset: loaded.length,
      filter,
    });
    return { options: data.map(toUserOption), hasMore: total > offset + data.length };
  } catch {
    return { options: [], hasMore: false };
  }
}
