/** The chat: inbox and archive, conversations, messages, members, and muting and archiving. */
import type { ConversationList } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import type { UserCall } from '../http/call';
import { accessDenied, invalidParameter, missingParameter, notFound } from '../http/errors';
import { CURSOR_PAGE, sameRequest } from '../http/lists';
import { CHAT_ID, directConversationId, newId } from '../ids';
import { present } from '../present';
import { readMessages } from '../rules/messages';
import { canContribute, canSee } from '../rules/rights';
import { conversationsOf, markConversationRead } from '../rules/unread';
import { type StoredConversation, stamp } from '../state';
import {
  type ChatView,
  conversationRecord,
  memberRecord,
  messagePage,
  messageRecord,
  versionOf,
} from '../views/chat';

/**
 * The member list holds IDs of people and of groups. Someone can therefore belong to a
 * conversation through a group without being listed personally.
 */
const isMember = ({ me }: ChatView, { memberIDs }: StoredConversation) =>
  memberIDs.some(id => id === me.id || me.groupIDs.includes(id));

/** Creates a direct conversation when one of the two opens it for the first time. */
function find(call: UserCall): StoredConversation {
  const { state, me } = call;
  const id = call.param('id');
  const known = state.conversations.get(id);
  if (known && isMember(call, known)) return known;
  // The ID of a direct conversation follows from its two people, so an unknown ID is resolved by
  // computing it for each other person until one matches.
  const partner = [...state.people.keys()].find(
    person => person !== me.id && directConversationId(me.id, person) === id,
  );
  // A conversation that exists but is closed to the caller gives the same error as one that does
  // not exist. Testing known here also keeps start from replacing a stored conversation of other
  // people.
  if (known || !partner) throw notFound('conversation');
  return start(call, 'direct', [partner]);
}

/**
 * Stores the conversation at once, still without messages. Duplicate partners and the caller's own
 * ID collapse in the member set. A direct conversation gets no administrators, so findAsAdmin
 * refuses everyone there.
 */
function start(call: UserCall, type: 'direct' | 'group', partnerIDs: string[]): StoredConversation {
  const { state, me } = call;
  const now = stamp(state);
  const conversation: StoredConversation = {
    id: type === 'direct' ? directConversationId(me.id, partnerIDs[0]) : newId(),
    type,
    installationID: CHAT_ID,
    memberIDs: [...new Set([me.id, ...partnerIDs])],
    adminIDs: type === 'group' ? [me.id] : [],
    messages: [],
    readUntil: {},
    mutedBy: [],
    archivedBy: [],
    created: now,
    updated: now,
    changed: now,
  };
  state.conversations.set(conversation.id, conversation);
  return conversation;
}

const whole = (call: UserCall, conversation: StoredConversation) => ({
  ...conversationRecord(call, conversation),
  messages: messagePage(call, conversation),
});

/**
 * One form can produce several messages, each with its own ID and time. An empty result is refused
 * before the conversation is touched.
 */
async function send(call: UserCall, conversation: StoredConversation, form: FormData) {
  const { state, me } = call;
  const messages = (await readMessages(state, form)).map(parts => ({
    id: newId(),
    senderID: me.id,
    created: stamp(state),
    parts,
  }));
  if (!messages.length) throw missingParameter('message');
  conversation.messages.push(...messages);
  // A new message brings the conversation back to the inbox of everyone who had archived it.
  conversation.archivedBy = [];
  // The list of conversations is sorted by changed, so only messages move a conversation to the
  // top.
  conversation.changed = present(messages.at(-1)).created;
  conversation.updated = conversation.changed;
  return messages;
}

/**
 * Builds on find, so outsiders learn only that nothing was found, while ordinary members are told
 * that they lack the right.
 */
function findAsAdmin(call: UserCall): StoredConversation {
  const conversation = find(call);
  if (!conversation.adminIDs.includes(call.me.id))
    throw accessDenied('Only administrators of the group may do this.');
  return conversation;
}

/**
 * Records a change to the title, picture, members or administrators. The field changed stays as it
 * is, so the conversation keeps its place in the list.
 */
function touch(call: UserCall, conversation: StoredConversation) {
  conversation.updated = stamp(call.state);
}

export function chatRoutes(api: Api) {
  api.user('GET', '/api/installations/:id/conversations', (call): ConversationList => {
    const isArchive = call.query('archived') === 'true';
    const offset = call.number('offset') ?? 0;
    const limit = call.number('limit') ?? CURSOR_PAGE;
    // Direct conversations appear only once they have a message, because merely opening one
    // already stores it. Groups are listed even when empty. The filters return new arrays, so
    // sorting does not disturb stored data.
    const all = conversationsOf(call.state, call.me)
      .filter(({ messages, type }) => messages.length > 0 || type === 'group')
      .filter(({ archivedBy }) => archivedBy.includes(call.me.id) === isArchive)
      .sort((one, other) => other.changed.localeCompare(one.changed));
    const data = all
      .slice(offset, offset + limit)
      .map(conversation => conversationRecord(call, conversation));
    const end = offset + data.length;
    // With 45 conversations, an offset of 20 and a limit of 20, end is 40 and a link to offset 40
    // follows. The next page holds 5, end is 45 and the link is left out. The test for data
    // prevents a limit of 0 from linking to the same page for ever. The etag covers the IDs and
    // etags in order, so a changed entry or a new order changes it.
    return {
      data,
      offset,
      etag: versionOf(data.map(({ id, etag }) => [id, etag])),
      ...(data.length > 0 && end < all.length && { links: { next: sameRequest(call, { offset: end }) } }),
    };
  });

  api.user('POST', '/api/installations/:id/conversations', async call => {
    const { state, reader } = call;
    const installation = state.installations.get(call.param('id'));
    // A missing installation, one of another plugin and one the reader cannot see give the same
    // error. Only someone who can see the chat is told that writing is not allowed.
    if (installation?.pluginID !== 'chat' || !canSee(state, reader, installation)) throw notFound('chat');
    if (!canContribute(state, reader, installation)) throw accessDenied();
    if (call.body.type === 'group') {
      const ids = call.texts('participantIDs') ?? [];
      // Members may be people or groups. One unknown ID refuses the whole request before anything
      // is stored.
      if (!ids.length || ids.some(id => !state.people.has(id) && !state.groups.has(id))) {
        throw invalidParameter('participantIDs');
      }
      return whole(call, start(call, 'group', ids));
    }
    // A body that is not a form makes formData reject, which is reported as a missing message.
    const form = await call.request.formData().catch(() => {
      throw missingParameter('message');
    });
    const partner = String(form.get('participantIDs') ?? '');
    if (!state.people.has(partner) || partner === call.me.id) throw invalidParameter('participantIDs');
    // Reuses the conversation of these two people if there is one. Calling start again would write
    // an empty conversation under the same ID and lose the messages.
    const known = state.conversations.get(directConversationId(call.me.id, partner));
    const conversation = known ?? start(call, 'direct', [partner]);
    await send(call, conversation, form);
    return whole(call, conversation);
  });

  api.user('GET', '/api/conversations/:id', call => {
    const conversation = find(call);
    const record = whole(call, conversation);
    if (call.query('extended') !== 'true') return record;
    // IDs for which there is no member record are dropped, and the total counts only the members
    // that remain.
    const data = conversation.memberIDs
      .map(id => memberRecord(call, conversation, id, true))
      .filter(member => member !== undefined);
    return { ...record, participants: { data, total: data.length } };
  });

  api.user('DELETE', '/api/conversations/:id', call => {
    call.state.conversations.delete(findAsAdmin(call).id);
  });

  api.user('GET', '/api/conversations/:id/messages', call =>
    messagePage(call, find(call), call.query('before')),
  );

  api.user('POST', '/api/conversations/:id/messages', async call => {
    const conversation = find(call);
    const form = await call.request.formData().catch(() => {
      throw missingParameter('message');
    });
    const messages = await send(call, conversation, form);
    return { data: messages.map(message => messageRecord(call, conversation, message)) };
  });

  api.user('POST', '/api/conversations/:id/receipts', call => {
    // Read is the only receipt accepted. The call of find makes sure that the caller belongs to
    // the conversation before it is marked.
    if (call.required('type') !== 'read') throw invalidParameter('type');
    markConversationRead(call.state, call.me, find(call).id);
  });

  api.user('POST', '/api/conversations/:id/meta', call => {
    const conversation = findAsAdmin(call);
    const { image } = call.body;
    // The type of null is also object, so null passes and removes the picture below, while an
    // absent image leaves it unchanged. The test comes before the first assignment, so a refused
    // request changes nothing.
    if (image !== undefined && typeof image !== 'object') throw invalidParameter('image');
    // A title of nothing but spaces is removed, and an absent one is kept.
    if (call.body.title !== undefined) conversation.title = call.text('title')?.trim() || undefined;
    if (image !== undefined) conversation.image = (image as StoredConversation['image'] | null) ?? undefined;
    touch(call, conversation);
  });

  // Muting and archiving work alike: each list holds the IDs of the people who chose it, so the
  // choice affects only the caller. Repeating a request has no further effect, and updated stays
  // the same because the conversation itself does not change.
  for (const [name, list] of [
    ['mute', 'mutedBy'],
    ['archive', 'archivedBy'],
  ] as const) {
    api.user('POST', `/api/conversations/:id/${name}`, call => {
      const conversation = find(call);
      conversation[list] = [...new Set([...conversation[list], call.me.id])];
    });
    api.user('DELETE', `/api/conversations/:id/${name}`, call => {
      const conversation = find(call);
      conversation[list] = conversation[list].filter(id => id !== call.me.id);
    });
  }

  memberRoutes(api);
}

function memberRoutes(api: Api) {
  api.user('POST', '/api/conversations/:id/participants/:memberId', call => {
    const conversation = findAsAdmin(call);
    const id = call.param('memberId');
    if (!call.state.people.has(id) && !call.state.groups.has(id)) throw notFound('person');
    if (!conversation.memberIDs.includes(id)) conversation.memberIDs.push(id);
    touch(call, conversation);
    return memberRecord(call, conversation, id, true);
  });

  api.user('DELETE', '/api/conversations/:id/participants/:memberId', call => {
    const id = call.param('memberId');
    // Leaving needs only membership, whereas removing someone else needs an administrator.
    const conversation = id === call.me.id ? find(call) : findAsAdmin(call);
    if (conversation.type === 'direct') throw accessDenied('A direct conversation cannot be left.');
    conversation.memberIDs = conversation.memberIDs.filter(member => member !== id);
    conversation.adminIDs = conversation.adminIDs.filter(member => member !== id);
    // A group must not be left without an administrator while a person remains. If the only
    // administrator leaves and the members are a group followed by a person, the group is skipped
    // and the person takes over, because administrators are compared with the ID of the caller.
    const heir = conversation.memberIDs.find(member => call.state.people.has(member));
    if (!conversation.adminIDs.length && heir) conversation.adminIDs = [heir];
    touch(call, conversation);
  });

  const path = '/api/conversations/:id/admins/:memberId';
  api.user('GET', path, call => memberRecord(call, find(call), call.param('memberId'), true));
  for (const method of ['POST', 'DELETE'] as const) {
    api.user(method, path, call => {
      const conversation = findAsAdmin(call);
      const id = call.param('memberId');
      if (!conversation.memberIDs.includes(id)) throw notFound('member');
      // The ID is taken out first in both cases. Adding someone who is already an administrator
      // therefore creates no duplicate.
      const others = conversation.adminIDs.filter(admin => admin !== id);
      conversation.adminIDs = method === 'POST' ? [...others, id] : others;
      touch(call, conversation);
      return method === 'POST' ? memberRecord(call, conversation, id, true) : undefined;
    });
  }
}
