/** Loads the people for the settings of the user profile widget. */
import { toUserOption, type UserOption } from '~/content/widgets/userProfile/UserOption';
import { canEditWidgets } from '../common/canEditWidgets';
import { type OptionLoader, PAGE_SIZE, toPagedOptions } from '../common/optionLoaders';

const ACTIVATED = 'trovane.status eq "activated"';

export const loadUsers: OptionLoader<UserOption> = async (query, loaded) => {
  // Whoever may edit widgets can also pick people whose status is still pending.
  const filter = canEditWidgets() ? `${ACTIVATED} or trovane.status eq "pending"` : ACTIVATED;
  // The number of options loaded so far is the next offset: after 20, the request starts at 20.
  const list = await we.api.getUsers({ query, limit: PAGE_SIZE, offset: loaded.length, filter });
  return toPagedOptions(list, toUserOption);
};
