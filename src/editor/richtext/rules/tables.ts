/** Inserts a new table before a selected block, and shows a warning for pasted ones. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { scrollToSelection } from '../../util/richText';

function moveCaretBeforeBlock(editor: Editor) {
  const node = editor.selection.getNode();
  if (!node.classList.contains(editorMarkup.nonEditable)) return;
  const range = editor.dom.createRng();
  range.setStartBefore(node);
  range.collapse(true);
  editor.selection.setRng(range);
}

function showTableWarning() {
  new Dialog({
    type: 'alert',
    headline: we.i18n.get('editor.field.rich-text.plugin.table.warning-title'),
    content: we.i18n.get('editor.field.rich-text.plugin.table.warning-content'),
    okButtonText: we.i18n.get('editor.field.rich-text.plugin.table.warning-ok'),
  });
}

export function attachTableRules(editor: Editor) {
  editor.on('BeforeExecCommand', event => {
    if (event.command !== 'mceInsertContent') return;
    // The table button passes a string, pasting passes an object.
    const value: string | { content?: string } | undefined = event.value;
    if (typeof value === 'string') {
      if (!value.startsWith('<table')) return;
      moveCaretBeforeBlock(editor);
      scrollToSelection(editor, true);
    } else if (value?.content?.includes('<table')) {
      scrollToSelection(editor, true);
      // Deferred, because pasting would take the focus back from the dialog.
      setTimeout(() => editor.removed || showTableWarning());
    }
  });
}
