/**
 * Creates an entry of the add-widget menu that opens the dialog of a new block. The dialog is loaded on the first
 * click.
 */
import type { ReactNode } from 'react';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { WidgetMenuItem } from '../../bar/WidgetMenuItem';

interface BlockMenuItemOptions {
  label: string;
  icon: ReactNode;
  containerId: string;
  closeMenu: () => void;
  loadDialog: () => Promise<(close: () => void) => ReactNode>;
}

export function createBlockMenuItem(options: BlockMenuItemOptions): WidgetMenuItem {
  const { label, icon, containerId, closeMenu, loadDialog } = options;
  return {
    label,
    ariaLabel: label,
    type: 'customIcon',
    customIcon: icon,
    onClick() {
      closeMenu();
      Promise.all([import('./renderConfigModal'), loadDialog()])
        .then(([{ renderConfigModal }, render]) => renderConfigModal(containerId, render))
        .catch(reportLoadFailure);
    },
  };
}
