/**
 * The page of one chat: on a desktop the inbox beside the open conversation, on a phone the inbox alone. The object
 * outlives its element, so the conversation that was open last is shown again on a desktop.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { type ApiError, isAborted } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import type { EntityList, Installation, MenuItem } from '~/foundation/server/records';
import type { NavigationData } from '~/navigation/page';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { titleFailedPage } from '~/navigation/pages/titleFailedPage';
import { ViewBase } from '~/navigation/pages/ViewBase';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { ChatWidget } from './ChatWidget';
import { closeOverlaysAbove } from './overlays';
import './chat.css';

/**
 * Navigation data enters through `beforeShow`, which builds the page once and, while its element
 * exists, only switches the conversation. The `ChatWidget` is created at once if the menu item is
 * known with its installation; otherwise `_load` fetches the item first and `takeMenuItem`
 * continues from there. On a phone, the conversation is opened only after `show` has finished.
 * `_onDispose` clears the chat and its records but keeps the conversation's ID for the next
 * opening.
 */
interface ChatPageData extends NavigationData {
  menuItemID?: string;
  installationID?: string;
  conversationID?: string;
}

export class ChatPage extends ViewBase {
  override id = 'chat';
  override menuItemData?: MenuItem | null;
  override installationData?: Installation | null;
  installationID?: string;
  conversationID?: string;
  chat?: ChatWidget;

  /**
   * With the menu item `m1` and the open conversation `c1` this is `content/chat/m1/c1`, and
   * without a conversation `content/chat/m1`.
   */
  override get openPath() {
    const conversationID = this.chat?.inbox._activeConversationID;
    return this.menuItemID && ['content/chat', this.menuItemID, conversationID].filter(Boolean).join('/');
  }

  beforeShow({ menuItemID, installationID, conversationID, forceOverlay }: ChatPageData = {}) {
    this._skipNavigation = !menuItemID && !installationID;
    // With neither ID there is nothing to load. The flag makes the following `show` return early,
    // and the timer then leads to the home page.
    if (this._skipNavigation) return void setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
    // Without an ID in the call, a desktop keeps the last conversation, while a phone forgets it
    // and stays at the inbox.
    this.conversationID = conversationID ?? (App.isMobile ? undefined : this.conversationID);
    if (this.widget) {
      // A phone is left out here because `show` calls `update` there later.
      if (!App.isMobile && conversationID) this.update();
      // Its entry in the menu was pressed again.
      if (!conversationID && !NavigationMgr.isStep) this.chat?.inbox.showNewest();
      return;
    }
    this.menuItemID = menuItemID;
    this.menuItemData = menuItemID ? we.authMgr.getMenuItem(menuItemID) : null;
    this.installationID = installationID ?? this.menuItemData?.installationID;
    this.installationData = this.menuItemData?.installation;
    this._prepareConfig(forceOverlay);
    this.render();
    if (this.installationData) this._renderContent();
    else this._load();
  }

  override async show() {
    // On a desktop, opening another conversation only changes the URL; showing the page again would move the focus.
    if (this._skipNavigation || (!App.isMobile && this.isShown)) return;
    // An overlay that is already in the history is not shown a second time; only what lies above
    // it is closed.
    if (this._asOverlay && this.isShown) closeOverlaysAbove(this);
    else await super.show();
    // Only now, since showing a page closes all overlays, and on a phone the conversation is one.
    if (App.isMobile) this.update();
  }

  afterShow() {
    if (this.installationData) this.applyPageStates();
  }

  render() {
    this._initUI();
    this.refreshHeader();
    this.save();
  }

  refreshHeader() {
    Object.assign(this, NavigationMgr.getPageTitles(this, this.installationData?.config?.localization));
    // On a phone the chat provides the header as soon as it exists; until then the page's own
    // header is used.
    if (App.isMobile && this.chat) this.chat.getHeader();
    else this._refreshHeader();
  }

  update() {
    if (this.conversationID) this.chat?.showConversation(this.conversationID);
  }

  refresh() {
    this.chat?.refresh();
  }

  override _onError(error?: ApiError) {
    if (isAborted(error)) return;
    // Without an error, the backend has answered that there is no such chat.
    const slate = createBlankSlate(we.i18n.get('page.error'), () => this._load(), undefined, !!error);
    this.scroller?.replaceChildren(slate);
    titleFailedPage(this, () => this._refreshHeader());
    // The base class gets an empty object if there is no error, as when the list of menu items was
    // empty.
    super._onError(error ?? ({} as ApiError));
  }

  _onDispose() {
    NavigationMgr.togglePageSpecificStates(null, { pageEl: this.widget }, true);
    // Has to be read before the chat is dropped, since the inbox knows which conversation was open
    // last.
    if (this.chat) this.conversationID = this.chat.inbox._activeConversationID;
    this.chat?.dispose();
    this.chat = this.menuItemID = this.installationID = undefined;
    this.menuItemData = this.installationData = null;
  }

  /**
   * True for any place in the history, so the page may also lie below others.
   */
  private get isShown() {
    return NavigationMgr.history.includes(this);
  }

  /**
   * Missing IDs are left out, so that no class `plugin-undefined` appears.
   */
  private get idClasses() {
    return [this.installationID, this.menuItemID].filter(Boolean).map(id => `plugin-${id}`);
  }

  private save() {
    if (this.menuItemID) we.cacheMgr.saveView('chat', this.menuItemID, this);
  }

  private applyPageStates() {
    NavigationMgr.togglePageSpecificStates(this.installationData, { pageEl: this.widget });
  }

  private _prepareConfig(forceOverlay?: boolean) {
    const isTopLevel = !!this.menuItemData && !this.menuItemData.parent;
    this._preventPageContentScrolling = true;
    // On a phone, only a known menu item without a parent gets an ordinary page. Nested items, and
    // chats opened by their installation alone, become overlays.
    this._asOverlay = this._renderAsOverlay(forceOverlay) || (App.isMobile && !isTopLevel);
    this._classes = [
      'inbox-page',
      `plugin-${this.installationData?.pluginID ?? 'generic'}`,
      ...this.idClasses,
    ];
    if (this._asOverlay) this._classes.push(getOverlayTransition());
    if (!App.isMobile) this._classes.push('fills-window');
  }

  private _load() {
    this.scroller?.replaceChildren();
    this._showLoading(this.scroller);
    // One call answers with a single menu item, the other with a list. The handler tells them
    // apart by `data` and takes the first entry; an empty list gives undefined, which
    // `takeMenuItem` treats as an error.
    const call: ApiCall<MenuItem | EntityList<MenuItem>> = this.menuItemID
      ? we.api.getMenuItem(this.menuItemID)
      : we.api.getInstallationMenuItems(this.installationID ?? '');
    this._apiCall = call;
    call
      .always(() => {
        this._apiCall = null;
        this._hideLoading();
      })
      .done(response => this.takeMenuItem('data' in response ? response.data[0] : response))
      .fail(error => this._onError(error));
  }

  private takeMenuItem(item?: MenuItem) {
    if (!item?.installation) return this._onError();
    this.menuItemID = item.id;
    this.menuItemData = item;
    this.installationID = item.installationID;
    this.installationData = item.installation;
    // On a desktop, conversation URLs contain the menu item and have to lead back to this page. On a phone, this
    // overlay must not replace the menu item's own page.
    if (!App.isMobile) this.save();
    this.applyPageStates();
    // The element was created before these IDs were known, so the classes from `_prepareConfig`
    // may lack them.
    this.widget?.classList.add(...this.idClasses);
    this.refreshHeader();
    this._renderContent();
    NavigationMgr.updateTitle(this);
  }

  private _renderContent() {
    if (!this.installationData) return this._onError();
    // On a phone, a page that is not yet in the history starts without a conversation, because
    // `show` opens it afterwards. If loading ends after the page was shown, the ID is passed here
    // instead, since that `update` found no chat.
    this.chat = new ChatWidget({
      installation: { ...this.installationData, menuItemID: this.menuItemID },
      conversationID: !App.isMobile || this.isShown ? this.conversationID : undefined,
      view: App.isMobile ? 'slim' : 'full',
      clientView: this,
      onUpdateUnreadCount: () => NavigationMgr.updateTitle(this),
    });
    if (App.isMobile) this.chat.getHeader();
    this.scroller?.append(this.chat.getWidget());
  }
}

declare global {
  // The key has to match the path in the `deploy` call below, as the compiler does not compare the
  // two.
  interface WeUi {
    chat?: typeof ChatPage;
  }
}
zura.deploy('we.ui.chat', () => ChatPage);
