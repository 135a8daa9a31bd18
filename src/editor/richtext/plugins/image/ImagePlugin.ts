/** The image button of the toolbar. The field's `uploads` select, upload and insert the images. */
import type { Editor } from 'hugerte';
import { PluginName } from '../../constants';
import { EditorPluginRegistration } from '../EditorPluginRegistration';

function setupUi(editor: Editor) {
  editor.ui.registry.addButton(PluginName.image, {
    icon: 'image',
    tooltip: we.i18n.get('editor.field.rich-text.plugin.image.tooltip'),
    onAction: () => editor.dispatch('image-upload'),
  });
}

export class ImagePluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.image;

  protected createPlugin() {
    return { init: setupUi };
  }
}
