/** Keeps what is written in a conversation view, and sends it. There is one object for each view. */
import { whenTypingPauses } from '~/foundation/runtime/userActivity';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { type ConversationEntity, getPartnerID, getTemporaryID } from '../ConversationEntity';
import type { Inbox } from '../inbox/Inbox';
import type { ComposeArea } from './ComposeArea';
import type { ConversationSession } from './ConversationSession';
import {
  getMessageDraft,
  hasDraft,
  type MessageDraft,
  moveDraft,
  outbox,
  saveMessageDraft,
  unconfirmed,
} from './drafts';
import { prepareMessageSearch, sendDraft } from './sendDraft';

interface ConversationView {
  /** Undefined while no conversation is shown: the field is then emptied without a change to any draft. */
  readonly session?: ConversationSession;
  readonly compose?: ComposeArea;
  readonly inbox?: Inbox;
}

export class MessageSender {
  /** The conversation that is about to replace the open temporary one. */
  successorID?: string;
  /** The session that waits for the result of what is being sent. */
  private sendingSession?: ConversationSession;

  constructor(private readonly view: ConversationView) {}

  /** Stores what was typed since the last message was sent. */
  saveDraft() {
    const { session, compose } = this.view;
    const id = this.successorID ?? session?.id;
    if (id && compose) saveMessageDraft(id, compose.rest);
  }

  restoreDraft(conversationID: string) {
    const { compose } = this.view;
    if (!compose) return;
    const isSending = !!outbox.get(conversationID);
    if (isSending !== compose.isSending || getMessageDraft(conversationID).text !== compose.rest.text)
      this.showDraft(conversationID);
  }

  showDraft(conversationID: string) {
    this.view.compose?.showDraft(getMessageDraft(conversationID), outbox.get(conversationID));
  }

  /** A restart forgets the temporary conversation, in which the first message may have been written. */
  takeTemporaryDraft(conversation: ConversationEntity) {
    const partnerID = !conversation.isTemporary && getPartnerID(conversation);
    if (!partnerID || !hasDraft(getTemporaryID(partnerID))) return;
    moveDraft(getTemporaryID(partnerID), conversation.id);
    this.showDraft(conversation.id);
  }

  /**
   * Call it before showing the conversation that replaces the open one, and while the first message is still being
   * sent: the user can then go on writing.
   */
  handDraftTo(conversationID: string) {
    if (!this.view.session) return;
    this.successorID = conversationID;
    this.restoreDraft(conversationID);
  }

  /** Neither a reload nor leaving the conversation aborts a send: the message would be lost without notice. */
  send(draft: MessageDraft) {
    const { session, compose, inbox } = this.view;
    const conversation = session?.conversation;
    if (!conversation || !compose) return;
    session.stopPolling();
    unconfirmed.delete(conversation.id);
    outbox
      .send(conversation.id, draft, () => sendDraft(conversation, draft, inbox?.options.installation))
      .then(() => this.view.session?.id === session.id || inbox?.refreshSilently(), defaultOnError);
    saveMessageDraft(conversation.id, compose.rest);
    this.follow();
  }

  /** What is back in the field may have arrived all the same, and would be sent again with what was typed since. */
  async dropArrived(record: ConversationEntity) {
    const { session, compose, inbox } = this.view;
    const sent = session && unconfirmed.get(session.id);
    if (!sent || !compose || compose.isSending) return;
    // If its writer has left, the next visit finds it again.
    const isShown = async () => {
      await whenTypingPauses();
      return session === this.view.session && unconfirmed.get(session.id) === sent;
    };
    const search = prepareMessageSearch(record, sent, inbox?.options.installation, isShown);
    if (!(await search().catch(() => undefined))) return;
    unconfirmed.delete(session.id);
    compose.drop(sent);
  }

  /**
   * Waits for the result of what is being sent, also after the user's return. With the record, a message from before a
   * restart is searched for.
   */
  follow(record?: ConversationEntity) {
    const { session, compose, inbox } = this.view;
    if (!session || !compose?.isSending || this.sendingSession === session) return;
    const sent = outbox.get(session.id);
    // Another tab has finished meanwhile.
    if (!sent) return this.showDraft(session.id);
    const search = record && (() => prepareMessageSearch(record, sent, inbox?.options.installation));
    const result = outbox.follow(session.id, search);
    if (!result) return;
    this.sendingSession = session;
    const isCurrent = () => {
      if (this.sendingSession === session) this.sendingSession = undefined;
      return session === this.view.session;
    };
    result
      .then(
        response => {
          if (!isCurrent()) return;
          compose.finishSending();
          this.successorID = undefined;
          session.takeSent(response);
        },
        error => {
          if (!isCurrent()) return;
          compose.cancelSending(sent);
          unconfirmed.set(this.successorID ?? session.id, sent);
          // Loading shows a message if the conversation itself no longer exists.
          if (isGone(error)) session.load(true);
          // The inbox has loaded the conversation that the message has created.
          if (this.successorID) inbox?.showConversation(this.successorID);
        },
      )
      .finally(() => session.startPolling());
  }
}
