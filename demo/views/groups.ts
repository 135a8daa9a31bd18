/** Records of groups, with the reader's rights to join or leave. */
import type { Group } from '../../src/foundation/server/records';
import { type DemoState, type Person, type StoredGroup, userLocale } from '../state';

export function groupRecord(state: DemoState, group: StoredGroup, reader: Person): Group {
  // Falls back from the reader's language to en_US, and then to an empty name if the group has
  // neither title.
  const name = (group.title[userLocale(state, reader)] ?? group.title.en_US)?.title ?? '';
  return {
    id: group.id,
    entityType: 'userGroup',
    name,
    lastName: name,
    ...(group.type && { type: group.type }),
    config: { localization: group.title },
    rights: membershipRights(group, reader),
    users: { total: membersOf(state, group.id).length },
  };
}

/**
 * Membership is stored on the people, not on the group, so this scans everyone on each call.
 */
export const membersOf = (state: DemoState, id: string) =>
  [...state.people.values()].filter(({ groupIDs }) => groupIDs.includes(id));

/**
 * In a self-service group each reader may see the subscription and gets the one action that
 * changes their state. In other groups members can only view it, and everyone else gets no rights.
 */
function membershipRights(group: StoredGroup, reader: Person): string[] {
  const isMember = reader.groupIDs.includes(group.id);
  if (group.selfService) return ['VIEW_SUBSCRIPTION', isMember ? 'UNSUBSCRIBE' : 'SUBSCRIBE'];
  return isMember ? ['VIEW_SUBSCRIPTION'] : [];
}
