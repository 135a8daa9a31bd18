/** Undo steps are recorded only once all widgets and content blocks in the content have rendered. */
import type { Editor } from 'hugerte';
import { getUndoLevelContent } from '../../util/richText';
import { getDefinedBlockNames, isStillRendering } from '../contentBlocks';

export function attachUndoFilter(editor: Editor) {
  editor.on('BeforeAddUndo', event => {
    if (isStillRendering(getUndoLevelContent(event.level), getDefinedBlockNames(editor)))
      event.preventDefault();
  });
}
