/** New colleagues choose their groups before the app opens. The list is that of the user's own group settings. */
import type { SessionInfo } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { Dialog } from '~/ui/widgets/dialog/Dialog';

export interface GroupManager {
  widget?: HTMLElement | null;
  /** Centred anew when the list changes. */
  dialog?: Dialog | null;
  getWidget(isEmbedded: boolean): HTMLElement;
  init(answer: SessionInfo, options: { skipDiscoverProcessing: boolean }): unknown;
  dispose(): void;
}

/** Gives the manager with its element drawn; the page calls `init` once the element stands in it. */
export async function openGroupChooser(answer: SessionInfo): Promise<GroupManager> {
  LocalStore.setItem('sessionInfo', answer);
  const { sessionID, user } = answer;
  // They are asked once.
  we.api.updateUserConfig({ signupGroupsActive: false, sessionID, skipToken: true }).done(() => {
    if (user?.config) user.config.signupGroupsActive = false;
  });
  const { groupManager }: { groupManager: object } = await import('~/news/groups/GroupManager');
  if (!('init' in groupManager)) return withoutGroups;
  const manager = groupManager as GroupManager;
  if (manager.widget) manager.dispose();
  return manager;
}

/** Stands in until the list of groups is there. */
const withoutGroups: GroupManager = {
  getWidget: () => document.createElement('div'),
  init() {},
  dispose() {},
};
