/**
 * A new widget or block is selected, but not by the user, who may go on writing or pasting. Remembers this until the
 * next click or key.
 */
import type { Editor } from 'hugerte';

const justAdded = new WeakSet<Editor>();

export const isJustAdded = (editor: Editor) => justAdded.has(editor);

export function markAsAdded(editor: Editor) {
  justAdded.add(editor);
}

export function watchAddedBlocks(editor: Editor) {
  const forget = () => void justAdded.delete(editor);
  // Pasting itself may begin with a right click or a shortcut.
  editor.on('mousedown', ({ button }) => void (button === 0 && forget()));
  editor.on('keydown', ({ key, ctrlKey, metaKey }) => {
    if (!ctrlKey && !metaKey && !/^(Control|Meta|Shift|Insert)$/.test(key)) forget();
  });
}
