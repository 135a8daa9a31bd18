/** Small conversations and messages for the chat's tests. */
import type { ChatMessage } from '~/foundation/server/records';
import { buildUser } from '~/testing';
import type { ConversationEntity } from './ConversationEntity';

/**
 * Both builders spread `fields` last, so a passed key replaces its default as a whole and nested
 * objects are not merged.
 */
const leyla = buildUser({ id: 'leyla', firstName: 'Leyla', lastName: 'Demir', profile: {} });

/** Message number n is sent n seconds after the first. */
export const buildMessage = (number: number, fields: Partial<ChatMessage> = {}): ChatMessage => ({
  id: `m${number}`,
  senderID: leyla.id,
  sender: leyla,
  created: new Date(number * 1000).toISOString(),
  isRead: true,
  parts: [{ mimeType: 'text/plain', body: `Message ${number}` }],
  ...fields,
});

export function buildConversation(fields: Partial<ConversationEntity> = {}): ConversationEntity {
  // The signed-in user comes first, so `we.authMgr` must exist before the call. IDs and total are
  // derived from this list; overriding `participants` alone leaves `participantIDs` as they are
  // here.
  const data = [we.authMgr.getUser() ?? buildUser(), leyla];
  return {
    id: 'c1',
    type: 'direct',
    installationID: 'chat',
    participantIDs: data.map(({ id }) => id),
    participants: { data, total: data.length },
    meta: { title: 'Leyla Demir' },
    created: new Date(0).toISOString(),
    etag: 'first',
    ...fields,
  };
}
