/** The pieces around the pages, as far as the navigation steers them. Each arrives lazily and may be missing. */
import type { Page } from '../page';

/** The client's menu column; on a phone a drawer beneath the pages. */
export interface SidebarPart extends Pick<Page, 'widget' | 'dispose'> {
  isClosed(): boolean;
  open(pageElement?: HTMLElement | null): unknown;
  close(): unknown;
  enableDrawer(): void;
  disableDrawer(): void;
  /** The element that the hand drags to open the drawer. */
  setDragElement(element: HTMLElement): unknown;
  updateAriaSettings(forceHidden?: boolean): void;
  updateChannelLists?(): void;
}

interface Openable {
  init?(): unknown;
  open?(): unknown;
  close?(): unknown;
}
interface AdminPart<Arguments extends unknown[]> {
  show(...content: Arguments): unknown;
  hide(): unknown;
}

/** The global objects behind which these parts stand once they are loaded. */
interface ShellGlobals {
  menu?: Openable;
  sidebar?: AdminPart<[header: HTMLElement | undefined, content: HTMLElement]>;
  adminToolbar?: AdminPart<[content: HTMLElement]>;
  adminHeader?: { show(header: HTMLElement | string): unknown };
}

/** The Android menu and the administration's own column, bar and header. */
export const getShellParts = (): ShellGlobals => (globalThis.we.ui?.nav ?? {}) as ShellGlobals;
