/** Keeps the toolbar at the top of whatever scrolls the editor, `sticky_offset` pixels below its edge. */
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
