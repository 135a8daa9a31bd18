/** New colleagues choose their groups before the app opens. The list is that of the user's own group settings. */
import type { SessionInfo } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { GroupManager } from '~/news/groups/GroupManager';

/** Gives the manager with its element drawn; the page calls `init` once the element stands in it. */
export async function openGroupChooser(answer: SessionInfo): Promise<GroupManager> {
  LocalStore.setItem('sessionInfo', answer);
  const { sessionID, user } = answer;
  // They are asked once.
  we.api.updateUserConfig({ signupGroupsActive: false, sessionID, skipToken: true }).done(() => {
    if (user?.config) user.config.signupGroupsActive = false;
  });
  const { groupManager } = await import('~/news/groups/GroupManager');
  if (groupManager.widget) groupManager.dispose();
  return groupManager;
}
