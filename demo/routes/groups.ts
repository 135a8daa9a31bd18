/** Groups and their members, and the company's access tokens. */
import type { Api } from '../http/api';
import type { UserCall } from '../http/call';
import { accessDenied, notFound } from '../http/errors';
import { listPage, matches } from '../http/lists';
import { newId } from '../ids';
import { findPeople } from '../rules/people';
import { requireRight } from '../rules/rights';
import type { Person, StoredGroup } from '../state';
import { groupRecord, membersOf } from '../views/groups';
import { userRecord } from '../views/people';

/**
 * Shared by the routes that list, show, join and leave groups. The managed groups, the members of
 * a group and the tokens do without it.
 */
const DURING_SIGN_UP = { during: ['profile' as const] };

function find(call: UserCall): StoredGroup {
  const group = call.state.groups.get(call.param('id'));
  if (!group) throw notFound('group');
  return group;
}

/**
 * Administrators manage every group, other people only those that name them as a manager.
 */
const isManager = ({ me }: UserCall, group: StoredGroup) =>
  me.role === 'admin' || group.managerIDs.includes(me.id);

/**
 * The test decides which groups the route offers, and the query narrows them further. The
 * parameter public is compared as text: true keeps the open groups, false the others, and without
 * it both remain. A search matches the title in any of its languages.
 */
function findGroups(call: UserCall, test: (group: StoredGroup) => boolean) {
  const isPublic = call.query('public');
  const groups = [...call.state.groups.values()].filter(
    group =>
      test(group) &&
      (!isPublic || isPublic === String(group.selfService)) &&
      matches(call.query('query'), ...Object.values(group.title).map(({ title }) => title)),
  );
  return listPage(call, groups, group => groupRecord(call.state, group, call.me));
}

/** Users can join and leave open groups themselves. All other changes need the right to manage the group. */
function findMember(call: UserCall, group: StoredGroup): Person {
  const id = call.param('userId');
  // The word me stands for the caller, whose own object is returned, so the comparison of objects
  // below recognises them.
  const person = id === 'me' ? call.me : call.state.people.get(id);
  if (!person) throw notFound('person');
  const isOwnChoice = person === call.me && group.selfService;
  // Managers may add and remove anyone, while others may only decide for themselves and only in
  // open groups.
  if (!isOwnChoice && !isManager(call, group)) throw accessDenied();
  return person;
}

export function groupRoutes(api: Api) {
  api.user('GET', '/api/groups', call => findGroups(call, () => true), DURING_SIGN_UP);
  // Editors may select all groups as the audience of their content.
  api.user('GET', '/api/groups/managed', call =>
    findGroups(call, group => call.me.role === 'editor' || isManager(call, group)),
  );
  api.user('GET', '/api/groups/:id', call => groupRecord(call.state, find(call), call.me), DURING_SIGN_UP);

  api.user('GET', '/api/groups/:id/accessors', call =>
    listPage(call, findPeople(call, membersOf(call.state, find(call).id)), person =>
      userRecord(person, call.me),
    ),
  );

  api.user(
    'POST',
    '/api/groups/:id/users/:userId',
    call => {
      const group = find(call);
      const person = findMember(call, group);
      // Membership is kept with the person and not with the group. Joining twice changes nothing.
      if (!person.groupIDs.includes(group.id)) person.groupIDs = [...person.groupIDs, group.id];
    },
    DURING_SIGN_UP,
  );
  api.user(
    'DELETE',
    '/api/groups/:id/users/:userId',
    call => {
      const group = find(call);
      const person = findMember(call, group);
      // This applies to managers and administrators as well, because it is tested after findMember
      // has accepted them.
      if (group.required) throw accessDenied('This group cannot be left.');
      person.groupIDs = person.groupIDs.filter(id => id !== group.id);
    },
    DURING_SIGN_UP,
  );

  tokenRoutes(api);
}

function tokenRoutes(api: Api) {
  // Checks the right before the lookup, so someone without it cannot find out which IDs exist.
  // Renaming and deleting both go through here.
  const findToken = ({ state, me, params }: UserCall) => {
    requireRight(me, 'ACCESS_ADMIN_SETTINGS');
    const token = state.tokens.get(params.id ?? '');
    if (!token) throw notFound('token');
    return token;
  };
  api.user('GET', '/api/tokens', call => {
    // Reading the list asks for a different right than creating, renaming or deleting a token.
    requireRight(call.me, 'ACCESS_ADMIN');
    return listPage(call, [...call.state.tokens.values()], token => token);
  });
  api.user('POST', '/api/tokens', call => {
    requireRight(call.me, 'ACCESS_ADMIN_SETTINGS');
    const token = { id: newId(), name: call.required('name') };
    call.state.tokens.set(token.id, token);
    return token;
  });
  // Changes the stored object in place, so the map needs no update. The ID stays, and a missing
  // name throws before anything is assigned.
  api.user('POST', '/api/tokens/:id', call =>
    Object.assign(findToken(call), { name: call.required('name') }),
  );
  api.user('DELETE', '/api/tokens/:id', call => {
    call.state.tokens.delete(findToken(call).id);
  });
}
