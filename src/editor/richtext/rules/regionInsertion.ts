/**
 * When inserting a block into a paragraph, the editor serialises and parses the top-level element that contains the
 * caret. For a widget, the allow-list would then remove its editable regions. So inside a region only the paragraph is
 * parsed again, as in the body.
 */
import type { Editor } from 'hugerte';
import { moveCaretAfter } from '../moveCaretAfter';
import { getContentChildren, getRegion, isElement, isNestedEditable } from '../regions';

/** Marks the caret while the editor is inserting. */
const MARKER = '#mce_marker';

function narrowToRegionChild<Target>(target: Target): Target | Element {
  const element = target as Node;
  const marker = isElement(element) ? element.querySelector(MARKER) : null;
  const region = getRegion(marker);
  if (!region || !isNestedEditable(region) || !element.contains(region)) return target;
  return [...region.children].find(child => child.contains(marker)) ?? target;
}

/** After inserting a block at the end of a region, the editor would move the caret to the next text outside. */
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
