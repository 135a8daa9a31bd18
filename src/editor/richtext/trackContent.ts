/**
 * Returns a function that tells whether the editor still shows what it showed at the call. While a dialog is loading,
 * the user may close the editor or change the language, and the dialog must then not open.
 */
import type { Editor } from 'hugerte';
import { getField } from './editorOptions';

export function trackContent(editor: Editor): () => boolean {
  const field = getField(editor);
  const locale = field._currentLocale;
  return () => !editor.removed && field._currentLocale === locale;
}
