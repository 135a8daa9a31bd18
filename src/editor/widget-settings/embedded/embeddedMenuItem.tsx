/** The entry of the add-widget menu for a new embedded block. */
import type { Editor } from 'hugerte';
import { Lines } from '~/ui/icons/InlineIcons/Drawing';
import { createBlockMenuItem } from '../common/createBlockMenuItem';

/**
 * Describes the menu entry that opens the embedded block's dialog. `createBlockMenuItem` handles
 * the click, and the settings code is only imported then.
 */
export const embeddedMenuItem = (closeMenu: () => void, editor: Editor) =>
  createBlockMenuItem({
    editor,
    label: we.i18n.get('editor.toolbar.widgets.embedded'),
    icon: (
      <Lines width={28} height={28}>
        <path d="m6 6-4 4 4 4M14 6l4 4-4 4M11.5 4l-3 12" />
      </Lines>
    ),
    containerId: 'embedded-config-modal-container',
    closeMenu,
    async loadDialog() {
      const { EmbeddedBlockConfig } = await import('./EmbeddedBlockConfig');
      // No `block` is passed, so `BlockConfig` starts without stored values and inserts a new
      // element at the caret.
      return close => <EmbeddedBlockConfig editor={editor} closeModal={close} />;
    },
  });
