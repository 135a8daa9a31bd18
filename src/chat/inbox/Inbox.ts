/**
 * The controller of the chat page: it lists the conversations of the inbox or the archive, opens the chosen one in its
 * conversation view, and handles changes made in that view, the contact picker and the group settings.
 */

import { App } from '~/foundation/app/App';
import { Deferred } from '~/foundation/app/Deferred';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { loadSilently, retryWhileShown } from '~/foundation/runtime/retryLoads';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import type { Installation, User } from '~/foundation/server/records';
import type { ViewPage } from '~/navigation/pages/View';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { watchIndicator, watchRows } from '~/ui/util/watchRows';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { PullToRefresh } from '~/ui/widgets/pullToRefresh/PullToRefresh';
import { buildTemporaryConversation, byNewestFirst, type ConversationEntity } from '../ConversationEntity';
import { Conversation } from '../conversation/Conversation';
import { Contacts } from '../pickers/Contacts';
import { announceNewMessages } from './announceNewMessages';
import { ConversationIndex } from './ConversationIndex';
import { ConversationList } from './ConversationList';
import type { ListName } from './ConversationListChooser';
import { ConversationSelection } from './ConversationSelection';
import { InboxHeader } from './InboxHeader';
import { ListLoader } from './ListLoader';
import './inbox.css';

export interface InboxOptions {
  installation: Installation & { menuItemID?: string };
  /** The id of the conversation to show first. */
  activeConversation?: string;
  clientView: ViewPage;
  onUpdateUnreadCount?(count: number): void;
  defaultList?: ListName;
}

const getListOf = ({ status }: ConversationEntity): ListName => (status?.archived ? 'archive' : 'inbox');

export class Inbox {
  readonly widget = domUtil.createEl('div', 'inbox page-content scrolling', null, { 'aria-live': 'polite' });
  readonly conversation = new Conversation();
  private _currentList: ListName;
  private _isDisposed = false;
  /** Whether the app loads the list by itself, so that somebody may be about to press a row. */
  private isUnasked = false;
  /** Whether rows have been removed that the link to the next page still counts. */
  private isLinkOutdated = false;
  private readonly index: ConversationIndex;
  readonly conversationList: ConversationList;
  private readonly header: InboxHeader;
  private readonly loader: ListLoader;
  private readonly selection: ConversationSelection;
  readonly contacts: Contacts;
  private pullToRefresh?: PullToRefresh;

  constructor(readonly options: InboxOptions) {
    const { installation, clientView, defaultList = 'inbox' } = options;
    this._currentList = defaultList;
    this.index = new ConversationIndex(installation.id);
    this.index.isInbox = defaultList === 'inbox';
    this.contacts = new Contacts({ installationID: installation.id });
    this.conversationList = new ConversationList({
      blankSlate: we.i18n.get('widget.chat.inbox.blankslate'),
      onSelect: { callback: id => this.selection.choose(id) },
    });
    // The list does not select the open conversation again.
    domUtil.on(this.scroller, 'click', '.item.selected', () => this.showUnread());
    this.selection = new ConversationSelection(this, this.index, this.conversationList, conversation => {
      this.switchTo(getListOf(conversation));
      this.index.add([conversation]);
      this.renderList();
    });
    const mayCreate = we.authMgr.hasRight('CONTRIBUTE', installation.rights);
    this.header = new InboxHeader({
      page: clientView,
      list: defaultList,
      onListChange: list => this._onConversationListChange(list),
      onCreate: mayCreate ? () => this._onNewConversation() : undefined,
    });
    this.loader = new ListLoader({
      installation,
      getScrollingElement: () => (App.isMobile ? this.widget : this.conversationList.widget),
      onFirstPage: (conversations, page) => this.takeFirstPage(conversations, page),
      onNextPage: conversations => {
        this.index.add(conversations);
        this._afterLoad();
      },
      onFailure: (error, byPolling) => this.onLoadFailure(error, byPolling),
      onFirstPageFailure: keepsOlder => {
        // A desktop polls, and an empty list retries by itself.
        if (App.isMobile && this.index.ordered.length)
          retryWhileShown(this.widget, () => this._load(false, true, keepsOlder));
      },
      onNextPageFailure: retry => this.conversationList.showRetry(retry),
      onPoll: () => {
        this.conversation.catchUp();
        this.refresh(true, true);
      },
    });
  }

  get scroller() {
    return this.conversationList.widget;
  }

  get _activeConversationID() {
    return this.selection.activeID;
  }

  /** The first call builds the inbox, shows what is cached and loads the list. */
  getWidget(): HTMLElement {
    if (this.widget.childElementCount) return this.widget;
    if (App.isMobile) this.pullToRefresh = new PullToRefresh(this.widget, { callback: () => this._load() });
    else this.widget.append(this.header.renderForBrowser());
    this.widget.append(this.conversationList.getWidget());
    if (this.isInbox() && this.index.restore()) this._afterLoad();
    else this.conversationList.showLoading();
    this._load();
    return this.widget;
  }

  getConversationWidget() {
    return this.conversation.getWidget();
  }

  _renderHeader() {
    return this.header.renderForMobile();
  }

  isInbox = () => this._currentList === 'inbox';
  isArchive = () => this._currentList === 'archive';

  /** Counts conversations, not messages. */
  getUnreadCount() {
    return this.index.ordered.filter(({ unreadMessagesCount }) => unreadMessagesCount).length;
  }

  /** For polls, and when the user returns to the app. */
  refresh(skipConversation = false, byPolling = false) {
    if (!skipConversation) this.conversation.refresh(true);
    if (this.pullToRefresh) {
      this.showLoading();
      watchIndicator(this.watchRows());
    }
    this._load(byPolling, true);
  }

  /** Shows neither an indicator nor a failure, and removes no rows of later pages. */
  refreshSilently() {
    loadSilently(() => this._load(false, true, true));
  }

  showLoading() {
    if (this.pullToRefresh) this.pullToRefresh.showLoading();
    else this.conversationList.showLoading();
  }

  hideLoading() {
    if (this.pullToRefresh && this.isUnasked) watchIndicator(this.watchRows());
    this.pullToRefresh?.afterLoad();
    this.conversationList.hideLoading();
  }

  switchToInbox() {
    this.switchTo('inbox');
  }

  /** Shows the top of the inbox, and loads it. */
  showNewest() {
    if (!this.isInbox()) return this.switchToInbox();
    this.showUnread();
    this.scroller.scrollTop = this.widget.scrollTop = 0;
    this._load();
  }

  /** Without an id, shows the first conversation. */
  showConversation(id?: string) {
    if (id) this.selection.open(id);
    else this.selection.show();
  }

  forceLoadConversation(id: string): ApiCall<ConversationEntity> {
    const known = this.index.get(id);
    return known ? new Deferred<ConversationEntity, ApiError>().resolve(known) : we.api.getConversation(id);
  }

  clearActiveConversation() {
    if (App.isMobile) this.selection.activeID = undefined;
  }

  updateConversation(conversation: ConversationEntity, skipMovingInboxItem = false, jumpToInboxView = false) {
    if (this._isDisposed) return;
    const { id } = conversation;
    const temporaryID = this.index.mergeTemporary(conversation) ?? conversation.temporaryID;
    delete conversation.temporaryID;
    if (temporaryID) this.conversationList.removeListItem({ id: temporaryID });
    if (getListOf(conversation) !== this._currentList) {
      if (!jumpToInboxView || conversation.status?.archived) return this.removeConversation(id);
      this.switchToInbox();
    }
    const isUnasked = !skipMovingInboxItem && !jumpToInboxView;
    const afterMove = isUnasked ? this.watchRows() : undefined;
    if (!this.conversationList.updateListItem(conversation, skipMovingInboxItem))
      this.conversationList.prependListItem(conversation, id === this._activeConversationID);
    this.index.set(conversation);
    this.index.sort();
    if (!skipMovingInboxItem) this.conversationList.widget.scrollTop = this.widget.scrollTop = 0;
    afterMove?.();
    this.loader.resetPolling();
    this.reportUnreadCount();
    if (temporaryID && id === this.conversation.conversationID) this.selection.show(id);
  }

  /** The partner must be the first user. If there already is a direct conversation with them, it is opened instead. */
  createTemporaryConversation(users: User[]) {
    const user = we.authMgr.getUser();
    const partnerID = users[0]?.id;
    if (!user || !partnerID) return;
    let conversation = this.index.getByPartner(partnerID);
    if (!conversation) {
      this.switchToInbox();
      conversation = buildTemporaryConversation(this.options.installation.id, user, users);
      this.index.addTemporary(conversation);
      this.renderList();
    }
    this.selection.choose(conversation.id);
  }

  addConversation(conversation: ConversationEntity) {
    this.switchToInbox();
    this.index.add([conversation]);
    this.renderList();
    this.selection.choose(conversation.id);
  }

  /**
   * `isGone`: the backend no longer has it. A desktop, which then opens the next one, waits for the next poll, because the
   * list may still contain several that are gone.
   */
  removeConversation(id: string, isGone = false) {
    if (this._isDisposed || !this.index.get(id)) return;
    this.conversationList.removeListItem({ id });
    this.index.remove(id);
    this.reportUnreadCount();
    if (this.loader.hasMore) {
      this.isLinkOutdated = true;
      if (!isGone || App.isMobile) this.refreshSilently();
    }
    if (id !== this._activeConversationID) return;
    this.selection.close();
    if (!App.isMobile) this.showConversation();
  }

  startPolling() {
    this.loader.startPolling();
  }

  stopPolling() {
    this.loader.stopPolling();
  }

  resetPolling() {
    this.loader.resetPolling();
  }

  dispose() {
    this._isDisposed = true;
    this.loader.dispose();
    this.selection.dispose();
    // On a phone, the overlay is still closing; the page stack disposes of it afterwards.
    if (!App.isMobile) this.conversation.dispose();
    this.contacts.dispose();
    this.header.dispose();
    this.pullToRefresh?.dispose();
    this.widget.remove();
  }

  private _onNewConversation() {
    this.contacts.show({ parent: this.widget, inbox: this });
  }

  /** On a desktop, somebody may be reading older messages of the conversation whose unread count they press. */
  private showUnread() {
    if (!App.isMobile && this.index.get(this._activeConversationID)?.unreadMessagesCount)
      this.conversation.showNewest();
  }

  private watchRows = () => watchRows(this.scroller, this.conversationList.itemDataKey);

  private _load(byPolling = false, isUnasked = false, keepsOlder = byPolling) {
    this.isUnasked = isUnasked;
    if (this._isDisposed) return;
    // With only the first page, a scrolled list would jump to its top. After hours away, its later pages are outdated.
    const isScrolled = this.widget.scrollTop > 0 || this.scroller.scrollTop > 0;
    const reloadsRows = this.isLinkOutdated || (isUnasked && !keepsOlder && isScrolled);
    const reloadedRows = reloadsRows ? this.index.ordered.length : 0;
    this.loader.load(this._currentList, byPolling, keepsOlder && !reloadsRows, reloadedRows);
  }

  private switchTo(list: ListName) {
    if (list !== this._currentList) this.header.select(list);
  }

  private _onConversationListChange(list: ListName) {
    if (list === this._currentList) return;
    const open = this.conversation.conversation;
    if (open && getListOf(open) !== list) this.selection.close();
    this._currentList = list;
    this.index.isInbox = list === 'inbox';
    this.index.reset([]);
    this.loader.reset();
    this.conversationList.refresh(this.index.ordered);
    this.conversationList.clear();
    this.conversationList.showLoading();
    this._load();
  }

  private takeFirstPage(page: ConversationEntity[], options: { byPolling: boolean; keepsOlder: boolean }) {
    const { index } = this;
    this.isLinkOutdated = false;
    if (options.byPolling) announceNewMessages(page, index, this._activeConversationID);
    const last = page.at(-1);
    const older =
      options.keepsOlder && last ? index.ordered.filter(row => byNewestFirst(last, row) <= 0) : [];
    // Even if the open conversation is not on the first page, it is kept until its own reload has shown whether it
    // still exists.
    const active = index.get(this._activeConversationID);
    const unlisted =
      active && !active.isTemporary && !page.some(({ id }) => id === active.id) ? [active] : [];
    index.reset([...page, ...unlisted, ...older.filter(({ isTemporary }) => !isTemporary)]);
    const afterMove = this.isUnasked ? this.watchRows() : undefined;
    this.hideLoading();
    const shownID = this.conversation.conversationID;
    this._afterLoad();
    afterMove?.();
    // If another conversation has just been opened, it is already loading.
    if (shownID === this.conversation.conversationID) this.selection.refresh(unlisted.length > 0);
  }

  private _afterLoad() {
    this.renderList();
    this.reportUnreadCount();
    this.selection.restore();
  }

  private onLoadFailure(error: ApiError, byPolling: boolean) {
    this.hideLoading();
    if (byPolling) return;
    defaultOnError(error);
    if (this.index.ordered.length) return;
    const retry = () => {
      this.conversationList.clear();
      this.conversationList.showLoading();
      this._load();
    };
    this.conversationList.clear(createBlankSlate(we.i18n.get('page.error'), retry));
  }

  private renderList() {
    this.conversationList.refresh(this.index.ordered, this.loader.hasMore);
    this.selection.markRow();
  }

  private reportUnreadCount() {
    if (!App.isMobile) this.options.onUpdateUnreadCount?.(this.getUnreadCount());
  }
}

declare global {
  interface ChatComponents {
    Inbox?: typeof Inbox;
  }
}
zura.deploy('we.ui.widget.chatcomponents.Inbox', () => Inbox);
