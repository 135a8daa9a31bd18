/**
 * Creates an entry of the add-widget menu that opens the dialog of a new block. The dialog is loaded on the first
 * click.
 */
import type { Editor } from 'hugerte';
import type { ReactNode } from 'react';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { WidgetMenuItem } from '../../bar/WidgetMenuItem';
import { trackContent } from '../../richtext/trackContent';

interface BlockMenuItemOptions {
  editor: Editor;
  label: string;
  icon: ReactNode;
  containerId: string;
  closeMenu: () => void;
  loadDialog: () => Promise<(close: () => void) => ReactNode>;
}

export function createBlockMenuItem(options: BlockMenuItemOptions): WidgetMenuItem {
  const { editor, label, icon, containerId, closeMenu, loadDialog } = options;
  return {
    label,
    ariaLabel: label,
    type: 'customIcon',
    customIcon: icon,
    onClick() {
      closeMenu();
      const canOpen = trackContent(editor);
      Promise.all([import('./renderConfigModal'), loadDialog()])
        .then(([{ renderConfigModal }, render]) => canOpen() && renderConfigModal(containerId, render))
        .catch(reportLoadFailure);
    },
  };
}
