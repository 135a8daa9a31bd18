/** The interface between pages and the navigation manager. */
import type { CloseOptions, NavigationOptions, StackEntry } from '~/foundation/app/navigationGlobals';
import type { Installation, MenuItem, Post } from '~/foundation/server/records';

export type { CloseOptions } from '~/foundation/app/navigationGlobals';

/** Data passed from `goTo` through the route rules to the page. Rules and pages add their own fields. */
export interface NavigationData extends NavigationOptions {
  /** The query string of the path. */
  search?: string;
  /** Skips the question about unsaved changes, for example right after saving. */
  ignoreHasChanged?: boolean;
}

/** A page or overlay. Only `show` is required; all other members are optional. */
export interface Page extends StackEntry {
  show(data?: NavigationData): unknown;
  isOverlay?: boolean;
  /** The navigation data with which it was shown. */
  data?: object;
  /** Loads what the page needs. Throw a `StopNavigationError` to cancel the navigation. */
  beforeShow?(data?: NavigationData): unknown;
  afterShow?(): unknown;
  beforeClose?(): unknown;
  afterClose?(): unknown;
  _onClose?(event?: Event, options?: CloseOptions, isForced?: boolean): void;
  refreshHeader?(): unknown;

  title?: string;
  headerTitle?: string;
  _headerTitle?: string;
  header?: HTMLElement | null;
  /** The scroll container. */
  content?: HTMLElement | null;
  scroller?: HTMLElement | null;
  elementToFocus?: HTMLElement | null;
  scrollToComments?: boolean;

  refreshOnPull?(byUser?: boolean): unknown;
  pullToRefreshOptions?: object;
  disablePullToRefresh?: boolean;
  /** The page is shown before its content is loaded, and calls `markFirstContent` itself. */
  marksFirstContent?: boolean;
  /** The page is displayed in a native view. */
  requiresNativeView?: boolean;

  menuItemData?: Partial<MenuItem> | null;
  channelData?: Partial<Installation> | null;
  installationData?: Partial<Installation> | null;
  post?: Partial<Post> | null;

  /** Parts of the administration's layout. */
  sidebar?: { header?: HTMLElement; content?: HTMLElement } | null;
  toolbar?: { content?: HTMLElement } | null;
  hasDraftBanner?: boolean;

  /** Set by the navigation manager. */
  drawer?: { enable(): void; disable(): void } | null;
  transformOld?: string;
  pullToRefresh?: { load(): void; afterLoad(): void; dispose(): void } | null;
}

/** Passes a page to the navigation manager. Call it without a page if the rules have already handled the URL. */
export type LoadPage = (page?: Page | null, data?: NavigationData, canonicalURL?: string) => Promise<unknown>;

/** Thrown by `beforeShow` to cancel a navigation silently. */
export class StopNavigationError extends Error {}
