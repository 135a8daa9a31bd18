/** Handles Backspace, Delete and Enter next to non-editable blocks, in their editable regions and in empty elements. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { FILLER_LINE_BREAK } from '../constants';
import type { RichTextField } from '../RichTextField';
import { getBlock, getContentChildren, getRegion, isBlock, isElement, isNestedEditable } from '../regions';
import { swallow } from './swallow';

const isBogus = (element: Element) => element.hasAttribute(editorMarkup.bogusAttribute);

/** Whether the caret is at the start or end of the region, ignoring the placeholder of an empty line. */
function isAtEdge(editor: Editor, region: Element, atStart: boolean): boolean {
  const { collapsed, startContainer, startOffset } = editor.selection.getRng();
  if (!collapsed) return false;
  const range = editor.dom.createRng();
  range.selectNodeContents(region);
  if (atStart) range.setEnd(startContainer, startOffset);
  else range.setStart(startContainer, startOffset);
  const rest = range.cloneContents();
  for (const bogus of rest.querySelectorAll(`[${editorMarkup.bogusAttribute}="all"]`)) bogus.remove();
  const hasContent =
    rest.textContent?.replaceAll('\uFEFF', '') || rest.querySelector('* + *, img, video, hr');
  return !hasContent && !(atStart && rest.querySelector('br'));
}

/** An editable region inside a block must not be removed or merged with adjacent content. */
function wouldLeaveRegion(editor: Editor, node: Element, isBackspace: boolean): boolean {
  const region = getRegion(node);
  if (!region || !isNestedEditable(region)) return false;
  const { firstChild } = region;
  if (node === region && (!firstChild || firstChild.nodeName === 'BR')) return true;
  // At the start of a list or quote, Backspace ends the list or quote.
  const isInGroup = isBackspace && region.contains(node.closest('li, blockquote'));
  return !isInGroup && isAtEdge(editor, region, isBackspace);
}

/** Returns the selected block, or the adjacent one that the key would delete. */
function getBlockToDelete(node: Element, isBackspace: boolean): Element | null {
  const neighbour = isBackspace ? node.previousElementSibling : node.nextElementSibling;
  const candidate = node.hasAttribute('data-mce-caret') ? neighbour : node;
  return isBlock(candidate) && candidate?.tagName !== 'P' ? candidate : null;
}

function isRemovableEmptyElement(node: Element, isBackspace: boolean): boolean {
  // Deleting a single cell would break the table.
  if (node.matches('img, td, th, body') || (node.classList.contains('blocker') && getRegion(node)))
    return false;
  const isEmpty = ['&nbsp;', '\uFEFF', '<br>', ''].includes(node.innerHTML);
  return isEmpty && !!(isBackspace ? node.previousSibling : node.nextSibling);
}

function removeEmptyElement(editor: Editor, node: Element, isBackspace: boolean) {
  const neighbour = isBackspace ? node.previousSibling : node.nextSibling;
  editor.undoManager.transact(() => {
    node.remove();
    if (!neighbour) return;
    const isEnterable = isElement(neighbour) && !isBlock(neighbour);
    // The editor cannot place the caret at the end of an element that contains only white space.
    if (isEnterable && neighbour.matches('p') && !neighbour.textContent.trim())
      return editor.selection.setCursorLocation(neighbour, 0);
    editor.selection.select(neighbour, isEnterable);
    editor.selection.collapse(!isBackspace);
  });
}

function openLineAbove(editor: Editor, block: Element) {
  editor.undoManager.transact(() => {
    const paragraph = editor.dom.create('p', {}, '&nbsp;');
    block.before(paragraph);
    editor.selection.setCursorLocation(paragraph, 0);
  });
}

function enterLineBelow({ dom, selection }: Editor, block: Element) {
  const siblings = getContentChildren(block.parentElement ?? dom.getRoot());
  let line = siblings[siblings.indexOf(block) + 1];
  if (!line?.matches('p') || !dom.isEmpty(line)) {
    line = dom.create('p', {}, FILLER_LINE_BREAK);
    block.after(line);
  }
  selection.setCursorLocation(line, 0);
}

/** Returns whether there is a selected block. */
export function leaveSelectedBlock(editor: Editor): boolean {
  let block = getBlock(editor.selection.getNode());
  // Non-editable parts of a widget are blocks, too.
  for (let outer = block; outer; outer = getBlock(outer.parentElement)) block = outer;
  if (!block || !editor.dom.isBlock(block) || isBogus(block)) return false;
  enterLineBelow(editor, block);
  return true;
}

/** While a block is selected, such as a new widget, the editor ignores typed letters. They go into a line below it. */
function typeAfterBlock(editor: Editor) {
  editor.on('keydown', ({ key, ctrlKey, metaKey }) => {
    if (ctrlKey || metaKey || !/^\S$/u.test(key) || editor.mode.isReadOnly()) return;
    leaveSelectedBlock(editor);
  });
}

export function attachKeyRules(editor: Editor, field: RichTextField) {
  typeAfterBlock(editor);
  editor.on('keydown', event => {
    const isBackspace = event.key === 'Backspace';
    if (!isBackspace && event.key !== 'Delete' && event.key !== 'Enter') return;
    const node = editor.selection.getNode();

    if (event.key === 'Enter') {
      const block = getBlock(node);
      if (!block) return;
      event.preventDefault();
      // For a block inside a line, such as a mention, the new line is added above its paragraph.
      openLineAbove(editor, block.closest('p:not([contenteditable])') ?? block);
      return field._registerChange();
    }

    if (wouldLeaveRegion(editor, node, isBackspace)) return swallow(event);
    const block = getBlockToDelete(node, isBackspace);
    if (block) {
      swallow(event);
      if (!isBogus(block)) field.confirmSelectionDeleteDialog(block);
      return;
    }
    const first = node.firstChild;
    if (node.tagName === 'P' && isElement(first) && first.tagName === 'BR' && !isBogus(first))
      first.setAttribute(editorMarkup.bogusAttribute, '1');
    if (!isRemovableEmptyElement(node, isBackspace)) return;
    swallow(event);
    removeEmptyElement(editor, node, isBackspace);
    field._registerChange();
  });
}
