/**
 * What the app's lower layers use of the navigation manager. It loads after them, so they look up the global
 * `NavigationMgr` when they need it; the manager implements this interface.
 */

/** Options passed to `goTo`, and from there to the page that opens. */
export interface NavigationOptions {
  /** Shows the target page as an overlay. */
  forceOverlay?: boolean;
  /** Set by the post page for its content. */
  postOptions?: { collapseGalleries?: boolean };
  hash?: string;
  [option: string]: unknown;
}

/** A page or overlay on the stack: the members that other modules use. */
export interface StackEntry {
  id?: string;
  /** The root element; an overlay's carries the class "overlay". */
  widget?: HTMLElement | null;
  getWidget?(): HTMLElement;
  dispose?(): void;
  /** Closes the page or overlay. Without `isForced` it first asks about unsaved work. */
  _onClose?(event?: Event, options?: object, isForced?: boolean): void;
  /** Whether it has unsaved changes. */
  hasChanged?(): boolean;
  /** Keeps them on the device. Returns whether a reload then loses nothing. */
  keepChanges?(): boolean;
  _isSearchOpen?(): boolean;
  _closeSearch?(): void;
  /** `record` is what has changed, if the caller knows it. */
  refresh?(record?: object): unknown;
  /** The offset that a page scrolls back to. */
  initialScrollOffset?: number;
  menuItemID?: string;
  /** The path of what it shows now, without a leading slash, if that can change after it was opened. */
  readonly openPath?: string;
  /** The plugin page's frame. */
  iframe?: HTMLIFrameElement | null;
}

export interface NavigationEvents {
  onNavigate: { page: StackEntry; targetURL?: string };
  /** The latest navigation has ended, also if it has failed, was cancelled or the user has stayed on the page. */
  onNavigationEnd: undefined;
  onOverlayClosed: undefined;
  /** The page that shows the branch's home, or null when another page is shown. */
  onMainPageChange: StackEntry | null;
  /** The query of the new URL. */
  queryupdate: string;
}

/** Options for closing overlays. "allExceptLast" skips the transition of all but the topmost one. */
export interface CloseOptions {
  skipTransition?: boolean | 'allExceptLast';
}

/** Titles by locale, as menu items and installations carry them. */
export type TitleLocalization = Record<string, { title?: string } | undefined>;
export interface PageTitles {
  title: string;
  headerTitle: string;
}

/** Page layout settings, as an installation has them. */
export interface PageSettings {
  config?: { wideMode?: boolean; showPageBackground?: boolean } | null;
}

/**
 * The app's interface to the browser's history. Write all entries through it, since the browser does not report them.
 */
export interface BrowserHistory {
  readonly state: {
    /** The options of the navigation that created the entry. */
    data: NavigationOptions | null;
    url: string;
    /** Path and query. */
    hash: string;
  };
  push(data: NavigationOptions | null, address: string): void;
  replace(data: NavigationOptions | null, address: string): void;
  back(): void;
  /** Runs the action now or, while a step back is in progress, after it. */
  afterStep(action: () => void): void;
}

export interface NavigationManager {
  /** Accepts app paths and URLs of this site. */
  goTo(path?: string, options?: NavigationOptions): void;
  /** Called before each navigation and for each link; returning false cancels it. */
  beforeNavigation?: (absoluteURL: string, options?: object) => boolean;
  /** Routes the current path again. */
  routeAgain(): Promise<unknown>;
  historyBack(): false;
  /** Whether the latest navigation was a step through the browser's history. Always false on phones. */
  readonly isStep: boolean;
  /** Click handler for back buttons that are also links. */
  goBack(link?: string, event?: Event): void;
  getCurrentURL(): string;
  /** The options of the current navigation. On a phone they contain the query and hash that it has started with. */
  readonly _currentData?: { search?: string; hash?: string };
  /** The path of the topmost page that has one, without a leading slash. */
  getOpenPath(): string | undefined;
  /** Removes a query parameter from the URL without navigating. */
  removeURLParameter(name: string): void;
  /** Changes the path of the current history entry without routing it. */
  replaceURL(path: string): void;
  confirmChangeDiscard(onOk?: unknown, onCancel?: unknown): void;

  /** The topmost page or overlay; on a phone, the sidebar if it is open above a page. */
  getPage(): StackEntry | null;
  /** The base page now shown, never an overlay. */
  page?: StackEntry | null;
  prevPage?: StackEntry | null;
  /** When the user asked for the latest page, in ms since 1970. */
  askedAt: number;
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

  /** Shows the entry as a page or as an overlay, depending on its `isOverlay`. */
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
  /** Contains the page headers on a desktop. */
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
  /** Whether the Android menu exists. */
  hasMenu: boolean;
  /** Whether the phone's bottom toolbar exists. */
  hasToolbar: boolean;
  isLoggedIn?: boolean;
  /** Whether each navigation creates an entry in the browser's history. */
  readonly useHistory: boolean;
  readonly browserHistory: BrowserHistory;
  /** Marks the next history change as the app's own. */
  _inAppStateChange: false | number | 'pending';

  _ariaHideAllOverlays(): void;
  _ariaShowTopMostOverlay(): void;

  /** Returns the function that unsubscribes. */
  on<K extends keyof NavigationEvents>(event: K, handler: (data: NavigationEvents[K]) => void): () => void;
  off<K extends keyof NavigationEvents>(event: K, handler: (data: NavigationEvents[K]) => void): void;
}

declare global {
  var NavigationMgr: NavigationManager;
  interface We {
    /** The routed path of the current history entry, if the app uses the browser's history. */
    currentURL?: string;
  }
  interface WeUiNav {
    /** The Android menu; its element has the class "open" while it is shown. */
    menu?: StackEntry;
  }
}
