/** The conversations of the inbox's current list: in order, by id and by partner, and mirrored in the app's cache. */
import type { Conversation } from '~/foundation/server/records';
import { byNewestFirst, type ConversationEntity, getPartnerID } from '../ConversationEntity';
import { moveDraft } from '../conversation/drafts';

export class ConversationIndex {
  /** The list widget uses and changes this same array. */
  ordered: ConversationEntity[] = [];
  /** The archive has no temporary conversations, and is not cached. */
  isInbox = true;
  private temporary: ConversationEntity[] = [];
  private readonly byID = new Map<string, ConversationEntity>();
  /** The ids of the server conversations that replaced temporary ones, by temporary id. */
  readonly replacements = new Map<string, string>();

  constructor(private readonly installationID: string) {}

  get(id?: string) {
    return id ? this.byID.get(id) : undefined;
  }

  getByPartner(partnerID: string) {
    return this.ordered.find(conversation => getPartnerID(conversation) === partnerID);
  }

  getReplacement(temporaryID?: string) {
    return temporaryID ? this.get(this.replacements.get(temporaryID)) : undefined;
  }

  /** Returns whether there were cached conversations. */
  restore(): boolean {
    const cached = we.cacheMgr.getConversations(this.installationID);
    this.temporary = we.cacheMgr.getTemporaryConversations(this.installationID);
    this.reset(cached.filter(conversation => !this.temporary.includes(conversation)));
    return cached.length > 0;
  }

  /** Replaces all records. Loaded messages are kept, so that a conversation reopens immediately. */
  reset(conversations: ConversationEntity[]) {
    for (const conversation of conversations) conversation.messages ??= this.get(conversation.id)?.messages;
    this.ordered = [];
    this.byID.clear();
    this.add([...(this.isInbox ? this.temporary : []), ...conversations]);
  }

  /** Skips records whose id is already indexed. */
  add(conversations: ConversationEntity[]) {
    for (const conversation of conversations) {
      if (this.byID.has(conversation.id)) continue;
      this.mergeTemporary(conversation);
      this.ordered.push(conversation);
      this.set(conversation);
    }
    this.sort();
  }

  addTemporary(conversation: ConversationEntity) {
    if (!this.temporary.some(({ id }) => id === conversation.id)) this.temporary.push(conversation);
    if (this.isInbox) this.add([conversation]);
  }

  /** Replaces the record with the same id. */
  set(conversation: ConversationEntity) {
    this.byID.set(conversation.id, conversation);
    if (this.isInbox) we.cacheMgr.saveConversation(conversation as Conversation, this.installationID);
  }

  remove(id: string) {
    const position = this.ordered.findIndex(conversation => conversation.id === id);
    if (position >= 0) this.ordered.splice(position, 1);
    this.byID.delete(id);
    this.temporary = this.temporary.filter(conversation => conversation.id !== id);
    we.cacheMgr.removeConversation(id, this.installationID);
  }

  sort() {
    this.ordered.sort(byNewestFirst);
  }

  /** Removes the temporary conversation with this record's partner, and returns its id. */
  mergeTemporary(conversation: ConversationEntity): string | undefined {
    const partnerID = this.isInbox && !conversation.isTemporary && getPartnerID(conversation);
    const twin = this.temporary.find(other => getPartnerID(other) === partnerID);
    if (!twin) return undefined;
    this.remove(twin.id);
    this.replacements.set(twin.id, conversation.id);
    moveDraft(twin.id, conversation.id);
    return twin.id;
  }
}
