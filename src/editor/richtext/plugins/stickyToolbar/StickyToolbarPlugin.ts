/** Keeps the toolbar visible at the top of the editor's scroll container, with an offset of `sticky_offset` pixels. */
import type { Editor } from 'hugerte';
import { PluginName } from '../../constants';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import './stickyToolbar.css';

export class StickyToolbarPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.stickyToolbar;

  protected createPlugin() {
    return {
      init(editor: Editor) {
        editor.options.register('sticky_offset', { processor: 'number', default: 0 });
        editor.on('PostRender', () => {
          const container = editor.getContainer();
          container.classList.add('with-sticky-toolbar');
          container.style.setProperty('--sticky-offset', `${editor.options.get('sticky_offset')}px`);
        });
      },
    };
  }
}
