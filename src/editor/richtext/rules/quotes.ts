/**
 * Changes the quote command: inside a nested quote it removes one level, and for a block inside a quote it takes the
 * block out.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { FILLER_LINE_BREAK } from '../constants';
import type { RichTextField } from '../RichTextField';
import { isElement } from '../regions';

/** The toolbar button toggles the format; scripts use the command. */
const isQuoteCommand = ({ command, value }: { command: string; value?: unknown }) =>
  command === 'mceBlockQuote' || (command === 'mceToggleFormat' && value === 'blockquote');

/** Returns an empty list if none of the nodes has content. */
function createQuote(editor: Editor, nodes: ChildNode[]): Element[] {
  const quote = editor.dom.create('blockquote');
  for (const node of nodes) {
    const isContent = isElement(node)
      ? !node.hasAttribute(editorMarkup.bogusAttribute)
      : node.nodeType === Node.TEXT_NODE;
    if (isContent) quote.append(editor.dom.isBlock(node) ? node : editor.dom.create('p', {}, node));
  }
  return quote.hasChildNodes() ? [quote] : [];
}

function splitAround(editor: Editor, quote: Element, block: Element) {
  const nodes = [...quote.childNodes];
  const index = nodes.indexOf(block);
  quote.replaceWith(
    ...createQuote(editor, nodes.slice(0, index)),
    block,
    ...createQuote(editor, nodes.slice(index + 1)),
  );
  editor.selection.select(block);
}

function unwrap(editor: Editor, quote: Element) {
  const bookmark = editor.selection.getBookmark();
  quote.replaceWith(...quote.childNodes);
  editor.selection.moveToBookmark(bookmark);
}

/** Returns the action that replaces the editor's own command, if any. */
function findReplacement(editor: Editor): (() => void) | undefined {
  const node = editor.selection.getNode();
  const quote = node.closest('blockquote');
  if (quote?.parentElement?.closest('blockquote')) return () => unwrap(editor, quote);
  const block = node.closest(`.${editorMarkup.nonEditable}`);
  const parent = block?.parentElement;
  if (block && parent?.tagName === 'BLOCKQUOTE') return () => splitAround(editor, parent, block);
  return undefined;
}

export function attachQuoteRules(editor: Editor, field: RichTextField) {
  editor.on('BeforeExecCommand', event => {
    const replacement = isQuoteCommand(event) && findReplacement(editor);
    if (!replacement) return;
    event.preventDefault();
    editor.undoManager.transact(replacement);
    field._registerChange();
  });
  editor.on('NodeChange', () => {
    const node = editor.selection.getNode();
    if (node.tagName !== 'BLOCKQUOTE' || node.hasChildNodes()) return;
    editor.undoManager.ignore(() => {
      editor.selection.setCursorLocation(editor.dom.add(node, 'p', {}, FILLER_LINE_BREAK), 0);
    });
  });
}
