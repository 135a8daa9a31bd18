/** Adds a toolbar button that is active while a block of its kind is selected. */
import type { Editor } from 'hugerte';

interface BlockButton {
  icon: string;
  tooltip: string;
  selector: string;
  onAction: () => void;
}

export function addBlockButton(editor: Editor, name: string, { selector, ...button }: BlockButton) {
  editor.ui.registry.addToggleButton(name, {
    ...button,
    onSetup(api) {
      const update = ({ element }: { element: Element }) => api.setActive(!!element.closest(selector));
      editor.on('NodeChange', update);
      return () => editor.off('NodeChange', update);
    },
  });
}
