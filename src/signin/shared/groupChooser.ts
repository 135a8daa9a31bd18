/** Lets new users choose their groups before the app opens. Uses the list of the group settings. */
import type { SessionInfo } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { GroupManager } from '~/news/groups/GroupManager';

/** Returns the manager with its rendered element. Call `init` once the element is in the page. */
export async function openGroupChooser(answer: SessionInfo): Promise<GroupManager> {
  LocalStore.setItem('sessionInfo', answer);
  const { sessionID, user } = answer;
  // Users are asked only once.
  we.api.updateUserConfig({ signupGroupsActive: false, sessionID, skipToken: true }).done(() => {
    if (user?.config) user.config.signupGroupsActive = false;
  });
  const { groupManager } = await import('~/news/groups/GroupManager');
  if (groupManager.widget) groupManager.dispose();
  return groupManager;
}
