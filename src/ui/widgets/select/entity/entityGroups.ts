/** The kinds of entities that an entity select offers, each as a group in its menu. */
import type { Id } from '~/foundation/server/records';
import {
  type EntityLoader,
  type EntityOption,
  loadManagedGroups,
  loadPublicGroups,
  loadTokens,
  loadUsers,
  loadVisibleGroups,
} from './entityLoaders';

/**
 * Turns the requested entity names into menu groups, each with a translated label, an option type
 * and the function that loads its entries. The groups keep the order of the names. An invalid
 * request throws instead of giving a partial list, and EntitySelect logs that error and goes on
 * without groups.
 */
export type EntityName = 'users' | 'groups' | 'publicGroups' | 'visibleGroups' | 'tokens';

interface EntityGroup {
  label: string;
  type: EntityOption['type'];
  load: EntityLoader;
}

/**
 * These share one label and the option type "group". Chosen options are assigned to a loader by
 * type alone, so two of these in one menu could not be told apart.
 */
const groupEntities: EntityName[] = ['groups', 'publicGroups', 'visibleGroups'];

export function createEntityGroups(entities: EntityName[], userId?: Id): EntityGroup[] {
  if (entities.filter(entity => groupEntities.includes(entity)).length > 1)
    throw new Error(
      `Only one group entity can be used in EntitySelect (used entities: ${entities.join(', ')})`,
    );
  return entities.map(entity => createEntityGroup(entity, userId));
}

function createEntityGroup(entity: EntityName, userId?: Id): EntityGroup {
  const getGroupsLabel = () => we.i18n.get('selects.entity-select.groups.label');
  switch (entity) {
    case 'users':
      return { label: we.i18n.get('selects.entity-select.users.label'), type: 'user', load: loadUsers };
    case 'tokens':
      return { label: we.i18n.get('selects.entity-select.tokens.label'), type: 'token', load: loadTokens };
    case 'groups':
      return { label: getGroupsLabel(), type: 'group', load: loadManagedGroups };
    case 'publicGroups':
      return { label: getGroupsLabel(), type: 'group', load: loadPublicGroups };
    case 'visibleGroups':
      if (!userId)
        throw new Error('Missing required "userId" prop in EntitySelect for "visibleGroups" entity');
      // This loader is created for one user, so the ID has to be known before any search runs.
      return { label: getGroupsLabel(), type: 'group', load: loadVisibleGroups(userId) };
    default:
      throw new Error(`Unsupported entity in EntitySelect: ${entity}`);
  }
}
