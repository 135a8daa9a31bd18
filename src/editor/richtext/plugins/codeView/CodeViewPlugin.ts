/** The button that shows the content's HTML source. The code editor is loaded on first use. */
import type { Editor } from 'hugerte';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { PluginName } from '../../constants';
import { getField } from '../../editorOptions';
import { EditorPluginRegistration } from '../EditorPluginRegistration';

function init(editor: Editor) {
  let isLoading = false;

  async function showSource() {
    if (isLoading) return;
    isLoading = true;
    const module = await import('./openCodeView').catch(reportLoadFailure);
    isLoading = false;
    if (editor.removed) return;
    const close = module?.openCodeView(editor.getContent(), html => {
      if (editor.removed) return;
      const caret = editor.selection.getBookmark(2, true);
      getField(editor).setValue(html, true);
      editor.selection.moveToBookmark(caret);
    });
    // Not at a navigation, because the user may decide to keep editing.
    if (close) editor.once('remove', close);
  }

  editor.ui.registry.addButton('code', {
    icon: 'sourcecode',
    tooltip: we.i18n.get('editor.field.rich-text.plugin.code.title'),
    onAction: () => void showSource(),
  });
}

export class CodeViewPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.codeView;

  protected createPlugin() {
    return { init };
  }
}
