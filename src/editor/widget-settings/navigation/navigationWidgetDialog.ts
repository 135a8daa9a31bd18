/** The navigation widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { NavigationConfigDialog, type NavigationConfigValues } from './NavigationConfigDialog';

/**
 * Pairs the dialog with the conversion of its values for storage, where `folderId` becomes
 * `rootId` and a blank one becomes undefined.
 */
export const navigationWidgetDialog: WidgetDialog<NavigationConfigValues> = {
  Dialog: NavigationConfigDialog,
  toWidgetValues: ({ folderId, highlightCurrentPage, showIcons, expandableFolders }) => ({
    rootId: folderId?.trim() || undefined,
    highlightCurrentPage,
    showIcons,
    expandableFolders,
  }),
};
