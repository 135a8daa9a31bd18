/** Inserts and replaces widgets and content blocks, each as one undo step. */
import type { Editor } from 'hugerte';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { getBlock } from '../../regions';
import { getStoredMarkup } from '../storedMarkup/StoredMarkupPlugin';

/** The editor drops the selection of a block when it loses the focus; the field remembers it. */
export const getSelectedBlock = (editor: Editor) => getBlock(getField(editor)._getSelection(true));

export function selectBlock(editor: Editor, block?: Element | null) {
  if (editor.removed) return;
  editor.focus();
  if (!block?.isConnected) return;
  editor.selection.select(block);
  editor.nodeChanged();
}

/** The editor's serialiser and some classes put each element on a line of its own. */
const joinLines = (html: string) => html.replace(/>\n+</g, '><');

/** The next insertion takes the place of the selected spacer. */
function placeCaretAfterWidget(editor: Editor, block: Element) {
  const tag = editor.dom.isBlock(block) ? 'div' : 'span';
  const spacer = editor.dom.create(tag, { contenteditable: 'false', style: 'display: none' }, 'i');
  block.after(spacer);
  editor.selection.select(spacer);
  return spacer;
}

/** At the caret, or after the selected block. */
export function insertBlock(editor: Editor, html: string) {
  if (editor.removed) return;
  const block = getSelectedBlock(editor);
  editor.focus();
  editContent(getField(editor), () => {
    const spacer = block?.parentNode ? placeCaretAfterWidget(editor, block) : undefined;
    editor.insertContent(joinLines(html), { merge: false });
    spacer?.remove();
  });
}

/** `markup` is the stored form of one widget, which is selected afterwards. */
export function replaceWidgetElement(editor: Editor, element: Element, markup: string) {
  editor.focus();
  editContent(getField(editor), () => {
    const box = getStoredMarkup(editor).createBoxFor(joinLines(markup));
    element.replaceWith(box);
    editor.selection.select(box);
  });
}
