/** Undo steps are recorded only once all widgets and content blocks in the content have rendered; rendering is no step. */
import type { Editor } from 'hugerte';
import { getUndoLevelContent } from '../../util/richText';
import { getDefinedBlockNames, hasSameStoredForm, isStillRendering } from '../contentBlocks';

/** Editors whose next undo level takes the place of the last one. */
const amending = new WeakSet<Editor>();

/** For changes that are not the user's, such as rendering: they neither add an undo step nor count as an edit. */
export function withoutUndoStep(editor: Editor, change: () => void) {
  const { undoManager } = editor;
  // What the user has changed until now is a step of its own.
  undoManager.add();
  undoManager.ignore(change);
  amending.add(editor);
  undoManager.add();
  amending.delete(editor);
}

/** Pressing Ctrl+Z counts as the start of a change, too. The caret would return to where the typing ended. */
function keepCaretOfTyping(editor: Editor) {
  editor.on('PreInit', () => {
    const { undoManager } = editor;
    const { beforeChange } = undoManager;
    undoManager.beforeChange = () => {
      if (!undoManager.typing) beforeChange();
    };
  });
}

export function attachUndoFilter(editor: Editor) {
  keepCaretOfTyping(editor);
  editor.on('BeforeAddUndo', event => {
    const { level, lastLevel } = event;
    const content = getUndoLevelContent(level);
    if (isStillRendering(content, getDefinedBlockNames(editor))) event.preventDefault();
    else if (
      lastLevel &&
      (amending.has(editor) || hasSameStoredForm(content, getUndoLevelContent(lastLevel)))
    ) {
      event.preventDefault();
      // Undoing then brings back the blocks at their rendered height, and nothing jumps.
      Object.assign(lastLevel, { type: level.type, content: level.content, fragments: level.fragments });
    }
  });
}
