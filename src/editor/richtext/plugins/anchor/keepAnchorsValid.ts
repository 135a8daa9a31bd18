/** Deletes and copies an anchor together with its text, and prevents duplicate ids. */
import type { Editor } from 'hugerte';
import { getGrowl } from '~/foundation/app/growlStore';
import { parseStored } from '~/ui/util/inertHtml';
import { FILLER_LINE_BREAK } from '../../constants';
import { ANCHOR_SELECTOR, getAnchorElements, getAnchorText, MENU_CLASS, removeOverlayMenus } from './anchors';

/**
 * Keeps ids in step with the text they belong to while the user deletes, copies and pastes.
 * Deleting is handled in two steps: before the command a wholly selected anchor loses its id, and
 * after it an emptied block gets a filler. Copying a whole anchor takes its element along, and
 * pasted ids that the page already uses are dropped with a warning.
 */
export function removeAnchorFromElement(element: Element) {
  element.removeAttribute('id');
  element.querySelector(`:scope > .${MENU_CLASS}`)?.remove();
}

function removeDuplicateIds(editor: Editor, html: string): string {
  const usedIds = new Set(getAnchorElements(editor).map(({ id }) => id));
  const root = parseStored(html);
  const duplicates = [...root.querySelectorAll('[id]')].filter(({ id }) => usedIds.has(id));
  // Content without duplicates is returned as it came, not serialized again.
  if (!duplicates.length) return html;
  const ids = duplicates.map(({ id }) => id).join(', ');
  getGrowl().show(we.i18n.getMarkup('editor.field.rich-text.plugin.anchor.growl.removedId', [ids]), {
    type: 'warning',
  });
  duplicates.forEach(removeAnchorFromElement);
  return root.innerHTML;
}

export function keepAnchorsValid(editor: Editor) {
  const getSelectedAnchor = () => {
    const node = editor.selection.getNode();
    return node.matches(ANCHOR_SELECTOR) ? node : null;
  };
  const isWhollySelected = (anchor: Element) => {
    const selected = editor.dom.create('div', {}, editor.selection.getRng().cloneContents());
    // Compares texts, not range boundaries: with the anchor "Jobs", selecting "Jobs" counts as
    // whole and "Job" does not.
    return getAnchorText(selected) === getAnchorText(anchor);
  };

  editor.on('BeforeExecCommand', ({ command }) => {
    const anchor = command.toLowerCase() === 'delete' && getSelectedAnchor();
    if (anchor && isWhollySelected(anchor)) editor.undoManager.ignore(() => removeAnchorFromElement(anchor));
  });
  editor.on('ExecCommand', ({ command }) => {
    const node = editor.selection.getNode();
    // Nodes that still have content need no filler, and a rule cannot hold one.
    if (command.toLowerCase() !== 'delete' || node.hasChildNodes() || node.matches('hr')) return;
    if (editor.schema.isBlock(node.localName))
      editor.undoManager.ignore(() => editor.dom.setHTML(node, FILLER_LINE_BREAK));
  });
  editor.on('change', () => {
    const anchor = getSelectedAnchor();
    if (anchor && !getAnchorText(anchor)) editor.undoManager.ignore(() => removeAnchorFromElement(anchor));
  });
  editor.on('GetContent', event => {
    const anchor = event.contextual && event.format === 'html' && getSelectedAnchor();
    if (!anchor || !isWhollySelected(anchor)) return;
    // Works on a copy, so the menu in the editor stays in place.
    const copy = anchor.cloneNode(true) as Element;
    removeOverlayMenus(copy);
    event.content = copy.outerHTML;
  });
  editor.on('PastePreProcess', event => {
    event.content = removeDuplicateIds(editor, event.content);
  });
}
