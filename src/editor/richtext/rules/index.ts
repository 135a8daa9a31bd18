/** Rules that protect non-editable blocks and keep the undo history clean during editing. */
import type { Editor } from 'hugerte';
import { attachUnusedParagraphs } from '../moveCaretAfter';
import type { RichTextField } from '../RichTextField';
import { watchAddedBlocks } from './justAdded';
import { attachKeyRules } from './keys';
import { attachListColors } from './listColors';
import { attachPasteRules } from './paste';
import { attachPointerRules } from './pointer';
import { attachQuoteRules } from './quotes';
import { attachRegionInsertion } from './regionInsertion';
import { attachSelectAll } from './selectAll';
import { attachSelectionRules } from './selection';
import { attachTableRules } from './tables';
import { attachUndoFilter } from './undoFilter';

export function attachEditingRules(editor: Editor, field: RichTextField) {
  attachUndoFilter(editor);
  attachUnusedParagraphs(editor);
  // First, because the next rule would clear a selection of everything.
  attachTableRules(editor);
  attachSelectAll(editor);
  attachKeyRules(editor, field);
  watchAddedBlocks(editor);
  attachPasteRules(editor, field);
  attachRegionInsertion(editor);
  attachQuoteRules(editor, field);
  attachListColors(editor);
  attachPointerRules(editor);
  attachSelectionRules(editor, field);
}
