/** Lists of people, profiles, and the user's own data and settings. */
import type { ProfileFieldValues } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import type { Body, Call, UserCall } from '../http/call';
import { accessDenied, invalidParameter, notFound } from '../http/errors';
import { cursorPage, listPage, matches } from '../http/lists';
import { faceSizes, imageVariants } from '../media/pictures';
import { readUpload, storeUpload } from '../media/uploads';
import { present } from '../present';
import { checkPassword } from '../rules/accounts';
import { getAchievements } from '../rules/achievements';
import { parseFilter } from '../rules/filter';
import { findPeople, readPerson } from '../rules/people';
import { changeOwnData, changePerson } from '../rules/profile';
import { canSeePost } from '../rules/rights';
import { openStep } from '../rules/steps';
import type { Person } from '../state';
import { commentRecord } from '../views/comments';
import { groupRecord } from '../views/groups';
import { ownUser, userRecord } from '../views/people';

/**
 * Serves people's profiles and lets users change their own data. One lookup resolves the id in the
 * path, where "me" means the reader, and handlers compare its result with call.me to choose
 * between the full own record and the one for others. Handlers for the user's own data change
 * call.me directly. Some routes stay open during unfinished sign-in steps, which their "during"
 * option lists. The names below are the settings a user may save.
 */
const CONFIG_MEMBERS = [
  'locale',
  'tutorialActive',
  'signupGroupsActive',
  'chatOptOut',
  'preventTracking',
  'notificationSettings',
  'notifications',
];

/**
 * Callers compare the result with call.me by identity, so this has to return the stored object and
 * not a copy. "me" without a person fails like an unknown id.
 */
function find(call: Call): Person {
  const id = call.param('id');
  const person = id === 'me' ? call.reader.person : call.state.people.get(id);
  if (!person) throw notFound('person');
  return person;
}

export function userRoutes(api: Api) {
  api.user('GET', '/api/users', call =>
    listPage(call, findPeople(call), person => userRecord(person, call.me)),
  );

  api.user('GET', '/api/users/profileFieldValues/:slug', (call): ProfileFieldValues => {
    const slug = call.param('slug');
    const passes = parseFilter(call.query('filter'));
    const values = [...call.state.people.values()]
      .filter(person => passes(readPerson(person)))
      .map(({ profile }) => profile[slug] ?? '')
      .filter(value => matches(call.query('query'), value));
    // Duplicates go before paging, so a page holds distinct values, and sorting gives the cursor a
    // stable order.
    const { data, cursor } = cursorPage(
      [...new Set(values)].sort(),
      call.number('limit'),
      call.query('after'),
    );
    return { results: data, ...(cursor && { after_key: cursor }) };
  });

  api.user('GET', '/api/users/me/achievements', ({ state, me }) => getAchievements(state, me));

  api.user('GET', '/api/users/:id', call => {
    const person = find(call);
    return person === call.me ? ownUser(call.state, person) : userRecord(person, call.me);
  });

  api.user(
    'POST',
    '/api/users/:id',
    call => {
      const person = find(call);
      // The route is open during the password and profile steps so that people can complete their
      // own data. An admin who still has a step open may therefore not edit others yet.
      if (person === call.me) changeOwnData(call);
      else if (call.me.role === 'admin' && !openStep(call.state, call.me, call.session)) {
        changePerson(call.state, person, call.body);
      } else throw accessDenied();
      return person === call.me ? ownUser(call.state, person) : userRecord(person, call.me);
    },
    { during: ['password', 'profile'] },
  );

  ownRoutes(api);

  api.user('GET', '/api/users/:id/groups', call => {
    const { state } = call;
    // The query is compared with every title of a group, so a match in one language is enough.
    const groups = find(call)
      .groupIDs.map(id => present(state.groups.get(id)))
      .filter(group => matches(call.query('query'), ...Object.values(group.title).map(({ title }) => title)));
    return listPage(call, groups, group => groupRecord(state, group, call.me));
  });

  api.user('GET', '/api/users/:id/comments', call => {
    const { state, reader } = call;
    const author = find(call);
    const comments = [...state.comments.values()]
      .filter(({ authorID, published, postID }) => {
        // Visibility is judged for the reader, not for the author. Comments whose post is gone are
        // left out too.
        const post = state.posts.get(postID);
        return authorID === author.id && published && post && canSeePost(state, reader, post);
      })
      .sort((one, other) => other.created.localeCompare(one.created));
    return listPage(call, comments, comment => commentRecord(state, reader, comment, true));
  });

  api.user('POST', '/api/recommendations', call => {
    const emails = call.texts('emails')?.map(email => email.trim()) ?? [];
    // One malformed address refuses the whole list, and so does an empty list. The pattern only
    // wants text on both sides of a single @, so a@b passes.
    if (!emails.length || emails.some(email => !/^[^\s@]+@[^\s@]+$/.test(email)))
      throw invalidParameter('emails');
  });
}

function ownRoutes(api: Api) {
  api.user('POST', '/api/users/me/avatar', async ({ state, me, request }) => {
    // The kind comes after the spread, so it wins over a kind in the upload.
    const { resourceInfo } = await storeUpload(state, {
      ...(await readUpload(request, 'avatar')),
      kind: 'image',
    });
    // An image without known dimensions is treated as a square of 1 by 1.
    const { url, width = 1, height = 1 } = resourceInfo;
    me.avatar = imageVariants(url, { width, height }, faceSizes);
    return ownUser(state, me);
  });

  api.user('POST', '/api/users/me/credentials', call => {
    const password = call.required('password');
    if (call.required('oldPassword') !== call.me.password) throw invalidParameter('oldPassword');
    // checkPassword throws for a refused password, so the old one stays in force until the new one
    // has passed.
    checkPassword(call.state, password);
    call.me.password = password;
  });

  // Acceptance of the legal documents is saved here, so the route has to work while the legal step
  // is open.
  api.user('POST', '/api/users/me/config', changeConfig, { during: ['password', 'profile', 'legal'] });

  api.user('DELETE', '/api/users/me', ({ state, me }) => {
    state.people.delete(me.id);
    // All sessions of the person end, including the current one. Deleting entries from a Map
    // during its iteration is allowed.
    for (const [id, { userID }] of state.sessions) if (userID === me.id) state.sessions.delete(id);
  });

  api.user('PUT', '/api/users/me/subscriptions', call => {
    const ids = call.texts('installationIDs');
    if (!ids) throw invalidParameter('installationIDs');
    // Ids of unknown installations and of other plugins are dropped silently. An empty result is
    // still stored, and isFollowed then keeps only the forced channels, whereas a missing list
    // means all channels.
    call.me.channelIDs = ids.filter(id => call.state.installations.get(id)?.pluginID === 'news');
  });
}

/** Saves the user's settings, and the acceptance of the legal documents. */
function changeConfig(call: UserCall) {
  const { acceptedLegalNotification, acceptedDocuments, ...wanted } = call.body;
  // Names are checked before anything is saved, so one unknown setting refuses the request without
  // partial changes.
  const unknown = Object.keys(wanted).find(name => !CONFIG_MEMBERS.includes(name));
  if (unknown) throw invalidParameter(unknown);
  // Only a literal true counts. Listed documents are added to the confirmed ones; without a list,
  // the current versions of all legal documents replace them.
  if (acceptedLegalNotification === true) {
    call.me.confirmed = Array.isArray(acceptedDocuments)
      ? [...call.me.confirmed, ...(acceptedDocuments as Person['confirmed'])]
      : call.state.legal.map(({ id, majorVersion, minorVersion }) => ({ id, majorVersion, minorVersion }));
  }
  // The sections are taken out because Object.assign would replace the stored notification
  // settings as a whole.
  const { notificationSettings: sections, ...others } = wanted;
  Object.assign(call.me.config, others satisfies Body);
  // Settings that are missing in a section are kept.
  const settings = (call.me.config.notificationSettings ??= {});
  // With push on for posts and chat, sending { chat: { push: false } } changes chat and leaves
  // posts alone.
  for (const [name, toggles] of Object.entries(sections ?? {}))
    settings[name] = { ...settings[name], ...(toggles as object) };
}
