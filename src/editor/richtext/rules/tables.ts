/** Inserts new tables and rules without replacing what is selected, and shows a warning for pasted tables. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { scrollToSelection } from '../../util/richText';
import { keepSelectedText } from '../moveCaretAfter';
import { reduceTableDialogs } from './tableDialogs';

function moveCaretBeforeBlock(editor: Editor) {
  const node = editor.selection.getNode();
  if (!node.classList.contains(editorMarkup.nonEditable)) return keepSelectedText(editor);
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
  reduceTableDialogs(editor);
  editor.on('BeforeExecCommand', event => {
    if (event.command !== 'mceInsertContent') return;
    // The table button passes a string, pasting passes an object.
    const value: string | { content?: string } | undefined = event.value;
    if (typeof value === 'string') {
      const isTable = value.startsWith('<table');
      if (isTable || value.startsWith('<hr')) moveCaretBeforeBlock(editor);
      if (isTable) scrollToSelection(editor, true);
    } else if (value?.content?.includes('<table')) {
      scrollToSelection(editor, true);
      // Deferred, because pasting would take the focus back from the dialog.
      setTimeout(() => editor.removed || showTableWarning());
    }
  });
}
