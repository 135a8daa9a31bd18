/** Changes the editor's content through the DOM, in a single undo step that the field saves. */
import { resizeSoon } from './insertHTML';
import type { RichTextField } from './RichTextField';

export function editContent(field: RichTextField, change: () => void) {
  const editor = field._editor;
  if (!editor) return;
  editor.undoManager.transact(change);
  field._registerChange();
  editor.nodeChanged();
  resizeSoon(editor);
}
