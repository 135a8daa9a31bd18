/** Removes options from the table dialogs that the allowed markup cannot store: a cell's scope, and footer rows. */
import type { Editor } from 'hugerte';

interface DialogPart {
  name?: string;
  value?: string;
  items?: DialogPart[];
}

const isStorable = ({ name, value }: DialogPart) => name !== 'scope' && value !== 'footer';

const keepStorable = <Part extends DialogPart>(part: Part): Part =>
  part.items ? { ...part, items: part.items.filter(isStorable).map(keepStorable) } : part;

export function reduceTableDialogs(editor: Editor) {
  editor.on('PreInit', () => {
    const { windowManager } = editor;
    const { open } = windowManager;
    windowManager.open = (dialog, params) =>
      open({ ...dialog, body: keepStorable(dialog.body as DialogPart) as typeof dialog.body }, params);
  });
}
