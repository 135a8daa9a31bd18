/**
 * The conversation view. On a desktop it is next to the inbox; on a phone it is an overlay above the inbox, or a
 * page of its own ("standalone") when a link leads to a conversation outside of any chat page.
 */
import { App } from '~/foundation/app/App';
import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import { zura } from '~/foundation/app/zura';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { isGone } from '~/foundation/server/rest/errorRecord';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { getOpenDialogs } from '~/ui/widgets/dialog/openDialogs';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { type ConversationEntity, getConversationName, isTemporaryID } from '../ConversationEntity';
import { GroupSettings } from '../groupSettings/GroupSettings';
import type { Inbox } from '../inbox/Inbox';
import { whenStill } from '../overlays';
import { ConversationFrame } from './ConversationFrame';
import { ConversationSession } from './ConversationSession';
import { moveDraft } from './drafts';
import { MessageSender } from './MessageSender';
import { openDirectSettings } from './openDirectSettings';

interface ConversationOptions extends NavigationData {
  conversation?: ConversationEntity;
  conversationID?: string;
  inbox?: Inbox;
}

export class Conversation implements Page {
  readonly id = 'conversation';
  inbox?: Inbox;
  /** Called when the first message has turned a temporary conversation into a real one. */
  replaceTemporaryID?: (temporaryID: string, id: string) => void;
  /** Undefined while no conversation is shown. */
  session?: ConversationSession;
  private frame?: ConversationFrame;
  private readonly sender = new MessageSender(this);
  private groupSettings?: GroupSettings;
  /** Shown until the group settings open. */
  private settingsSpinner?: Spinner;
  private unsubscribe: (() => void)[] = [];

  get widget() {
    return this.frame?.widget;
  }

  get header() {
    return this.frame?.header.widget;
  }

  get content() {
    return this.frame?.messages.content;
  }

  get scroller() {
    return this.frame?.messages.scroller;
  }

  get compose() {
    return this.frame?.compose;
  }

  get installationID() {
    return this.conversation?.installationID;
  }

  get conversation() {
    return this.session?.conversation;
  }

  get conversationID() {
    return this.session?.id;
  }

  get headerTitle() {
    return this.conversation ? getConversationName(this.conversation) : we.i18n.get('menu.chat');
  }

  get _isDisposed() {
    return !this.session;
  }

  get isSending() {
    return !!this.compose?.isSending;
  }

  getWidget(): HTMLElement {
    return this.getFrame().widget;
  }

  show({ conversation, conversationID = conversation?.id, inbox }: ConversationOptions = {}) {
    if (!conversationID || (!inbox && isTemporaryID(conversationID)))
      return void setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
    const keepsField = !!this.frame && conversationID === this.sender.successorID;
    this.sender.successorID = undefined;
    if (keepsField) this.endSession();
    else this.dispose(true);
    const frame = this.getFrame();
    if (keepsField) frame.messages.clear();
    this.inbox = inbox;
    this.session = new ConversationSession(conversationID, conversation, {
      frame,
      isCovered: () => this.isCovered,
      onChange: (changed, { skipMovingInboxItem, jumpToInboxView }) =>
        inbox?.updateConversation(changed, skipMovingInboxItem, jumpToInboxView),
      onLoad: loaded => {
        this.sender.takeTemporaryDraft(loaded);
        this.sender.follow(loaded);
        void this.sender.dropArrived(loaded);
      },
      onLoadFailure: error => this.onLoadFailure(error),
      onReplace: (temporaryID, id) => {
        moveDraft(temporaryID, id);
        this.sender.restoreDraft(id);
        this.replaceTemporaryID?.(temporaryID, id);
      },
    });
    frame.widget.classList.toggle('standalone', !inbox);
    frame.widget.classList.remove('hidden');
    frame.header.render(conversation);
    if (App.isMobile) NavigationMgr.showOverlay(this);
    if (!keepsField) {
      this.sender.showDraft(conversationID);
      if (conversation) this.sender.takeTemporaryDraft(conversation);
    }
    this.sender.follow(conversation?.isTemporary ? conversation : undefined);
    this.session.start();
  }

  /** Cached messages and the header are always current, so this only has to load. */
  update(_skipCached = false, silent = false) {
    this.session?.load(silent);
  }

  refresh(silent: unknown = false) {
    this.update(true, silent === true);
  }

  catchUp() {
    this.session?.catchUp();
  }

  /** Scrolls to the newest messages, which are then reported as read. */
  showNewest() {
    this.frame?.messages.scrollToEnd();
    this.catchUp();
  }

  /** Settles when the current request has finished, or immediately if there is none. */
  waitUntilLoaded(): DeferredPromise<unknown> {
    return this.session?.waitUntilLoaded() ?? Deferred.when();
  }

  startPolling() {
    this.session?.startPolling();
  }

  stopPolling() {
    this.session?.stopPolling();
  }

  showLoading() {
    this.frame?.messages.showLoading();
  }

  hideLoading() {
    this.frame?.messages.hideLoading();
  }

  focusComposeArea() {
    this.compose?.focus();
  }

  handDraftTo(conversationID: string) {
    this.sender.handDraftTo(conversationID);
  }

  openDirectSettings() {
    if (!this.conversation) return;
    openDirectSettings(this.conversation, () => {
      this.refresh(true);
      return this.waitUntilLoaded();
    });
  }

  openGroupSettings() {
    const { session, widget } = this;
    if (!session || !widget) return;
    const askedAt = Date.now();
    const shown = this.groupSettings?._isDisposed ? undefined : this.groupSettings;
    this.settingsSpinner?.wrapper.remove();
    const spinner = new Spinner({ parent: widget, cssClass: 'opening-settings' });
    this.settingsSpinner = spinner;
    we.api
      .getConversation(session.id, true)
      .done(response => {
        if (session !== this.session) return;
        session.take(response);
        // The inbox closes an archived conversation. Open settings are only refreshed, so they stay closed if the
        // user has left them meanwhile.
        if (session !== this.session || shown?._isDisposed) return;
        // After a second press, only the second response opens them.
        if (spinner === this.settingsSpinner) this._showGroupSettings(response, askedAt);
      })
      .fail(defaultOnError)
      .always(() => spinner.wrapper.remove());
  }

  closeGroupSettings() {
    const panel = this.groupSettings;
    this.groupSettings = undefined;
    if (!panel || panel._isDisposed) return;
    if (App.isMobile) whenStill(() => panel._onClose(undefined, { skipTransition: true }));
    else panel.dispose();
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (!App.isMobile) return;
    closeOverlay(this, event, options);
    // If the app was started by a link to the conversation, there is no page beneath it.
    if (!NavigationMgr.page) NavigationMgr.goTo(we.getHomeLink());
  }

  beforeClose() {
    this.inbox?.clearActiveConversation();
    if (this.session) this.session.isClosing = true;
  }

  afterClose() {
    // Otherwise, the phone's inbox would not show that a message has arrived just before the user's own.
    if (this.session?.isCatchingUp) this.inbox?.refreshSilently();
  }

  /**
   * Closes the conversation without notifying the inbox. `keepElements` keeps the elements for the next conversation.
   */
  dispose(keepElements = false) {
    this.sender.successorID = undefined;
    this.endSession();
    this.frame?.reset();
    if (keepElements) return;
    for (const unsubscribe of this.unsubscribe.splice(0)) unsubscribe();
    this.frame?.dispose();
    this.frame = this.inbox = undefined;
  }

  private get isCovered() {
    const page = App.isMobile ? this : this.inbox?.options.clientView;
    const hasSettings = !!this.groupSettings && !this.groupSettings._isDisposed;
    if (hasSettings || getOpenDialogs().length > 0 || globalThis.pswp) return true;
    return !!page && NavigationMgr.history.slice(0, -1).includes(page);
  }

  private endSession() {
    const { session } = this;
    this.session = undefined;
    session?.dispose();
    this.settingsSpinner?.wrapper.remove();
    this.closeGroupSettings();
  }

  private _showGroupSettings(data: ConversationEntity, askedAt: number) {
    const options = {
      parent: this.widget,
      data,
      inbox: this.inbox,
      conversation: this,
      onUpdate: () => this.refresh(true),
      adminMode: !!data.settings?.links?.update,
      askedAt,
    };
    if (this.groupSettings && !this.groupSettings._isDisposed) return this.groupSettings.refresh(options);
    this.groupSettings = new GroupSettings();
    this.groupSettings.show(options);
  }

  private getFrame(): ConversationFrame {
    if (this.frame) return this.frame;
    this.frame = new ConversationFrame({
      onBack: event => this._onClose(event),
      onSettings: () =>
        this.conversation?.type === 'direct' ? this.openDirectSettings() : this.openGroupSettings(),
      onSend: draft => this.sender.send(draft),
      onDraftChange: () => this.sender.saveDraft(),
    });
    if (App.isMobile) {
      const resume = AppVisibility.subscribeToResume(() => this.refresh(true));
      this.unsubscribe = [
        () => AppVisibility.unsubscribe(resume),
        // A conversation above this one has used the shared poll timer.
        NavigationMgr.on('onOverlayClosed', () => this.catchUp()),
      ];
    }
    return this.frame;
  }

  private onLoadFailure(error: ApiError) {
    const messages = this.frame?.messages;
    if (!isGone(error)) {
      defaultOnError(error);
      return messages?.showFailure(createBlankSlate(we.i18n.get('page.error'), () => this.refresh()));
    }
    const text = we.i18n.get('widget.chat.conversation.unavailable');
    const { session } = this;
    // If other overlays are open above it, nothing changes. The next poll after the user's return handles it.
    if (NavigationMgr.history.slice(0, -1).includes(this)) return;
    this.stopPolling();
    if (this.inbox && this.conversationID) {
      defaultOnError(text);
      this.inbox.removeConversation(this.conversationID, true);
      if (session !== this.session) return;
    }
    session?.dispose();
    this.compose?.setWritable(false);
    messages?.clear();
    messages?.showFailure(createBlankSlate(text, () => this._onClose(), we.i18n.get('back')));
  }
}

declare global {
  interface ChatComponents {
    Conversation?: typeof Conversation;
  }
}
zura.deploy('we.ui.widget.chatcomponents.Conversation', () => Conversation);
