/** Starts the embedded editor of a field. This module and its imports are loaded only when somebody writes. */
import type { Editor } from 'hugerte';
// Blocks access the editor's helpers through their global name.
import '../util';
import { attachContentBlocks } from './contentBlocks';
import { registerEditorOptions } from './editorOptions';
import { buildEditorSettings } from './editorSettings';
import { keepTexts } from './keepTexts';
import { hugerte, standardPlugins } from './library';
import { preparePlugins } from './plugins';
import type { RichTextField } from './RichTextField';
import { attachEditingRules } from './rules';
import { watchEditor } from './watchEditor';

export function createEditor(
  field: RichTextField,
  textarea: HTMLTextAreaElement,
  onSetup: (editor: Editor) => void,
) {
  void hugerte.init({
    ...buildEditorSettings(field),
    plugins: [...standardPlugins, ...preparePlugins(hugerte.PluginManager, field.options)],
    target: textarea,
    setup(editor) {
      registerEditorOptions(editor);
      attachContentBlocks(editor);
      onSetup(editor);
      watchEditor(editor, field);
      attachEditingRules(editor, field);
      keepTexts(editor);
    },
  });
}
