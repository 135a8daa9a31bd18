/** Holds the place of the client's sidebar, which is still to come. */
import type { SidebarPart } from '../../router/shellParts';

const ignore = () => undefined;

export const clientSidebar: SidebarPart = {
  widget: null,
  isClosed: () => true,
  open: ignore,
  close: ignore,
  enableDrawer: ignore,
  disableDrawer: ignore,
  setDragElement: ignore,
  updateAriaSettings: ignore,
};
