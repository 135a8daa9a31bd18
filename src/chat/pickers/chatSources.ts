/** The sources of the chat's contact search: everybody, or only those who may use this chat. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { Group, User } from '~/foundation/server/records';
import {
  getGroupIcon,
  getGroupTitle,
  getUserIcon,
  getUserTitle,
  type MemberSource,
  type SourceOptions,
} from './memberSources';

const usesAccessors = () => we.authMgr.hasFlag(FeatureFlag.PREVIEW_CHAT_ACCESSORS_HANDLING);

export function getChatSourceNames(withGroups = false): string[] {
  const names = usesAccessors() ? ['groups_with_chat_access', 'users_with_chat_access'] : ['groups', 'users'];
  return withGroups ? names : names.slice(1);
}

export function getChatSources(installationId: string): SourceOptions {
  if (!usesAccessors()) return {};
  const users: MemberSource<User> = {
    entity: 'user',
    icon: getUserIcon,
    title: getUserTitle,
    fetch: (query, { limit, offset }) =>
      we.api.getChatAccessors({ installationId, type: 'users', options: { limit, offset, query } }),
  };
  const groups: MemberSource<Group> = {
    entity: 'group',
    icon: getGroupIcon,
    title: getGroupTitle,
    fetch: (query, { limit, offset }) =>
      we.api.getChatAccessors({ installationId, type: 'groups', options: { limit, offset, query } }),
  };
  return {
    typeMap: { users_with_chat_access: users, groups_with_chat_access: groups },
    queryOpts: { users_with_chat_access: { limit: 25 } },
  };
}
