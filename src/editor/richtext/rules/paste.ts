/** Cleans pasted markup, and replaces a selected block with it, unless that has just been added. */
import type { Editor } from 'hugerte';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import { EditorContentType } from '../../EditorContentType';
import { cleanForeignMarkup, removeLocalImages } from '../cleanMarkup';
import type { RichTextField } from '../RichTextField';
import { getBlock } from '../regions';
import { isJustAdded } from './justAdded';
import { leaveSelectedBlock } from './keys';
import { watchOwnCopies } from './ownCopies';

/** Inserts spaces, so that paragraphs and lines are not joined when their tags are removed. */
function toText(root: Element): string {
  for (const element of root.querySelectorAll('p, div, li, td, th, h1, h2, h3, br')) element.after(' ');
  return sanitize(root.innerHTML, 'flat');
}

export function attachPasteRules(editor: Editor, field: RichTextField) {
  const isOwnCopy = watchOwnCopies(editor);
  editor.on('PastePreProcess', event => {
    const root = parseStored(event.content);
    removeLocalImages(root);
    if (!isOwnCopy()) cleanForeignMarkup(root);
    event.content = field.options.contentMode === EditorContentType.Comment ? toText(root) : root.innerHTML;

    const isNew = isJustAdded(editor) && leaveSelectedBlock(editor);
    const block = !isNew && getBlock(field._getSelection());
    if (block) {
      event.preventDefault();
      field.insertHTML(event.content, false, false, block);
    }
    field._registerChange();
  });
}
