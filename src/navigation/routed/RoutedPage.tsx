/**
 * The page behind every screen of the newer generation: it stands for one URL, decides whether it opens as a
 * page or as an overlay, and renders the route that belongs to the URL.
 */
import { createRef, type ReactNode } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import { cacheMenuItem, selectorMenuItemById } from '~/foundation/state/store/menu';
import { store } from '~/foundation/state/store/store';
import { classNames } from '~/ui/util/classNames';
import { type NavigationData, StopNavigationError } from '../page';
import { ComponentPage } from '../pages/ComponentPage';
import type { AttributeValue, PageIdentity, RoutePage } from './RoutePageContext';
import { RoutesWithRouter } from './RoutesWithRouter';
import { loadRoute } from './routes';

/** The overlay's state, which belongs to the navigation. */
const stateClasses = ['overlay', 'show-overlay', 'after-show-overlay'];

type EntryWithURL = StackEntry & { url?: string | string[] };

export class RoutedPage extends ComponentPage {
  title = '';
  header: HTMLElement | null = null;
  menuItemID?: string;
  channelID?: string;
  readonly refreshRef: RoutePage['refreshRef'] = createRef();

  constructor(
    readonly url: string,
    readonly routingData: NavigationData = {},
  ) {
    super('page', true);
    const { menuItemID } = routingData;
    if (typeof menuItemID === 'string') this.menuItemID = menuItemID;
  }

  /** Names the overlay for screen readers. */
  get headerTitle(): string {
    return this.title;
  }

  async beforeShow(data?: NavigationData) {
    this.checkIfPageIsAlreadyOpenedOnTop(data);
    // Signed-out visitors see no app header, so the page's is the landmark.
    const isLandmark = !App.isMobile && !document.getElementById('header');
    const role = isLandmark ? 'banner' : null;
    this.header = domUtil.createEl('div', 'page-header-wrapper', null, { role });
    await Promise.all([loadRoute(this.url), this.withMenuItem(() => this.updateIsOverlay())]);
  }

  checkIfPageIsAlreadyOpenedOnTop(data?: NavigationData) {
    if (!App.isMobile || !data?.url) return;
    const { url } = (NavigationMgr.getPage() ?? {}) as EntryWithURL;
    if (url === data.url || (Array.isArray(url) && url.includes(data.url as string)))
      throw new StopNavigationError("Stop navigation as it's already fulfilled!");
  }

  /** Without its menu item the page opens all the same: its route says what is missing. */
  async withMenuItem(callback: () => void) {
    const { menuItemID } = this;
    // Only a phone has to wait for it, and only when its menu does not hold the item.
    if (App.isMobile && menuItemID && !this.findMenuItem()) {
      try {
        await store.dispatch(cacheMenuItem(menuItemID));
      } catch {
        return;
      }
    }
    callback();
  }

  updateIsOverlay() {
    this.isOverlay = this.getIsOverlay();
    this.setClassName([]);
  }

  getIsOverlay(): boolean {
    if (!App.isMobile) return false;
    if (this.routingData.forceOverlay === true || NavigationMgr.hasSearchOverlay()) return true;
    const parentID = this.findMenuItem()?.parentID;
    return !!parentID && parentID !== we.authMgr.getBranch(true)?.id;
  }

  private findMenuItem() {
    const { menuItemID: id = '' } = this;
    return selectorMenuItemById(store.getState(), id) ?? we.authMgr.getMenuItem(id);
  }

  readonly setClassName = (names: string[]) => {
    if (!this.widget) return;
    const { classList } = this.widget;
    const kept = stateClasses.filter(name => classList.contains(name));
    const transition = this.isOverlay ? [this.overlayOpenMode] : [];
    this.widget.className = classNames('page', ...kept, ...transition, ...names);
  };

  readonly setAttribute = (name: string, value: AttributeValue) => {
    if (value || value === 0) this.widget?.setAttribute(name, String(value));
    else this.widget?.removeAttribute(name);
  };

  readonly setPageProperty = <K extends keyof PageIdentity>(name: K, value: PageIdentity[K]) => {
    Object.assign(this, { [name]: value });
  };

  readonly setTitle = (title: string) => {
    this.title = title;
    this.widget?.setAttribute('aria-label', title);
    NavigationMgr.updateTitle(this);
  };

  refresh() {
    return this.refreshRef.current?.refresh();
  }

  render(): ReactNode {
    return <RoutesWithRouter page={this} />;
  }

  override dispose() {
    super.dispose();
    this.header?.remove();
    this.header = null;
  }

  /** What the route sees of the page. */
  describe(pushHistoryEntry?: RoutePage['pushHistoryEntry']): RoutePage {
    const page = this;
    const { header, isOverlay, refreshRef, setTitle, setClassName, setAttribute, setPageProperty } = page;
    return {
      header,
      locationSearch: page.routingData.search,
      isOverlay,
      get isMainPage() {
        return NavigationMgr.isMainPage(page);
      },
      setTitle,
      setClassName,
      setAttribute,
      setPageProperty,
      refreshRef,
      pushHistoryEntry,
    };
  }
}
