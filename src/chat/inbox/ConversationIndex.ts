/** The conversations of the inbox's current list: in order, by id and by partner, and mirrored in the app's cache. */
import type { Conversation } from '~/foundation/server/records';
import { byNewestFirst, type ConversationEntity, getPartnerID } from '../ConversationEntity';

export class ConversationIndex {
  /** The list widget holds this very array and edits it. */
  ordered: ConversationEntity[] = [];
  /** Only the inbox has temporary conversations and is cached, not the archive. */
  isInbox = true;
  private temporary: ConversationEntity[] = [];
  private readonly byID = new Map<string, ConversationEntity>();
  /** From a temporary id to the id of the server conversation that replaced it. */
  private readonly replacements = new Map<string, string>();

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

  /** Returns whether the cache held anything. */
  restore(): boolean {
    const cached = we.cacheMgr.getConversations(this.installationID);
    this.temporary = we.cacheMgr.getTemporaryConversations(this.installationID);
    this.reset(cached.filter(conversation => !this.temporary.includes(conversation)));
    return cached.length > 0;
  }

  /** Starts over with these records. Loaded messages are carried over, so a conversation reopens at once. */
  reset(conversations: ConversationEntity[]) {
    for (const conversation of conversations) conversation.messages ??= this.get(conversation.id)?.messages;
    this.ordered = [];
    this.byID.clear();
    this.add([...(this.isInbox ? this.temporary : []), ...conversations]);
  }

  /** A record whose id is already indexed is left out. */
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

  /** Indexes the record in place of the one with its id. */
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

  /** Drops the temporary conversation with this record's partner, and returns its id. */
  mergeTemporary(conversation: ConversationEntity): string | undefined {
    const partnerID = this.isInbox && !conversation.isTemporary && getPartnerID(conversation);
    const twin = this.temporary.find(other => getPartnerID(other) === partnerID);
    if (!twin) return undefined;
    this.remove(twin.id);
    this.replacements.set(twin.id, conversation.id);
    return twin.id;
  }
}
