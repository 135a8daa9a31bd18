/**
 * The channels below news folders in the side menu. They come with the menu. If they are missing there, the cached ones
 * are shown while the list is loading.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import type { Channel, EntityList, Installation } from '~/foundation/server/records';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { renderItem } from '../../menus/renderItem';
import { SidebarSelection } from './SidebarSelection';

/** A channel from the menu or from its folder's dashboard. */
type ListedChannel = Installation & Pick<Partial<Channel>, 'articles'>;

/**
 * In ms. Lifting or moving the finger before this ends the wait, so the folder's entry then reacts
 * like any other.
 */
const LONG_PRESS = 500;
const withHiddenChannels = '.with-channels-when-selected';

/**
 * For each news folder the links come from the menu if it has the children, otherwise from the
 * cache and then from the server. Running requests are tracked in channelListCalls, so that the
 * page height is adjusted only once none is pending.
 */
export abstract class SidebarChannels extends SidebarSelection {
  /** Keyed by menu item id. */
  readonly channelListCalls = new Map<string, ApiCall<EntityList<Channel>>>();
  /** False after a long press, until the finger is lifted. */
  showChannelListTimer?: ReturnType<typeof setTimeout> | false;

  /**
   * Call it right after the folder's own entry was added to the list: _setSelection finds the
   * folder of a hidden channel list as its previous sibling. The element is attached before it is
   * filled, so that an empty one can remove itself.
   */
  _addChannelList(list: Element, menuItemID: string, visibleWhenSelected: boolean) {
    const classes = `channel-list${visibleWhenSelected ? ' visible-when-selected' : ''}`;
    const element = domUtil.createEl('div', classes, null, { 'data-menuitem-id': menuItemID }, list);
    this._updateChannelList(element, menuItemID);
  }

  /** Call it after the user's channels have changed. */
  updateChannelLists() {
    // Runs even if the menu could not be refreshed. The query result is static, so lists that
    // remove themselves during the loop do not make it skip others.
    we.authMgr.refreshMenu().always(() => {
      for (const element of this.plugins?.querySelectorAll<HTMLElement>('.channel-list') ?? [])
        this._updateChannelList(element, `${element.dataset.menuitemId}`);
    });
  }

  _updateChannelList(element: HTMLElement, menuItemID: string) {
    const children = we.authMgr.getMenuItem(menuItemID)?.children?.data;
    if (children) {
      // Children without an installation are dropped, as flatMap flattens the empty array away.
      const installations = children.flatMap(({ installation }) => installation ?? []);
      this._renderChannelList(installations, element);
      this.adjustWhenLoaded();
      return;
    }
    // Cached channels only bridge the wait, the request is sent either way. An empty cached list
    // counts as unknown and gets the loading state.
    const known = we.cacheMgr.getChannelList<Channel[]>(menuItemID);
    if (known?.length) this._renderChannelList(known, element);
    else element.classList.add('loading');
    this.loadChannelList(element, menuItemID);
  }

  _renderChannelList(channels: ListedChannel[], element: HTMLElement) {
    // Only a known total of 0 hides a channel. Installations from the menu may have no articles at
    // all, and undefined !== 0 keeps them.
    const shown = channels.filter(({ articles }) => articles?.total !== 0);
    if (!shown.length) return removeWhenEmpty(element);
    const links = shown.map(channel =>
      renderItem({ id: channel.id, nodeType: 'installation', pluginID: 'news', installation: channel }),
    );
    element.replaceChildren(...links);
    // Replacing the links can detach the selected one, so the selection is made again among the
    // new links. A list that is still being built is not connected yet; _refreshPlugins selects
    // its entry later.
    if (element.isConnected && !this.selectedEl?.isConnected)
      this._setSelection({ element, page: NavigationMgr.page });
  }

  _onTouchStartItemWithChannelsWhenSelected(item: HTMLElement) {
    // The channels of such a folder are already visible.
    if (item.matches('.selected, .channel-selected')) return;
    clearTimeout(this.showChannelListTimer || undefined);
    this.showChannelListTimer = setTimeout(() => {
      this.showChannelListTimer = false;
      this._showChannelList(item);
    }, LONG_PRESS);
  }

  /** A long press only expands the channels, without opening the folder. */
  _onTouchEndItemWithChannelsWhenSelected(item: HTMLElement, event: Event) {
    // Exactly false means that the timer has fired. A pending timer is only cancelled, and the
    // touch goes on as a normal tap or scroll.
    if (this.showChannelListTimer === false) {
      event.preventDefault();
      event.stopPropagation();
      if (App.isIOS) {
        item.style.pointerEvents = 'none';
        requestAnimationFrame(() => item.style.removeProperty('pointer-events'));
      }
    } else clearTimeout(this.showChannelListTimer);
    this.showChannelListTimer = undefined;
  }

  protected watchLongPresses(element: HTMLElement) {
    const on = (name: string, handle: (item: HTMLElement, event: Event) => void) =>
      domUtil.on(element, name, withHiddenChannels, (event, item) => handle(item as HTMLElement, event));
    on('touchstart', item => this._onTouchStartItemWithChannelsWhenSelected(item));
    for (const name of ['touchmove', 'touchend', 'touchcancel'])
      on(name, (item, event) => this._onTouchEndItemWithChannelsWhenSelected(item, event));
    // The browser's context menu would cancel the touch.
    on('contextmenu', (_item, event) => {
      // Covers both a pending timer and the false after it has fired.
      if (this.showChannelListTimer !== undefined) event.preventDefault();
    });
  }

  private loadChannelList(element: HTMLElement, menuItemID: string) {
    const call = we.api.getMenuItemNewsfeed(menuItemID, 'dashboard', { postLimit: 0 });
    this.channelListCalls.set(menuItemID, call);
    // No spinner if cached channels are already shown.
    const spinner = element.classList.contains('loading') ? new Spinner({ parent: element }) : undefined;
    const finish = () => {
      // A newer request for the same folder may have taken this place, and its entry must stay.
      if (this.channelListCalls.get(menuItemID) === call) this.channelListCalls.delete(menuItemID);
      element.classList.remove('loading');
      spinner?.wrapper.remove();
    };
    // The order matters: finish takes out the spinner and the map entry first. Otherwise
    // removeWhenEmpty would find the spinner as a child, and adjustWhenLoaded would still count
    // this call.
    call
      .always(finish)
      .done(({ data = [] }) => {
        this._renderChannelList(data, element);
        // Not those from the menu, which lack the settings that a new post needs.
        for (const channel of data) we.cacheMgr.saveChannel(channel.id, channel);
        if (data.length) we.cacheMgr.saveChannelList(menuItemID, data);
        this.adjustWhenLoaded();
      })
      .fail(error => !isAborted(error) && removeWhenEmpty(element));
  }

  /**
   * With two folders loading, the first answer leaves one call in the map and does nothing here;
   * the second one adjusts the height for both.
   */
  private adjustWhenLoaded() {
    if (!this.channelListCalls.size) this.adjustContentMinHeight();
  }
}

function removeWhenEmpty(element: HTMLElement) {
  if (!element.firstChild) element.remove();
}
