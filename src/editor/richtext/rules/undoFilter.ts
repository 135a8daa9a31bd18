/** Undo steps are recorded only once all widgets and content blocks in the content have rendered. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { getUndoLevelContent } from '../../util/richText';
import { getEditorBlocks } from '../contentBlocks';

/** A rendered widget no longer names its source this way. */
const storedWidget = /<div\s[^<>]*data-widget-src="internal:\/\//;

export function isStillRendering(html: string, blockNames: string[]): boolean {
  if (storedWidget.test(html) || editorMarkup.loadingPattern.test(html)) return true;
  const unconnected = (name: string) =>
    new RegExp(`<${name}(?=[\\s>])(?![^>]*\\sclass="[^"]*\\b${editorMarkup.connected}\\b)`);
  return blockNames.some(name => unconnected(name).test(html));
}

export function attachUndoFilter(editor: Editor) {
  const names = getEditorBlocks().map(({ name }) => name);
  editor.on('BeforeAddUndo', event => {
    // A block that the frame does not define never connects.
    const defined = names.filter(name => editor.getWin().customElements.get(name));
    if (isStillRendering(getUndoLevelContent(event.level), defined)) event.preventDefault();
  });
}
