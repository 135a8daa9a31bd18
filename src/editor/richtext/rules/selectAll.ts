/**
 * In browsers a selection can only start and end in text. If the content starts or ends with a block, "select all" adds
 * an invisible paragraph at each end while the selection exists.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { FILLER_LINE_BREAK } from '../constants';
import { moveCaretToEdge } from '../moveCaretAfter';
import { getContentChildren, isBlock } from '../regions';
import { swallow } from './swallow';

const { bogusAttribute } = editorMarkup;
const replacingCommand = /^(delete|forwarddelete|mceinsertcontent)$/i;

export function attachSelectAll(editor: Editor) {
  let edges: HTMLElement[] = [];

  const isAllSelected = () =>
    edges.length > 0 &&
    edges.every(edge => edge.isConnected && editor.selection.getRng().intersectsNode(edge));
  const removeEdges = () => {
    for (const edge of edges.splice(0)) edge.remove();
  };
  /** Text typed into these paragraphs would not be stored, so a normal paragraph replaces the selection. */
  const clear = () => {
    const host = isAllSelected() && edges[0].parentElement;
    if (!host) return;
    const paragraph = editor.dom.create('p', {}, FILLER_LINE_BREAK);
    removeEdges();
    host.replaceChildren(paragraph);
    editor.selection.setCursorLocation(paragraph, 0);
  };

  editor.on('BeforeExecCommand', event => {
    if (replacingCommand.test(event.command)) return clear();
    // A format would also apply to the invisible paragraphs.
    if (!/^mce(AutoResize|Focus)$/.test(event.command)) removeEdges();
    if (event.command.toLowerCase() !== 'selectall') return;
    const host = editor.selection.getNode().closest<HTMLElement>('[contenteditable="true"]');
    const children = host ? getContentChildren(host) : [];
    if (!host || !(isBlock(children[0]) || isBlock(children.at(-1)))) return;
    event.preventDefault();
    const createEdge = () =>
      editor.dom.create('p', { class: 'selection-edge', [bogusAttribute]: 'all' }, '\uFEFF');
    const [first, last] = [createEdge(), createEdge()];
    host.prepend(first);
    host.append(last);
    const range = editor.dom.createRng();
    range.setStart(first, 0);
    range.setEnd(last, 1);
    editor.selection.setRng(range);
    edges = [first, last];
    editor.nodeChanged();
  });
  editor.on('beforeinput compositionstart', clear);
  // Safari does not insert a typed letter if its selection is removed later than this. The undo step is already
  // recorded.
  editor.on('init', () =>
    editor.on('keydown', ({ key, ctrlKey, metaKey }) => {
      if (key.length === 1 && !ctrlKey && !metaKey) clear();
    }),
  );
  editor.on('keydown', event => {
    if (!isAllSelected()) return;
    const isBackward = ['ArrowLeft', 'ArrowUp', 'Home', 'PageUp'].includes(event.key);
    if (['Backspace', 'Delete', 'Enter'].includes(event.key)) editor.undoManager.transact(clear);
    else if (isBackward || ['ArrowRight', 'ArrowDown', 'End', 'PageDown'].includes(event.key)) {
      const host = edges[0].parentElement as HTMLElement;
      removeEdges();
      moveCaretToEdge(editor, host, isBackward);
    } else return;
    swallow(event);
    editor.nodeChanged();
  });
  editor.on('NodeChange SelectionChange', () => {
    // While pasting, the editor moves the selection to this element and restores it afterwards.
    const isPasting = !!editor.selection.getNode().closest('#mcepastebin');
    if (!isPasting && !isAllSelected()) removeEdges();
  });
}
