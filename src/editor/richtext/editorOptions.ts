/** The app's own options of an editor instance, with which plugins and content blocks access the field. */
import type { Editor } from 'hugerte';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { RichTextField } from './RichTextField';

export function registerEditorOptions(editor: Editor) {
  // The "object" processor rejects class instances.
  for (const name of ['richTextField', 'mentions', 'contentBlocks'])
    editor.options.register(name, { processor: () => true });
}

export const getField = (editor: Editor) => editor.options.get('richTextField') as RichTextField;

export const getMentionsLink = (editor: Editor) =>
  (editor.options.get('mentions') as { link?: HypermediaLink | null }).link;

export const getContentBlocksState = (editor: Editor) =>
  editor.options.get('contentBlocks') as { renderingCounter: number };
