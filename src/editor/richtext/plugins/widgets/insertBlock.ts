/** Inserts and replaces widgets and content blocks, each in a single undo step. */
import type { Editor } from 'hugerte';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { keepSelectedText } from '../../moveCaretAfter';
import { getBlock } from '../../regions';
import { markAsAdded } from '../../rules/justAdded';
import { getStoredMarkup } from '../storedMarkup/StoredMarkupPlugin';

/** The editor deselects blocks when it loses the focus, but the field remembers them. */
export const getSelectedBlock = (editor: Editor) => getBlock(getField(editor)._getSelection(true));

export function selectBlock(editor: Editor, block?: Element | null) {
  if (editor.removed) return;
  editor.focus();
  if (!block?.isConnected) return;
  editor.selection.select(block);
  editor.nodeChanged();
}

/** The editor's serialiser and some classes put each element on a separate line. */
const joinLines = (html: string) => html.replace(/>\n+</g, '><');

/** Selects a spacer after the block, which the next insertion replaces. */
function placeCaretAfterWidget(editor: Editor, block: Element) {
  const tag = editor.dom.isBlock(block) ? 'div' : 'span';
  const spacer = editor.dom.create(tag, { contenteditable: 'false', style: 'display: none' }, 'i');
  block.after(spacer);
  editor.selection.select(spacer);
  return spacer;
}

/** Inserts at the caret, or after the selected text or block. */
export function insertBlock(editor: Editor, html: string) {
  if (editor.removed) return;
  const block = getSelectedBlock(editor);
  editor.focus();
  editContent(getField(editor), () => {
    const spacer = block?.parentNode ? placeCaretAfterWidget(editor, block) : undefined;
    if (!spacer) keepSelectedText(editor);
    editor.insertContent(joinLines(html), { merge: false });
    spacer?.remove();
  });
  markAsAdded(editor);
}

/** `markup` is the stored form of a widget, which is then selected. */
export function replaceWidgetElement(editor: Editor, element: Element, markup: string) {
  editor.focus();
  editContent(getField(editor), () => {
    const box = getStoredMarkup(editor).createBoxFor(joinLines(markup));
    element.replaceWith(box);
    editor.selection.select(box);
  });
}
