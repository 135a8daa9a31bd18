/**
 * To insert a block into a paragraph, the editor parses and rebuilds the whole top-level element around the caret.
 * A widget does not survive that: the allow-list takes away its editable regions. So inside a region only the
 * paragraph is rebuilt, as it is in the body.
 */
import type { Editor } from 'hugerte';
import { moveCaretAfter } from '../moveCaretAfter';
import { getContentChildren, getRegion, isElement, isNestedEditable } from '../regions';

/** Stands at the caret while the editor inserts. */
const MARKER = '#mce_marker';

function narrowToRegionChild<Target>(target: Target): Target | Element {
  const element = target as Node;
  const marker = isElement(element) ? element.querySelector(MARKER) : null;
  const region = getRegion(marker);
  if (!region || !isNestedEditable(region) || !element.contains(region)) return target;
  return [...region.children].find(child => child.contains(marker)) ?? target;
}

/** After a block at the end of a region, the editor goes on in the next text that it finds outside. */
function stayInRegion(editor: Editor) {
  let region: Element | null = null;
  editor.on('BeforeExecCommand', ({ command }) => {
    if (command === 'mceInsertContent') region = getRegion(editor.selection.getNode());
  });
  editor.on('ExecCommand', ({ command }) => {
    if (command !== 'mceInsertContent' || !isNestedEditable(region) || !region?.isConnected) return;
    const last = getContentChildren(region).at(-1);
    if (last && !region.contains(editor.selection.getNode())) moveCaretAfter(editor, last);
  });
}

export function attachRegionInsertion(editor: Editor) {
  stayInRegion(editor);
  editor.on('PreInit', () => {
    const { dom } = editor;
    const { getOuterHTML, setOuterHTML } = dom;
    dom.getOuterHTML = target => getOuterHTML(narrowToRegionChild(target));
    dom.setOuterHTML = (target, html) => setOuterHTML(narrowToRegionChild(target), html);
  });
}
