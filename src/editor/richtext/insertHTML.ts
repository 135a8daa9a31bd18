/** Inserts markup into the editor: replacing a selected block, before it, or at the caret. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { moveCaretAfter } from './moveCaretAfter';
import { getBlock } from './regions';

const RESIZE_DELAY = 50;

function insertAtBlock(editor: Editor, content: string | Element, block: HTMLElement, keepBlock: boolean) {
  if (typeof content === 'string') {
    // Text is inserted by the editor, which applies the allow-list and replaces the selection.
    const replaced = keepBlock
      ? editor.dom.create(block.tagName, { contenteditable: 'false' }, '&nbsp;')
      : block;
    if (keepBlock) block.before(replaced);
    editor.selection.select(replaced);
    editor.insertContent(content, { merge: false });
    return;
  }
  for (const element of [content, ...content.querySelectorAll('*')])
    if (element.classList.contains(editorMarkup.nonEditable))
      element.setAttribute('contenteditable', 'false');
  block.before(content);
  if (keepBlock) return;
  block.remove();
  editor.selection.select(content);
}

/** Selects the blank content, so that the insertion replaces it and the editor removes the empty paragraph. */
function selectBlank(editor: Editor, element: Element) {
  const range = editor.dom.createRng();
  range.selectNodeContents(element);
  editor.selection.setRng(range);
}

export function insertIntoEditor(
  editor: Editor,
  content: string | Element,
  target: Element | null,
  keepBlock: boolean,
) {
  const block = getBlock(target);
  editor.undoManager.transact(() => {
    if (block?.parentNode) return insertAtBlock(editor, content, block, keepBlock);
    if (target?.isConnected && ['&nbsp;', ' '].includes(target.innerHTML)) selectBlank(editor, target);
    editor.insertContent(typeof content === 'string' ? content : content.outerHTML);
  });
  editor.nodeChanged();
  resizeSoon(editor);
}

/** Inserts a video or a gallery at the selection, and places the caret in the text after it. */
export function insertAndContinue(editor: Editor, insert: () => void) {
  insert();
  const block = getBlock(editor.selection.getNode());
  if (block && editor.dom.isBlock(block)) moveCaretAfter(editor, block);
}

/** Lets the editor adjust its height after inserted content has been laid out. */
export function resizeSoon(editor: Editor) {
  setTimeout(() => {
    if (editor.removed) return;
    editor.undoManager.ignore(() =>
      editor.execCommand('mceAutoResize', false, undefined, { skip_focus: true }),
    );
  }, RESIZE_DELAY);
}
