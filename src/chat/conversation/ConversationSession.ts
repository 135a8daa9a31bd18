/**
 * One conversation for as long as it is open: loading, polling on phones, and reporting it read. The view
 * starts a new session for each conversation, so a late response never reaches another one.
 */
import { App } from '~/foundation/app/App';
import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import type { MessageList } from '~/foundation/server/records';
import { unreadManager } from '~/navigation/menus/unreadManager';
import { type ConversationEntity, isTemporaryID, mergeConversation } from '../ConversationEntity';
import { isAppPaused, PollTimer } from '../PollTimer';
import { isAborted } from '../renderFailure';
import type { ConversationFrame } from './ConversationFrame';
import { MessageCache } from './MessageCache';
import { OlderMessages } from './OlderMessages';

export interface ReportOptions {
  skipMovingInboxItem?: boolean;
  jumpToInboxView?: boolean;
}

interface SessionHost {
  frame: ConversationFrame;
  /** The record or its unread count has changed. */
  onChange(conversation: ConversationEntity, options: ReportOptions): void;
  onLoadFailure(error: ApiError): void;
}

/** More cached messages than this would take longer to render than the newest page takes to load. */
const MAX_REOPENED_MESSAGES = 200;
/** One for all conversation views. */
const pollTimer = new PollTimer();

export class ConversationSession {
  /** Unread messages that are shown but not reported read. */
  unreadCount = 0;
  private _apiCall: ApiCall<ConversationEntity> | null = null;
  private isDisposed = false;
  private readonly cache = new MessageCache();
  private readonly older: OlderMessages;

  constructor(
    public id: string,
    public conversation: ConversationEntity | undefined,
    private readonly host: SessionHost,
  ) {
    this.older = new OlderMessages(host.frame.messages.content, this.cache, () => this.render());
  }

  /** Shows the messages that the record already carries, then loads. */
  start() {
    const { messages, unreadMarker } = this.conversation ?? {};
    if (unreadMarker) unreadManager.discoveredUnreadMarker(unreadMarker);
    this.renderRecord();
    if (isTemporaryID(this.id) || (messages && messages.data.length <= MAX_REOPENED_MESSAGES)) {
      this.cache.addNewest(messages);
      this.render();
    }
    this.load(false);
  }

  /** A silent load reports no failure, marks nothing read, and stops at an unchanged `etag`. */
  load(silent: boolean) {
    this._apiCall = we.api.abortCall(this._apiCall);
    this.stopPolling();
    if (isTemporaryID(this.id)) return;
    const { messages } = this.host.frame;
    if (!silent) messages.showLoading();
    const call = we.api.getConversation(this.id);
    this._apiCall = call;
    call
      .always(() => {
        this._apiCall = null;
      })
      .done(response => {
        const isUnchanged = silent && !messages.isEmpty && response?.etag === this.conversation?.etag;
        pollTimer.unchangedPolls = !response || isUnchanged ? pollTimer.unchangedPolls + 1 : 0;
        // Nobody reads a conversation in a hidden tab.
        if (response && !isUnchanged) this.take(response, !silent && !isAppPaused());
        this.startPolling();
      })
      .fail(error => {
        if (isAborted(error)) return;
        this.startPolling();
        if (!silent || messages.isEmpty) this.host.onLoadFailure(error);
      });
  }

  waitUntilLoaded(): DeferredPromise<unknown> {
    return Deferred.when(this._apiCall);
  }

  /** Merges a loaded conversation into the record and shows its messages. */
  take(response: ConversationEntity, markRead: boolean) {
    const { messages, ...fields } = response;
    this.conversation = this.conversation ? mergeConversation(this.conversation, fields) : fields;
    this.renderRecord();
    const show = () => {
      this.cache.addNewest(messages);
      this.render();
    };
    if (!markRead) {
      show();
      this.unreadCount = this.cache.unreadCount;
      return this.report({ skipMovingInboxItem: this.unreadCount === 0 });
    }
    this.sendReadReport()
      .done(() => {
        if (this.isDisposed) return;
        show();
        this.markShownRead({ skipMovingInboxItem: true });
      })
      .fail(error => {
        // The next poll must not take the conversation for unchanged.
        if (this.conversation) this.conversation.etag = undefined;
        if (!this.isDisposed) this.host.onLoadFailure(error);
      });
  }

  setRead(options: ReportOptions): DeferredPromise<unknown, ApiError> {
    const call = this.sendReadReport();
    this.markShownRead(options);
    return call;
  }

  /** Shows what a send has returned: the new messages, or the conversation that its first message created. */
  takeSent(response: ConversationEntity | MessageList) {
    const needsReload = !!this._apiCall || !!this.conversation?.status?.archived;
    if ('id' in response) {
      this.conversation = { ...response, temporaryID: this.id };
      this.id = response.id;
      this.cache.addNewest(response.messages);
    } else this.cache.add(response.data);

    const { conversation } = this;
    const lastMessage = this.cache.messages.at(-1);
    if (conversation && lastMessage)
      Object.assign(conversation, { lastMessage, changed: lastMessage.created });
    if (conversation?.status) conversation.status.archived = false;
    this.cache.markRead();
    this.host.frame.messages.followOwnMessage();
    this.renderRecord();
    this.render();
    this.setRead({ jumpToInboxView: true });
    pollTimer.unchangedPolls = 0;
    if (needsReload) this.load(false);
  }

  startPolling() {
    if (!App.isMobile || this.isDisposed || !this.conversation || isTemporaryID(this.id) || isAppPaused())
      return;
    pollTimer.start(() => isAppPaused() || this.load(true));
  }

  stopPolling() {
    pollTimer.stop();
  }

  dispose() {
    this.isDisposed = true;
    this._apiCall = we.api.abortCall(this._apiCall);
    this.stopPolling();
    this.older.dispose();
  }

  private renderRecord() {
    const { conversation } = this;
    const { header, compose } = this.host.frame;
    header.render(conversation);
    compose.setWritable((conversation?.participants?.data ?? conversation?.participantIDs ?? []).length > 1);
  }

  private render() {
    const { conversation, cache } = this;
    if (!conversation) return;
    conversation.messages = { data: cache.messages, links: cache.links };
    this.host.frame.messages.render(conversation, cache.messages, !!cache.links?.prev);
    this.older.check();
  }

  private sendReadReport(): DeferredPromise<unknown, ApiError> {
    const marker = this.conversation?.unreadMarker;
    if (!marker?.ref) return we.api.sendConversationReceipt(this.id, { type: 'read' });
    unreadManager.handleUnread(marker);
    return new Deferred<unknown, ApiError>().resolve();
  }

  private markShownRead(options: ReportOptions) {
    this.cache.markRead();
    this.unreadCount = 0;
    if (this.conversation) this.conversation.unreadMarker = undefined;
    this.report(options);
  }

  private report(options: ReportOptions) {
    if (!this.conversation) return;
    this.conversation.unreadMessagesCount = this.unreadCount;
    this.host.onChange(this.conversation, options);
  }
}
