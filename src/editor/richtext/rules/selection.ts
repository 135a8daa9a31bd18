/** Selections that contain non-editable blocks, which browsers neither highlight nor keep. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import type { RichTextField } from '../RichTextField';
import { getBlock, isBlock } from '../regions';

const IN_RANGE = 'data-in-range';

/** The editor deselects blocks when a dialog takes the focus. */
function keepSelectedBlock(editor: Editor, field: RichTextField) {
  editor.on('mousedown', () => {
    if (!editor.hasFocus()) field._lastSelection = null;
  });
  editor.on('focus', () => {
    const block = field._lastSelection;
    if (block?.isConnected && isBlock(block)) editor.selection.select(block);
  });
}

/** Returns the blocks in a selection, unless it is just a single selected block. */
function getBlocksInRange(editor: Editor): Element[] {
  const range = editor.selection.getRng();
  const node = editor.selection.getNode();
  if (range.collapsed || getBlock(node)) return [];
  const blocks = node.querySelectorAll(`[contenteditable="false"]:not([${editorMarkup.bogusAttribute}])`);
  return [...blocks].filter(block => range.isPointInRange(block, 0));
}

function markBlocksInRange(editor: Editor) {
  let marked: Element[] = [];
  editor.on('PreInit', () => editor.serializer.addTempAttr(IN_RANGE));
  editor.on('NodeChange SelectionChange', () => {
    for (const block of marked) block.removeAttribute(IN_RANGE);
    marked = getBlocksInRange(editor);
    for (const block of marked) block.setAttribute(IN_RANGE, '1');
  });
}

export function attachSelectionRules(editor: Editor, field: RichTextField) {
  keepSelectedBlock(editor, field);
  markBlocksInRange(editor);
}
