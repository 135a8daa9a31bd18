/**
 * What the app's lower layers know of the navigation manager. It loads after them, so they look up the global
 * `NavigationMgr` when they need it; the manager implements this interface.
 */

/** Travels with one navigation from `goTo` to the page it reaches. */
export interface NavigationOptions {
  /** Shows the target page as an overlay. */
  forceOverlay?: boolean;
  /** Handed by the post page to its content. */
  postOptions?: { collapseGalleries?: boolean };
  hash?: string;
  [option: string]: unknown;
}

/** A page or overlay on the stack, as far as others read it. */
export interface StackEntry {
  id?: string;
  /** The root element; an overlay's carries the class "overlay". */
  widget?: HTMLElement | null;
  getWidget?(): HTMLElement;
  dispose?(): void;
  /** Closes the page or overlay. Without `isForced` it first asks about unsaved work. */
  _onClose?(event?: Event, options?: object, isForced?: boolean): void;
  /** It holds unsaved work. */
  hasChanged?(): boolean;
  _isSearchOpen?(): boolean;
  _closeSearch?(): void;
  /** Gets the record that has changed, when the caller knows it. */
  refresh?(record?: object): unknown;
  /** The offset that a page scrolls back to. */
  initialScrollOffset?: number;
  menuItemID?: string;
  /** The plugin page's frame. */
  iframe?: HTMLIFrameElement | null;
}

export interface NavigationEvents {
  onNavigate: { page: StackEntry; targetURL?: string };
  onOverlayClosed: undefined;
  /** The page that shows the branch's home, while it is the current one. */
  onMainPageChange: StackEntry | null;
  /** The search part of the new URL. */
  queryupdate: string;
}

/** How an overlay closes: with "allExceptLast" all but the topmost vanish at once. */
export interface CloseOptions {
  skipTransition?: boolean | 'allExceptLast';
}

/** Titles by locale, as menu items and installations carry them. */
export type TitleLocalization = Record<string, { title?: string } | undefined>;
export interface PageTitles {
  title: string;
  headerTitle: string;
}

/** Whoever has settings for how the page sits on the screen, such as its installation. */
export interface PageSettings {
  config?: { wideMode?: boolean; showPageBackground?: boolean } | null;
}

/** The browser's history as the app keeps it. Whoever writes an entry does it here, so that the others hear of it. */
export interface BrowserHistory {
  readonly state: {
    /** What travelled with the navigation that made the entry. */
    data: NavigationOptions | null;
    url: string;
    /** Path and query. */
    hash: string;
  };
  push(data: NavigationOptions | null, address: string): void;
  replace(data: NavigationOptions | null, address: string): void;
  back(): void;
  /** Runs the action at once, or after the step back under way. */
  afterStep(action: () => void): void;
}

export interface NavigationManager {
  /** Takes app paths and URLs of this site. */
  goTo(path?: string, options?: NavigationOptions): void;
  /** Asked before each navigation and each link; false cancels it. */
  beforeNavigation?: (absoluteURL: string, options?: object) => boolean;
  /** Opens the current path again. */
  routeAgain(): Promise<unknown>;
  historyBack(): false;
  /** The action of a back button that is also a link. */
  goBack(link?: string, event?: Event): void;
  getCurrentURL(): string;
  /** Drops a parameter of the query without another navigation. */
  removeURLParameter(name: string): void;
  /** Changes the path of the current history entry without routing it. */
  replaceURL(path: string): void;
  confirmChangeDiscard(onOk?: unknown, onCancel?: unknown): void;

  /** The topmost page or overlay, or the open sidebar above a page on a phone. */
  getPage(): StackEntry | null;
  /** The base page now shown, never an overlay. */
  page?: StackEntry | null;
  prevPage?: StackEntry | null;
  /** The path of the page now shown, also while the next one is being prepared. Empty on phones. */
  pageURL: string;
  /** The current page when it shows the branch's home. */
  mainPage: StackEntry | null;
  /** Pages and overlays, bottom first. */
  history: StackEntry[];
  isPageShown(id?: string | string[]): StackEntry | false;
  isMainPage(page?: StackEntry | null): boolean;
  /** Set while an overlay opens or closes. */
  isTransitioning: object | null;
  refreshTopMostPage(ids?: string | string[]): void;
  refreshAllPages(): void;

  /** Shows the page as overlay or page, as its `isOverlay` says. */
  show(page: StackEntry): Promise<void>;
  showPage(page?: StackEntry | null): Promise<void>;
  showOverlay(page?: StackEntry | null): void;
  hideOverlay(page?: StackEntry | null, options?: CloseOptions): void;
  hideTopMostOverlay(): void;
  hideNotificationsOverlay(): void;
  hideAllOverlays(keep?: StackEntry | StackEntry[], options?: CloseOptions): void;
  hideAllDialogs(options?: { noAnimations?: boolean }): void;
  hideAllTabs(): void;
  getAllOverlays(): StackEntry[];
  hasSearchOverlay(): boolean;

  /** Writes the page's kind, menu item, space and so on to the document root. */
  showPageIdentifierToDocRootEl(page: StackEntry): void;
  removeUniqueIdentifier(): void;
  togglePageSpecificStates(
    holder?: PageSettings | null,
    options?: { pageEl?: HTMLElement | null },
    reset?: boolean,
  ): void;
  updatePageHeader(page?: StackEntry | null, force?: boolean): void;
  getPageTitles(
    page?: StackEntry | null,
    localization?: TitleLocalization | null,
    fallback?: string,
    asMainPage?: boolean,
  ): PageTitles;
  getTitle(page?: StackEntry | null): string;
  updateTitle(page?: StackEntry | null): void;
  /** Takes the headers of a desktop's pages. */
  pageHeaderContainer: HTMLElement;

  initMenuAndSidebar(): Promise<unknown>;
  removeSidebar(): void;
  canOpenSidebar(): boolean;
  openSidebar(event?: Event): Promise<void>;
  updateSidebarChannelLists(): void;
  openMenu(): Promise<void>;
  closeMenu(): void;

  hasQuickNav?: boolean;
  hasSidebar?: boolean;
  /** The Android menu exists. */
  hasMenu: boolean;
  /** The phone's bottom toolbar exists. */
  hasToolbar: boolean;
  isLoggedIn?: boolean;
  /** Whether each navigation becomes an entry of the browser's history. */
  readonly useHistory: boolean;
  readonly browserHistory: BrowserHistory;
  /** Marks the next history change as the app's own. */
  _inAppStateChange: false | number | 'pending';

  _ariaHideAllOverlays(): void;
  _ariaShowTopMostOverlay(): void;

  /** Returns the function that ends the subscription. */
  on<K extends keyof NavigationEvents>(event: K, handler: (data: NavigationEvents[K]) => void): () => void;
  off<K extends keyof NavigationEvents>(event: K, handler: (data: NavigationEvents[K]) => void): void;
}

declare global {
  var NavigationMgr: NavigationManager;
  interface We {
    /** Where the browser's history is kept: the routed path of its current entry. */
    currentURL?: string;
  }
  interface WeUiNav {
    /** The Android menu; its element has the class "open" while it is shown. */
    menu?: StackEntry;
  }
}
