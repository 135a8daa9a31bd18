/**
 * Loads an open conversation, polls it on phones, and reports as read what has been shown. The view starts a new
 * session for each conversation, so a late response never reaches another one.
 */
import { App } from '~/foundation/app/App';
import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import { type ApiError, isAborted } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { MessageList, UnreadMarker } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { unreadManager } from '~/navigation/menus/unreadManager';
import {
  type ConversationEntity,
  getServerID,
  isTemporaryID,
  mergeConversation,
} from '../ConversationEntity';
import { messageKey } from '../messageParts';
import { isAppPaused, PollTimer } from '../PollTimer';
import type { ConversationFrame } from './ConversationFrame';
import { MessageCache } from './MessageCache';
import { OlderMessages } from './OlderMessages';

interface InboxUpdate {
  skipMovingInboxItem?: boolean;
  jumpToInboxView?: boolean;
}

interface SessionHost {
  frame: ConversationFrame;
  /** Whether something is open above the conversation. */
  isCovered(): boolean;
  /** The record or its unread count has changed. */
  onChange(conversation: ConversationEntity, options: InboxUpdate): void;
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
  /** Set when the user leaves the conversation, which is still visible while its overlay closes. */
  isClosing = false;
  private _apiCall: ApiCall<ConversationEntity | MessageList> | null = null;
  private isDisposed = false;
  private hasFailed = false;
  /** Whether the backend has been told that the loaded messages were read. */
  private isReported = true;
  /** That of the loaded messages. The record may come from a newer list. */
  private etag?: string;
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
    host.frame.messages.onEnd = () => this.catchUp();
  }

  /** Whether a load is to show what has arrived before the user's own message, or has failed to. */
  get isCatchingUp() {
    return !this.isReported && (!!this._apiCall || this.hasFailed);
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
  load(silent: boolean) {
    this._apiCall = we.api.abortCall(this._apiCall);
    this.stopPolling();
    const { messages } = this.host.frame;
    if (messages.isOutdated) this.render();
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
        const isUnchanged = silent && !messages.isEmpty && response?.etag === this.etag;
        pollTimer.unchangedPolls = !response || isUnchanged ? pollTimer.unchangedPolls + 1 : 0;
        if (response && !isUnchanged) this.take(response, silent);
        else if (this.reportShown() && this.conversation?.unreadMessagesCount)
          this.updateInbox({ skipMovingInboxItem: true });
        this.startPolling();
      })
      .fail(error => {
        if (isAborted(error)) return;
        this.startPolling();
        this.onFailure(error, silent);
      });
  }

  /**
   * Loads again if that has failed, or if the user now sees messages that are not reported as read. Called on desktops
   * with each poll of the list, since the list does not report the same new message twice.
   */
  catchUp() {
    if (this.isDisposed || this._apiCall) return;
    if (this.host.frame.messages.isOutdated) this.render();
    if (this.hasFailed || (!this.isReported && this.isEndShown)) this.load(true);
    else this.startPolling();
  }

  waitUntilLoaded(): DeferredPromise<unknown> {
    return Deferred.when(this._apiCall);
  }

  /** Merges a loaded conversation into the record, and shows its messages. */
  take({ messages, ...fields }: ConversationEntity, silent = false) {
    this.loadMissed(messages, silent, page => this.takeConnected(fields, page, silent));
  }

  private takeConnected(fields: ConversationEntity, messages: MessageList | undefined, silent: boolean) {
    const isNewer = this.hasNewMessage(fields);
    if (isNewer && this.conversation?.status?.archived && !fields.status?.archived) this.isBackInInbox = true;
    this.etag = fields.etag;
    this.conversation = this.conversation ? mergeConversation(this.conversation, fields) : fields;
    this.renderRecord();
    this.cache.addNewest(messages);
    this.render();
    this.host.onLoad(this.conversation);
    if (!silent || fields.unreadMessagesCount || this.cache.unreadCount) this.isReported = false;
    this.reportShown();
    this.updateInbox({ skipMovingInboxItem: !silent || !isNewer });
  }

  /**
   * Shows the response to a sent message: the new messages, or the conversation that the first message has created.
   */
  takeSent(response: ConversationEntity | MessageList) {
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
    this.updateInbox({ jumpToInboxView: true });
    pollTimer.unchangedPolls = 0;
    // Others may have written just before. Only what has been shown is read.
    this.isReported = false;
    this.load(true);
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
        this.take(response);
        this.startPolling();
      })
      .fail(error => {
        if (isAborted(error)) return;
        if (isGone(error)) this.render();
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
    if (this.isDisposed) return;
    if (!silent || this.host.frame.messages.isLoading || isGone(error)) this.host.onLoadFailure(error);
  }

  private hasNewMessage({ lastMessage }: ConversationEntity) {
    const known = this.conversation?.lastMessage;
    return !!lastMessage && (!known || messageKey(known) !== messageKey(lastMessage));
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

  private get isEndShown() {
    const { messages } = this.host.frame;
    return !this.isClosing && !isAppPaused() && !this.host.isCovered() && !messages.isReadingOlder;
  }

  /** Reports the loaded messages as read if the user sees them. Otherwise, or if that fails, the next poll does. */
  private reportShown(): boolean {
    const { conversation } = this;
    if (!conversation || this.isReported || !this.isEndShown) return false;
    this.isReported = true;
    this.cache.markRead();
    const marker = conversation.unreadMarker;
    this.sendReceipt(marker)
      .done(() => {
        if (conversation.unreadMarker === marker) conversation.unreadMarker = undefined;
      })
      .fail(() => {
        this.isReported = false;
      });
    return true;
  }

  private sendReceipt(marker?: UnreadMarker): DeferredPromise<unknown, ApiError> {
    if (!marker?.ref) return we.api.sendConversationReceipt(this.id, { type: 'read' });
    unreadManager.discoveredUnreadMarker(marker);
    return unreadManager.markAsRead(marker) ?? new Deferred<unknown, ApiError>().resolve();
  }

  private updateInbox(options: InboxUpdate) {
    if (!this.conversation) return;
    this.conversation.unreadMessagesCount = this.cache.unreadCount;
    const jumpToInboxView = options.jumpToInboxView || this.isBackInInbox;
    this.isBackInInbox = false;
    this.host.onChange(this.conversation, { ...options, jumpToInboxView });
  }
}
