/** Records of people, for colleagues and for the person. */
import type { User } from '../../src/foundation/server/records';
import { CHAT_MENU_ID, directConversationId } from '../ids';
import { globalRights } from '../rules/rights';
import type { DemoState, Person } from '../state';
import { branchRecord } from './branch';

/**
 * `reader` is the person who looks at the record, and only the chat link depends on it. Without a
 * reader the record is the same except for that link.
 */
export function userRecord(person: Person, reader?: Person): User {
  const { firstName, lastName, position, department, location, publicEmailAddress } = person.profile;
  // Nobody gets a chat link to themselves or to an account that is not activated.
  const mayChat = reader && reader.id !== person.id && person.status === 'activated';
  // `?? undefined` turns a null in the profile into undefined, which `JSON.stringify` drops, so an
  // empty field is missing from the top level of the response. The nested `profile` is spread as
  // stored and keeps its nulls.
  return {
    id: person.id,
    entityType: 'user',
    externalID: person.userName,
    firstName: firstName ?? undefined,
    lastName: lastName ?? undefined,
    status: person.status,
    enabled: person.status === 'activated',
    pending: person.status === 'pending',
    created: person.created,
    avatar: person.avatar,
    position: position ?? undefined,
    department: department ?? undefined,
    location: location ?? undefined,
    publicEmailAddress: publicEmailAddress ?? undefined,
    profile: { ...person.profile, avatar: person.avatar },
    chatOptOut: person.config.chatOptOut ?? false,
    ...(mayChat && {
      links: {
        conversation: {
          href: `/content/chat/${CHAT_MENU_ID}/${directConversationId(reader.id, person.id)}`,
        },
      },
    }),
  };
}

/** Also contains the email address and the groups. Only for the person, and for the exports of editors. */
export function userDetails(person: Person, reader?: Person): User {
  // Builds on `userRecord`, so a change to the public record shows up here as well. Keep private
  // fields in this function, since `userRecord` is also used for the authors of posts and
  // comments.
  return {
    ...userRecord(person, reader),
    emails: { primary: person.email },
    userName: { value: person.userName },
    tags: person.tags,
    groupIDs: person.groupIDs,
    branchRole: person.role,
  };
}

/**
 * Passes no reader to `userDetails`, so the record has no link to a conversation with oneself.
 * `flags` are stored beside the config but sent inside it, and replace a key of that name there.
 */
export function ownUser(state: DemoState, person: Person): User {
  return {
    ...userDetails(person),
    signinMethods: person.signinMethods,
    rights: globalRights(person),
    role: { type: person.role },
    pushChannel: `user_${person.id}`,
    config: { ...person.config, flags: person.flags },
    branch: branchRecord(state, person),
  };
}

export const fullName = (person: Person) => `${person.profile.firstName} ${person.profile.lastName}`;
