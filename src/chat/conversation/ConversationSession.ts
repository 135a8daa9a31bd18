/**
 * Loads an open conversation, polls it on phones, and marks it as read. The view starts a new session for each
 * conversation, so a late response never reaches another one.
 */
import { App } from '~/foundation/app/App';
import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { MessageList } from '~/foundation/server/records';
import { unreadManager } from '~/navigation/menus/unreadManager';
import {
  type ConversationEntity,
  getServerID,
  isTemporaryID,
  mergeConversation,
} from '../ConversationEntity';
import { isAborted, isUnavailable } from '../failures';
import { messageKey } from '../messageParts';
import { isAppPaused, PollTimer } from '../PollTimer';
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
  onLoad(conversation: ConversationEntity): void;
  onLoadFailure(error: ApiError): void;
  /** The temporary conversation now is the one with this id. */
  onReplace(temporaryID: string, id: string): void;
}

/** With more cached messages than this, rendering them takes longer than loading the newest page. */
const MAX_REOPENED_MESSAGES = 200;
/** If the user has missed more pages than this, only the newest one is shown. */
const MAX_MISSED_PAGES = 10;
/** Shared by all conversation views. */
const pollTimer = new PollTimer();

export class ConversationSession {
  /** Unread messages that are shown, but not yet marked as read on the server. */
  unreadCount = 0;
  private _apiCall: ApiCall<ConversationEntity | MessageList> | null = null;
  private isDisposed = false;
  private hasFailed = false;
  /** Whether a new message has moved it from the archive to the inbox, which has not been notified yet. */
  private isBackInInbox = false;
  private readonly cache = new MessageCache();
  private readonly older: OlderMessages;

  constructor(
    public id: string,
    public conversation: ConversationEntity | undefined,
    private readonly host: SessionHost,
  ) {
    this.older = new OlderMessages(host.frame.messages.content, this.cache, () => this.render());
  }

  /** Shows the messages in the record, then loads. */
  start() {
    const { messages, unreadMarker } = this.conversation ?? {};
    if (unreadMarker) unreadManager.discoveredUnreadMarker(unreadMarker);
    this.renderRecord();
    if (messages && messages.data.length <= MAX_REOPENED_MESSAGES) {
      this.cache.addNewest(messages);
      this.render();
    }
    this.load(false);
  }

  /**
   * A silent load does nothing if the `etag` is unchanged, and reports no failure except that the conversation is
   * gone.
   */
  load(silent: boolean, markRead = !silent) {
    this._apiCall = we.api.abortCall(this._apiCall);
    this.stopPolling();
    const { messages } = this.host.frame;
    if (isTemporaryID(this.id)) return silent && !messages.isEmpty ? undefined : this.loadFormer();
    this.hasFailed = false;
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
        // In a hidden tab, the messages are not read.
        if (response && !isUnchanged) this.take(response, markRead && !isAppPaused(), silent);
        this.startPolling();
      })
      .fail(error => {
        if (isAborted(error)) return;
        this.startPolling();
        this.onFailure(error, silent);
      });
  }

  /** Called on desktops with each poll of the list, since the list does not report the same new message twice. */
  retryFailedLoad() {
    if (this.hasFailed && !this._apiCall) this.load(true, true);
  }

  waitUntilLoaded(): DeferredPromise<unknown> {
    return Deferred.when(this._apiCall);
  }

  /** Merges a loaded conversation into the record, and shows its messages. */
  take({ messages, ...fields }: ConversationEntity, markRead: boolean, silent = false) {
    this.loadMissed(messages, silent, page => this.takeConnected(fields, page, markRead));
  }

  private takeConnected(fields: ConversationEntity, messages: MessageList | undefined, markRead: boolean) {
    this.noteReturn(fields);
    this.conversation = this.conversation ? mergeConversation(this.conversation, fields) : fields;
    this.renderRecord();
    this.cache.addNewest(messages);
    this.render();
    this.unreadCount = this.cache.unreadCount;
    this.host.onLoad(this.conversation);
    if (!markRead) return this.report({ skipMovingInboxItem: this.unreadCount === 0 });
    this.sendReadReport()
      .done(() => this.isDisposed || this.markShownRead({ skipMovingInboxItem: true }))
      .fail(error => this.onFailure(error, true));
  }

  setRead(options: ReportOptions): DeferredPromise<unknown, ApiError> {
    const call = this.sendReadReport();
    this.markShownRead(options);
    return call;
  }

  /**
   * Shows the response to a sent message: the new messages, or the conversation that the first message has created.
   */
  takeSent(response: ConversationEntity | MessageList) {
    const needsReload = !!this._apiCall || !!this.conversation?.status?.archived;
    if ('id' in response) {
      if (isTemporaryID(this.id)) this.replaceTemporary(response);
      this.cache.addNewest(response.messages);
    } else this.cache.addSent(response.data);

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
    if (!App.isMobile || this.isDisposed || this._apiCall) return;
    if (!this.conversation || isTemporaryID(this.id) || isAppPaused()) return;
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

  /** The inbox may not have loaded an older conversation with the partner of this temporary one. */
  private loadFormer() {
    const { messages } = this.host.frame;
    const id = this.conversation && getServerID(this.conversation);
    if (!id) return this.render();
    messages.showLoading();
    const call = we.api.getConversation(id);
    this._apiCall = call;
    call
      .always(() => {
        this._apiCall = null;
      })
      .done(response => {
        // The first message may have been sent meanwhile.
        if (!isTemporaryID(this.id)) return;
        if (!response.messages?.data.length) return this.render();
        this.replaceTemporary(response);
        this.take(response, false);
        this.setRead({ skipMovingInboxItem: true });
        this.startPolling();
      })
      .fail(error => {
        if (isAborted(error)) return;
        if (isUnavailable(error)) this.render();
        else this.host.onLoadFailure(error);
      });
  }

  private replaceTemporary(conversation: ConversationEntity) {
    const temporaryID = this.id;
    this.conversation = { ...conversation, temporaryID };
    this.id = conversation.id;
    this.host.onReplace(temporaryID, this.id);
  }

  /**
   * If the user is reading older messages, loads the pages between those and the newest one, so that they can be kept.
   */
  private loadMissed(
    page: MessageList | undefined,
    silent: boolean,
    show: (page?: MessageList) => void,
    pagesLeft = MAX_MISSED_PAGES,
  ) {
    const isMissing =
      page && pagesLeft > 0 && this.host.frame.messages.isReadingOlder && !this.cache.isConnectedTo(page);
    const call = isMissing ? linksStore.performAction<MessageList>(page, 'prev') : undefined;
    if (!page || !call) return show(page);
    we.api.abortCall(this._apiCall);
    this._apiCall = call;
    call
      .always(() => {
        this._apiCall = null;
      })
      .done(({ data, links }) => {
        this.loadMissed({ data: [...data, ...page.data], links }, silent, show, pagesLeft - 1);
        this.startPolling();
      })
      .fail(error => {
        if (isAborted(error)) return;
        this.startPolling();
        this.onFailure(error, silent);
      });
  }

  private onFailure(error: ApiError, silent: boolean) {
    this.hasFailed = true;
    // Clears the `etag`, as the next poll would otherwise treat the conversation as unchanged.
    if (this.conversation) this.conversation.etag = undefined;
    if (this.isDisposed) return;
    if (!silent || this.host.frame.messages.isLoading || isUnavailable(error)) this.host.onLoadFailure(error);
  }

  private noteReturn({ status, lastMessage }: ConversationEntity) {
    const { conversation } = this;
    if (!conversation?.status?.archived || status?.archived || !lastMessage) return;
    const known = conversation.lastMessage;
    this.isBackInInbox = !known || messageKey(known) !== messageKey(lastMessage);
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
    unreadManager.discoveredUnreadMarker(marker);
    return unreadManager.markAsRead(marker) ?? new Deferred<unknown, ApiError>().resolve();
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
    const jumpToInboxView = options.jumpToInboxView || this.isBackInInbox;
    this.isBackInInbox = false;
    this.host.onChange(this.conversation, { ...options, jumpToInboxView });
  }
}
