/**
 * Excludes upload placeholders from what is read from the editor, and preserves them while the editor rebuilds markup.
 * Undo steps store the text without placeholders and the caret as node indexes, so the caret position is also
 * calculated without them.
 */
import type { Editor } from 'hugerte';
import { removeAllPlaceholders } from './Placeholder';

const findPlaceholders = (editor: Editor) => [
  ...editor.getBody().querySelectorAll<HTMLElement>('.placeholder'),
];

/** Returns the caret position in the text without placeholders, or undefined if there are none. */
function readCaret(editor: Editor) {
  const { activeElement } = editor.getDoc();
  const places = findPlaceholders(editor)
    // Removing a focused cancel button would lose the focus.
    .filter(placeholder => !placeholder.contains(activeElement))
    .map(placeholder => ({ placeholder, parent: placeholder.parentNode, next: placeholder.nextSibling }));
  if (!places.length) return undefined;

  const selection = editor.getWin().getSelection();
  const { anchorNode, anchorOffset = 0, focusNode, focusOffset = 0 } = selection ?? {};
  for (const { placeholder } of places) placeholder.remove();
  const caret = editor.selection.getBookmark(2, true);
  for (const { placeholder, parent, next } of places.reverse()) parent?.insertBefore(placeholder, next);
  // The browser moves a caret that is between two nodes, but not one inside a text.
  if (anchorNode && focusNode && anchorNode.nodeType !== Node.TEXT_NODE)
    selection?.setBaseAndExtent(anchorNode, anchorOffset, focusNode, focusOffset);
  return caret;
}

function keepCaretInUndoSteps(editor: Editor) {
  const { undoManager } = editor;
  const { beforeChange } = undoManager;
  let before: ReturnType<typeof readCaret>;
  undoManager.beforeChange = () => {
    beforeChange();
    if (!undoManager.typing) before = readCaret(editor);
  };
  editor.on('AddUndo', ({ level, lastLevel }) => {
    if (before && lastLevel) lastLevel.beforeBookmark = before;
    level.bookmark = readCaret(editor) ?? level.bookmark;
  });
}

/** To insert a block, the editor serialises the paragraph and parses it again. Only its own bookmarks survive that. */
function keepWhileInserting(editor: Editor) {
  const hidden = new Map<string, Element>();
  /** The editor first sets a bookmark of its own in the same way. */
  let depth = 0;
  editor.on('BeforeSetContent', () => {
    depth += 1;
    for (const placeholder of findPlaceholders(editor)) {
      const id = placeholder.dataset.id ?? '';
      const bookmark = editor.dom.create(
        placeholder.localName,
        { id, 'data-mce-type': 'bookmark' },
        '\uFEFF',
      );
      hidden.set(id, placeholder);
      placeholder.replaceWith(bookmark);
    }
  });
  editor.on('SetContent', () => {
    depth = Math.max(0, depth - 1);
    if (depth) return;
    for (const [id, placeholder] of hidden) editor.dom.get(id)?.replaceWith(placeholder);
    hidden.clear();
  });
}

export function hidePlaceholders(editor: Editor) {
  keepWhileInserting(editor);
  editor.on('PreProcess', ({ node }) => removeAllPlaceholders(node));
  editor.on('PreInit', () => keepCaretInUndoSteps(editor));
}
