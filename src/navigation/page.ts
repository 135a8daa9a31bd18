/** What a page is to the navigation manager, and what travels with a navigation to it. */
import type { CloseOptions, NavigationOptions, StackEntry } from '~/foundation/app/navigationGlobals';
import type { Installation, MenuItem, Post } from '~/foundation/server/records';

export type { CloseOptions } from '~/foundation/app/navigationGlobals';

/**
 * The record of one navigation, from `goTo` through the route rules to the page. The rules and the pages add fields
 * of their own.
 */
export interface NavigationData extends NavigationOptions {
  /** The query of the path. */
  search?: string;
  /** Skips the question about unsaved changes, right after saving for example. */
  ignoreHasChanged?: boolean;
}

/** A page or overlay. Only `show` must be there; the manager tests for everything else. */
export interface Page extends StackEntry {
  show(data?: NavigationData): unknown;
  isOverlay?: boolean;
  /** What it was shown with, to show it again. */
  data?: object;
  /** Loads what the page needs; throws a `StopNavigationError` to give the navigation up. */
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
  /** The scrolling area. */
  content?: HTMLElement | null;
  scroller?: HTMLElement | null;
  elementToFocus?: HTMLElement | null;
  scrollToComments?: boolean;

  refreshOnPull?(byUser?: boolean): unknown;
  pullToRefreshOptions?: object;
  disablePullToRefresh?: boolean;
  /** It is on screen before its content, and calls `markFirstContent` itself. */
  marksFirstContent?: boolean;
  /** The page shows itself in a native view. */
  requiresNativeView?: boolean;

  menuItemData?: Partial<MenuItem> | null;
  channelData?: Partial<Installation> | null;
  installationData?: Partial<Installation> | null;
  post?: Partial<Post> | null;

  /** The admin panel's own parts. */
  sidebar?: { header?: HTMLElement; content?: HTMLElement } | null;
  toolbar?: { content?: HTMLElement } | null;
  hasDraftBanner?: boolean;

  /** Written by the manager. */
  drawer?: { enable(): void; disable(): void } | null;
  transformOld?: string;
  pullToRefresh?: { load(): void; afterLoad(): void; dispose(): void } | null;
}

/** Passes a page to the navigation manager, or nothing when the rules have already dealt with the URL. */
export type LoadPage = (page?: Page | null, data?: NavigationData, canonicalURL?: string) => Promise<unknown>;

/** Thrown by `beforeShow` to give a navigation up without a message. */
export class StopNavigationError extends Error {}
