/** Undo steps are recorded only once all widgets and content blocks in the content have rendered; rendering is no step. */
import type { Editor } from 'hugerte';
import { getUndoLevelContent } from '../../util/richText';
import { getDefinedBlockNames, hasSameStoredForm, isStillRendering } from '../contentBlocks';

export function attachUndoFilter(editor: Editor) {
  editor.on('BeforeAddUndo', event => {
    const content = getUndoLevelContent(event.level);
    const isRendering = isStillRendering(content, getDefinedBlockNames(editor));
    if (isRendering || hasSameStoredForm(content, getUndoLevelContent(event.lastLevel)))
      event.preventDefault();
  });
}
