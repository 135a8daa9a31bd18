/** Replaces the editor's toolbar icons with the app's own. */
import type { Editor } from 'hugerte';
import { PluginName } from '../../constants';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import { toolbarOutlines } from './toolbarOutlines';

/** The library's own heading buttons show text instead of icons. */
function addHeadingButtons(editor: Editor) {
  // The level yields all names: 2 gives the button "heading2", which uses "h2" as its icon and as
  // the format to toggle.
  for (const level of [1, 2, 3]) {
    const name = `h${level}`;
    editor.ui.registry.addToggleButton(`heading${level}`, {
      icon: name,
      tooltip: `Heading ${level}`,
      onAction: () => editor.execCommand('mceToggleFormat', false, name),
      // The formatter reports when the caret enters or leaves such a heading. The returned unbind
      // is the teardown that the toolbar calls for the button.
      onSetup: button => editor.formatter.formatChanged(name, isActive => button.setActive(isActive)).unbind,
    });
  }
}

export class IconsPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.icons;

  protected createPlugin() {
    return {
      init(editor: Editor) {
        // The outlines are drawn on a grid of 256 units, which the viewBox scales to 20 pixels.
        for (const [name, outline] of Object.entries(toolbarOutlines))
          editor.ui.registry.addIcon(
            name,
            `<svg width="20" height="20" viewBox="0 0 256 256"><path d="${outline}"/></svg>`,
          );
        addHeadingButtons(editor);
      },
    };
  }
}
