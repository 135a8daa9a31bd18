/**
 * The page object for all routes. It represents one URL, decides whether to open as a page or an overlay, and renders
 * the matching route.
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
import { returnToPlace } from '../returnToPlace';
import type { AttributeValue, PageIdentity, RoutePage } from './RoutePageContext';
import { RoutesWithRouter } from './RoutesWithRouter';
import { loadRoute } from './routes';

/** Classes set by the router, which must be kept. */
const stateClasses = ['overlay', 'show-overlay', 'after-show-overlay'];

type EntryWithURL = StackEntry & { url?: string | string[] };

export class RoutedPage extends ComponentPage {
  title = '';
  header: HTMLElement | null = null;
  menuItemID?: string;
  channelID?: string;
  readonly refreshRef: RoutePage['refreshRef'] = createRef();
  /** Undefined after Back, which returns to the place that was left. */
  private readonly hash?: string;

  constructor(
    readonly url: string,
    readonly routingData: NavigationData = {},
  ) {
    super('page', true);
    const { menuItemID, hash } = routingData;
    if (!returnToPlace.isReturning()) this.hash = hash;
    if (typeof menuItemID === 'string') this.menuItemID = menuItemID;
  }

  /** The overlay's label for screen readers. */
  get headerTitle(): string {
    return this.title;
  }

  async beforeShow(data?: NavigationData) {
    this.checkIfPageIsAlreadyOpenedOnTop(data);
    // Signed-out visitors have no app header, so the page's header becomes the landmark.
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

  /** If the menu item cannot be loaded, the page still opens and its route shows the error. */
  async withMenuItem(callback: () => void) {
    const { menuItemID } = this;
    // Only needed on phones, where it decides between page and overlay.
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

  /** Returns the context for the route. */
  describe(pushHistoryEntry?: RoutePage['pushHistoryEntry']): RoutePage {
    const page = this;
    const { header, isOverlay, refreshRef, setTitle, setClassName, setAttribute, setPageProperty } = page;
    return {
      header,
      locationSearch: page.routingData.search,
      locationHash: page.hash,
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
