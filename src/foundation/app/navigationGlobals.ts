/**
 * What the app's lower floors know of the navigation manager. It loads after them, so they look up the global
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
  /** Closes the page or overlay. */
  _onClose?(event?: Event, options?: object): void;
  _isSearchOpen?(): boolean;
  _closeSearch?(): void;
  refresh?(): unknown;
  /** The offset that a page scrolls back to. */
  initialScrollOffset?: number;
  menuItemID?: string;
  /** The plugin page's frame. */
  iframe?: HTMLIFrameElement | null;
}

export type NavigationRules = (
  path: string,
  load: (page?: StackEntry) => unknown,
  data?: NavigationOptions,
) => Promise<unknown>;

export interface NavigationEvents {
  onNavigate: { page: StackEntry; targetURL: string };
  onOverlayClosed: undefined;
  onMainPageChange: undefined;
  /** The search part of the new address. */
  queryupdate: string;
}

export interface NavigationManager {
  /** Routes the current address; `initialCallback` runs once, after the first page is shown. */
  init(
    data: NavigationOptions | undefined,
    applyNavigationRules: NavigationRules,
    initialCallback?: () => unknown,
  ): Promise<unknown>;
  goTo(path: string, options?: NavigationOptions): void;
  /** Asked before each navigation and each link; false cancels it. */
  beforeNavigation?: (absoluteURL: string, options?: object) => boolean;
  historyBack(): false;
  getCurrentURL(): string;

  /** The topmost page or overlay, or the open sidebar above a page on a phone. */
  getPage(): StackEntry | null;
  /** The base page now shown, never an overlay. */
  page?: StackEntry | null;
  /** Pages and overlays, bottom first. */
  history: StackEntry[];
  isPageShown(id: string | string[]): StackEntry | false;
  /** Set while an overlay opens or closes. */
  isTransitioning: object | null;
  refreshTopMostPage(ids?: string[]): void;
  showPage(page: StackEntry): void;

  initMenuAndSidebar(): Promise<unknown>;
  removeSidebar(): void;
  canOpenSidebar(): boolean;
  openSidebar(): void;
  hideNotificationsOverlay(): void;
  hideAllOverlays(
    keep?: StackEntry | StackEntry[],
    options?: { skipTransition?: boolean | 'allExceptLast' },
  ): void;
  hideAllDialogs(options?: { noAnimations?: boolean }): void;
  hideAllTabs(): void;

  hasQuickNav?: boolean;
  hasSidebar?: boolean;
  isLoggedIn?: boolean;
  /** Whether each navigation becomes an entry of the browser's history. */
  readonly useHistory: boolean;
  /** Marks the next history change as the app's own. */
  _inAppStateChange: false | number | 'pending';

  _ariaHideAllOverlays(): void;
  _ariaShowTopMostOverlay(): void;

  on<K extends keyof NavigationEvents>(event: K, handler: (data: NavigationEvents[K]) => void): void;
  off<K extends keyof NavigationEvents>(event: K, handler: (data: NavigationEvents[K]) => void): void;
}

declare global {
  var NavigationMgr: NavigationManager;
  interface WeUiNav {
    /** The Android menu; its element has the class "open" while it is shown. */
    menu?: StackEntry;
  }
}
