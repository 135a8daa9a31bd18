/** Asks before removing a non-editable block from the editor, and removes it in a single undo step. */
import type { Editor } from 'hugerte';
import { Dialog } from '~/ui/widgets/dialog/Dialog';

export function confirmBlockRemoval(editor: Editor, block: Element, onConfirm?: () => void) {
  // The editor deselects blocks when it loses the focus.
  const selectAgain = () => {
    if (editor.removed || !block.isConnected) return false;
    editor.focus();
    editor.selection.select(block);
    return true;
  };
  // The editor's own command leaves the caret where the block was.
  const remove = () => {
    editor.execCommand('Delete');
    block.remove();
  };
  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      headline: we.i18n.get('editor.field.rich-text.widget.delete.title'),
      content: we.i18n.get('editor.field.rich-text.widget.delete.warning'),
      cancelButtonText: we.i18n.get('editor.field.rich-text.widget.delete.cancel'),
      okButtonText: we.i18n.get('editor.field.rich-text.widget.delete.ok'),
      okButtonClass: 'negative',
    },
    () => {
      dialog.hide();
      if (selectAgain()) editor.undoManager.transact(onConfirm ?? remove);
    },
    () => {
      dialog.hide();
      selectAgain();
    },
  );
}
