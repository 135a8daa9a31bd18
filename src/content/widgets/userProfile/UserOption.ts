/** A person as an option in the settings of the user profile widget. */
import type { User } from '~/foundation/server/records';
import { name } from '~/ui/util/ui/people/names';

export interface UserOption {
  id: string;
  name: string;
  /** Needed for the avatar. */
  user: User;
}

export const toUserOption = (user: User): UserOption => ({ id: user.id, name: name(user), user });
