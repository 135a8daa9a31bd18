/** Undo steps are recorded only once all widgets and content blocks in the content have rendered; rendering is no step. */
import type { Editor } from 'hugerte';
import { getUndoLevelContent } from '../../util/richText';
import { getDefinedBlockNames, hasSameStoredForm, isStillRendering } from '../contentBlocks';

export function attachUndoFilter(editor: Editor) {
  editor.on('BeforeAddUndo', event => {
    const { level, lastLevel } = event;
    const content = getUndoLevelContent(level);
    if (isStillRendering(content, getDefinedBlockNames(editor))) event.preventDefault();
    else if (lastLevel && hasSameStoredForm(content, getUndoLevelContent(lastLevel))) {
      event.preventDefault();
      // Undoing then brings back the blocks at their rendered height, and nothing jumps.
      Object.assign(lastLevel, { type: level.type, content: level.content, fragments: level.fragments });
    }
  });
}
