/** The conversation record that inbox, conversation view and pickers share, and functions that read it. */
import type { Conversation, User } from '~/foundation/server/records';
import { copy } from '~/ui/util/common';
import { toStoredText } from '~/ui/util/text/plainText';
import { type ConversationNameOptions, nameConversation } from '~/ui/util/ui/people/names';

type AlwaysPresent =
  'id' | 'type' | 'installationID' | 'participantIDs' | 'participants' | 'meta' | 'created';

/**
 * A server record, or a temporary direct conversation, which only exists in the client until its first message is
 * sent.
 */
export interface ConversationEntity
  extends Pick<Conversation, AlwaysPresent>,
    Partial<Omit<Conversation, AlwaysPresent>> {
  isTemporary?: boolean;
  /** Set on the server record that replaces a temporary one, until the inbox has replaced it. */
  temporaryID?: string;
}

export const isTemporaryID = (id: string) => id.includes('new-');
export const getTemporaryID = (partnerID: string) => `new-${partnerID}`;

/** Undefined for groups, and if the partner's account was deleted. */
export function getPartnerID({ type, participantIDs }: ConversationEntity): string | undefined {
  const ownID = we.authMgr.getUser()?.id;
  return type === 'direct' ? participantIDs.find(id => id !== ownID) : undefined;
}

/** The id of the direct conversation that the server keeps for the user and this partner, whether it is used or not. */
export function getServerID(conversation: ConversationEntity): string | undefined {
  const partnerID = getPartnerID(conversation);
  const partner = conversation.participants.data.find(({ id }) => id === partnerID);
  return partner?.links && 'conversation' in partner.links
    ? partner.links.conversation?.href.split('/').at(-1)
    : undefined;
}

/** Plain text, without the trailing no-break space. */
export function getConversationName(conversation: ConversationEntity, options?: ConversationNameOptions) {
  const name = nameConversation(conversation, { noTrailingWhitespace: true, ...options });
  return name || (conversation.type === 'direct' ? we.i18n.get('user.deleted') : '');
}

const getTime = ({ changed, updated, created }: ConversationEntity) =>
  Date.parse(changed ?? updated ?? created);

export const byNewestFirst = (one: ConversationEntity, other: ConversationEntity) =>
  getTime(other) - getTime(one);

export function buildTemporaryConversation(
  installationID: string,
  user: User,
  picked: User[],
): ConversationEntity {
  const [partner] = picked;
  const data = [user, ...picked];
  const conversation: ConversationEntity = {
    id: getTemporaryID(partner.id),
    entityType: 'conversation',
    type: 'direct',
    installationID,
    participantIDs: [user.id, partner.id],
    participants: { data, total: data.length },
    isTemporary: true,
    created: new Date().toISOString(),
    meta: {},
  };
  const image = partner.profile?.avatar ?? partner.avatar;
  conversation.meta = {
    title: toStoredText(nameConversation(conversation)),
    ...(image && { image: copy(image) }),
  };
  return conversation;
}

/** Merges in place, since the record is shared. A response without an unread marker means that nothing is unread. */
export function mergeConversation(target: ConversationEntity, response: ConversationEntity) {
  return Object.assign(target, { unreadMarker: undefined }, response);
}
