/** The list of the side menu, with the entry of the current page selected. */
import { App } from '~/foundation/app/App';
import uiUtil from '~/ui/util/ui';
import { isSelectable, type ShownPage } from '../../menus/ShownPage';
import { unreadManager } from '../../menus/unreadManager';

type Entry = HTMLElement | null;

export interface Selection {
  /** The element in which to search for the entry. */
  element: ParentNode;
  page?: ShownPage | null;
  targetURL?: string;
  /** Whether the page has just been opened, not the menu rendered again. */
  hasNavigated?: boolean;
}

const SCROLL_MARGIN = 75;
/**
 * In px. Less than the bars above the content take: a page that always has a scroll bar does not shift when its content
 * grows.
 */
const FREE_HEIGHT = 80;

function findEntry(element: ParentNode, attribute: string, value?: string): Entry {
  if (!value) return null;
  const entries = element.querySelectorAll<HTMLElement>(`[${attribute}]`);
  return [...entries].find(entry => entry.getAttribute(attribute) === value) ?? null;
}

function findEntryOfPage(element: ParentNode, page: ShownPage): Entry {
  const { id, menuItemID, installationID, channelID } = page;
  const byPage = (name?: string) => findEntry(element, 'data-page-id', name);
  switch (id) {
    case 'menuPage':
      return byPage(`menu-${menuItemID}`);
    case 'feed':
      return byPage(`news-${menuItemID}`);
    case 'archive':
      return byPage(`item-${channelID}`);
    case 'network':
    case 'plugin':
    case 'staticPage':
    case 'chat':
      if (menuItemID) return byPage(`item-${menuItemID}`);
      return findEntry(element, 'data-installation-id', installationID || channelID);
    default:
      return byPage(id);
  }
}

export abstract class SidebarSelection {
  readonly MARK_AS_READ_DELAY_MS = 3000;
  widget: HTMLElement | null = null;
  plugins: HTMLElement | null = null;
  /** Scroll container of the list on small iPhones. */
  pluginListContainer?: HTMLElement;
  selectedEl: Entry = null;
  /** The news folder that contains the selected channel. */
  selectedElParentNewsPage: Entry = null;
  /** The news folder whose channels were expanded by a long press. */
  newsPageWithChannelsShown: Entry = null;
  /** The page whose entry was last selected. */
  private selectedPage?: ShownPage;
  private readonly waitingRefs = new Set<string>();

  getMenuItem(id: string, root: ParentNode | null = this.widget): Entry {
    return root && findEntry(root, 'data-menu-item-id', id);
  }

  _setSelection({ element, page, targetURL, hasNavigated = false }: Selection) {
    if (!isSelectable(page)) return;
    const entry = findEntryOfPage(element, page) ?? findEntry(element, 'href', targetURL);
    const list = entry?.closest('.channel-list.visible-when-selected');
    const folder = (list?.previousElementSibling ?? null) as Entry;
    this.select(entry, folder);
    if (App.isMobile) {
      const place = entry?.parentElement === this.plugins ? entry : folder;
      if (place) this.scrollIntoView(this.pluginListContainer ?? this.widget, place);
    } else this.adjustContentMinHeight();
    this.refreshAboutItem();
    if (!entry) return;
    // An open page does not show what has been published since, so that stays unread.
    if (hasNavigated || this.selectedPage !== page) this.markReadSoon(entry);
    this.selectedPage = page;
  }

  /** Expands a news folder whose channels are otherwise visible only while it is selected. */
  _showChannelList(folder: HTMLElement) {
    this.newsPageWithChannelsShown?.classList.remove('channel-selected');
    this.newsPageWithChannelsShown = folder;
    folder.classList.add('channel-selected');
  }

  scrollIntoView(container: HTMLElement | null, element: HTMLElement) {
    if (!container) return;
    const { scrollTop, clientHeight } = container;
    const top = scrollTop + element.getBoundingClientRect().top - container.getBoundingClientRect().top;
    const isVisible = top >= scrollTop && top <= scrollTop + clientHeight;
    if (!isVisible) container.scrollTop = Math.max(0, top - SCROLL_MARGIN);
  }

  /** On desktops, makes the page at least as tall as the menu next to it. */
  adjustContentMinHeight() {
    if (App.isMobile || !this.plugins) return;
    const besideMenu = this.plugins.offsetHeight + 0.7 * 0.04 * uiUtil.wrapperEl.clientWidth + 30;
    const height = Math.max(window.innerHeight - FREE_HEIGHT, besideMenu);
    uiUtil.applyInlineStyles({ '.desktop .page-content': { 'min-height': `${height}px` } });
  }

  abstract refreshAboutItem(): void;

  private select(entry: Entry, folder: Entry) {
    if (this.selectedEl !== entry) {
      this.selectedEl?.classList.remove('selected');
      this.selectedEl?.removeAttribute('aria-current');
    }
    for (const former of [this.selectedElParentNewsPage, this.newsPageWithChannelsShown])
      if (former !== folder) former?.classList.remove('channel-selected');
    entry?.classList.add('selected');
    entry?.setAttribute('aria-current', 'page');
    folder?.classList.add('channel-selected');
    this.selectedEl = entry;
    this.selectedElParentNewsPage = folder;
    this.newsPageWithChannelsShown = null;
  }

  /** Marks the entry as read if the user stays for a while. */
  private markReadSoon({ dataset }: HTMLElement) {
    const { authMgr } = we;
    const holder =
      authMgr.getInstallation(`${dataset.installationId}`) ?? authMgr.getMenuItem(`${dataset.menuItemId}`);
    const ref = holder?.unreadMarker?.ref;
    if (!ref || this.waitingRefs.has(ref)) return;
    this.waitingRefs.add(ref);
    setTimeout(() => {
      this.waitingRefs.delete(ref);
      unreadManager.markRead(ref);
    }, this.MARK_AS_READ_DELAY_MS);
  }
}
