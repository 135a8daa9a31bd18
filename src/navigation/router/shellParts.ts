/** The parts of the shell that the router controls. They load lazily and can be missing. */
import type { Page } from '../page';

/** The client's side menu. On phones it is a drawer beneath the page. */
export interface SidebarPart extends Pick<Page, 'widget' | 'dispose'> {
  isClosed(): boolean;
  open(pageElement?: HTMLElement | null): unknown;
  close(): unknown;
  enableDrawer(): void;
  disableDrawer(): void;
  /** The element that is dragged to open the drawer. */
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

/** Global objects that hold these parts once they are loaded. */
interface ShellGlobals {
  menu?: Openable;
  sidebar?: AdminPart<[header: HTMLElement | undefined, content: HTMLElement]>;
  adminToolbar?: AdminPart<[content: HTMLElement]>;
  adminHeader?: { show(header: HTMLElement | string): unknown };
}

/** The Android menu, and the administration's sidebar, toolbar and header. */
export const getShellParts = (): ShellGlobals => (globalThis.we.ui?.nav ?? {}) as ShellGlobals;
