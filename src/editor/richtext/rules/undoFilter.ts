/**
 * Undo steps are recorded only when all widgets and content blocks have rendered. Rendering itself is not an undo step.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { parseStored } from '~/ui/util/inertHtml';
import { getUndoLevelContent } from '../../util/richText';
import { getDefinedBlockNames, hasSameStoredForm, isStillRendering } from '../contentBlocks';

/** Editors whose next undo level replaces the last one. */
const amending = new WeakSet<Editor>();

/**
 * Runs a change that was not made by the user, such as rendering. It neither adds an undo step nor counts as an edit.
 */
export function withoutUndoStep(editor: Editor, change: () => void) {
  const { undoManager } = editor;
  // The user's changes so far are a separate step.
  undoManager.add();
  undoManager.ignore(change);
  amending.add(editor);
  undoManager.add();
  amending.delete(editor);
}

const FORMAT_CARET = '_mce_caret';

function removeFormatCaret(html: string): Element {
  const root = parseStored(html);
  const caret = root.querySelector(`#${FORMAT_CARET}`);
  if (caret?.textContent?.replaceAll('\uFEFF', '')) caret.replaceWith(...caret.childNodes);
  else caret?.remove();
  // The placeholder of an empty line.
  for (const filler of root.querySelectorAll(`br[${editorMarkup.bogusAttribute}]`)) filler.remove();
  root.normalize();
  return root;
}

/**
 * A format that is switched on without a selection waits for text in an element at the caret. That element is no
 * change.
 */
function differsOnlyInFormatCaret(content: string, last: string): boolean {
  if (![content, last].some(html => html.includes(FORMAT_CARET))) return false;
  return removeFormatCaret(content).isEqualNode(removeFormatCaret(last));
}

/** Pressing Ctrl+Z also counts as the start of a change, so undo would move the caret to where typing ended. */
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
    const last = getUndoLevelContent(lastLevel);
    if (isStillRendering(content, getDefinedBlockNames(editor))) event.preventDefault();
    else if (lastLevel && (amending.has(editor) || hasSameStoredForm(content, last))) {
      event.preventDefault();
      // Undo then restores the blocks with their rendered height, so that nothing jumps.
      Object.assign(lastLevel, { type: level.type, content: level.content, fragments: level.fragments });
    } else if (lastLevel && differsOnlyInFormatCaret(content, last)) event.preventDefault();
  });
}
