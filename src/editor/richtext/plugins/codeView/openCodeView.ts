/** Opens the dialog to edit the content's HTML source. */
import { html } from '@codemirror/lang-html';
import { ensureSyntaxTree, indentRange, indentUnit } from '@codemirror/language';
import { EditorState } from '@codemirror/state';
import { basicSetup, EditorView } from 'codemirror';
import { domUtil } from '~/foundation/app/domUtil';
import { confirmChangeDiscard } from '~/navigation/router/confirmChangeDiscard';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { watchUnsavedInput } from '~/ui/widgets/dialog/unsavedInput';
import './codeView.css';

/**
 * Shows the source in a code editor with automatic indentation, which is stripped again before
 * comparing or returning it. OK passes on a real change, while cancelling asks first if there is
 * one. The returned close function skips that question.
 */
const PARSE_TIMEOUT = 1000;

/**
 * Strips leading spaces from each line, so "    <p>" and "<p>" compare as equal.
 */
const withoutIndentation = (source: string) => source.replace(/^ +/gm, '');

function createState(source: string, label: string): EditorState {
  const extensions = [
    basicSetup,
    html(),
    indentUnit.of('  '),
    EditorView.lineWrapping,
    EditorView.contentAttributes.of({ 'aria-label': label, tabindex: '0' }),
  ];
  const plain = EditorState.create({ doc: source, extensions });
  // Indentation depends on the syntax tree, so parsing is pushed to the end of the document,
  // within the time limit.
  ensureSyntaxTree(plain, plain.doc.length, PARSE_TIMEOUT);
  // The empty transaction yields a state that carries the tree just parsed; the plain state still
  // holds the earlier one.
  const parsed = plain.update().state;
  // A new state, so that the automatic indentation cannot be undone.
  return EditorState.create({ doc: indentRange(parsed, 0, parsed.doc.length).apply(parsed.doc), extensions });
}

/**
 * Returns the function that closes the dialog without asking. `onChange` is called only if more than the indentation has
 * changed.
 */
export function openCodeView(source: string, onChange: (source: string) => void) {
  const headline = we.i18n.get('editor.field.rich-text.plugin.code.title');
  const content = domUtil.createEl('div', 'code-view');
  const view = new EditorView({ state: createState(source, headline), parent: content });
  const read = () => withoutIndentation(view.state.doc.toString());
  const hasChanged = () => !domUtil.isHTMLEqual(read(), withoutIndentation(source));
  const unwatch = watchUnsavedInput(hasChanged);
  const close = () => {
    unwatch();
    dialog.hide();
  };

  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      headline,
      content,
      cssClass: 'code-view-dialog',
      autoHide: false,
      onHide: () => view.destroy(),
    },
    () => {
      close();
      // The text is read after closing. This works because the view's state remains readable even
      // once the view is destroyed.
      if (hasChanged()) onChange(read());
    },
    () => (hasChanged() ? confirmChangeDiscard(close) : close()),
  );
  view.focus();
  return close;
}
