/** The add-widget menu's entry for a new embedded block. */
import type { Editor } from 'hugerte';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { Lines } from '~/ui/icons/InlineIcons/Drawing';

async function openDialog(editor: Editor) {
  const [{ renderConfigModal }, { EmbeddedBlockConfig }] = await Promise.all([
    import('../common/renderConfigModal'),
    import('./EmbeddedBlockConfig'),
  ]);
  renderConfigModal('embedded-config-modal-container', close => (
    <EmbeddedBlockConfig editor={editor} closeModal={close} />
  ));
}

export function embeddedMenuItem(closeMenu: () => void, editor: Editor) {
  const label = we.i18n.get('editor.toolbar.widgets.embedded');
  return {
    label,
    ariaLabel: label,
    type: 'customIcon' as const,
    customIcon: (
      <Lines width={28} height={28}>
        <path d="m6 6-4 4 4 4M14 6l4 4-4 4M11.5 4l-3 12" />
      </Lines>
    ),
    onClick() {
      closeMenu();
      openDialog(editor).catch(reportLoadFailure);
    },
  };
}
