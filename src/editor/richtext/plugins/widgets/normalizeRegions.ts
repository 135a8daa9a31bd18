/** Wraps the text in a widget's editable regions in paragraphs, as the editor does for its own body. */
import type { Editor } from 'hugerte';
import { BOOKMARK_SELECTOR, FILLER_LINE_BREAK } from '../../constants';
import { isElement } from '../../regions';
import { withoutUndoStep } from '../../rules/undoFilter';
import { withoutWidgetChange } from './storageForm';

/**
 * The body is excluded because it is editable too, but the editor wraps its text itself.
 */
const REGION = '[contenteditable=true]:not(body)';
/**
 * Helper elements that mark the caret or a selection. They count as not inline, so they are never
 * wrapped and they end a run.
 */
const MARKERS = `#__caret, #mce_marker, ${BOOKMARK_SELECTOR}, [data-mce-caret]`;

function isInline(editor: Editor, node: Node): boolean {
  if (isElement(node)) return !node.matches(MARKERS) && !editor.dom.isBlock(node);
  return node.nodeType === Node.TEXT_NODE;
}

/** White space between blocks needs no paragraph. */
const isBlank = (node: Node) =>
  node.nodeType === Node.TEXT_NODE && /^[ \t\r\n\uFEFF]*$/.test(node.nodeValue ?? '');

/** Returns whether anything was wrapped. */
function wrapInlineRuns(editor: Editor, region: Element): boolean {
  let hasWrapped = false;
  let paragraph: Element | undefined;
  // Iterates over a copy, because wrapping moves nodes out of the live child list. For example,
  // `a<b>b</b><ul></ul>c` becomes `<p>a<b>b</b></p><ul></ul><p>c</p>`.
  for (const node of [...region.childNodes]) {
    // A text node that is exactly one line break ends the run. Other white space joins a paragraph
    // already begun but does not start one.
    if (!isInline(editor, node) || node.nodeValue === '\n') paragraph = undefined;
    else if (paragraph) paragraph.append(node);
    else if (!isBlank(node)) {
      paragraph = editor.dom.create('p');
      hasWrapped = true;
      // The paragraph must take the node's place before the node moves into it; in the reverse
      // order it would be inserted into itself, which throws.
      node.replaceWith(paragraph);
      paragraph.append(node);
    }
  }
  return hasWrapped;
}

/** Converts a position to one inside a text node, which stays valid when the text is wrapped. */
function toTextPoint(node: Node, offset: number): [Node, number] {
  // In a region that holds only the text `abc`, offset 1 becomes offset 3 in that text node, and
  // offset 0 becomes its offset 0. An empty element such as a line break cannot hold the position,
  // so the parent is kept.
  const before = node.childNodes[offset - 1];
  const next = before ?? node.firstChild;
  if (!next || (isElement(next) && !next.hasChildNodes())) return [node, offset];
  return toTextPoint(next, before ? (next.nodeValue?.length ?? next.childNodes.length) : 0);
}

/** Restores the selection, because moving a node collapses the ranges inside it. */
function wrapKeepingSelection(editor: Editor, region: Element) {
  const { startContainer, startOffset, endContainer, endOffset } = editor.selection.getRng();
  const start = toTextPoint(startContainer, startOffset);
  const end = toTextPoint(endContainer, endOffset);
  // Wrapping runs first in this condition, whatever the selection. A point still on the region
  // itself counts children that have just been regrouped, so it cannot be restored.
  if (!wrapInlineRuns(editor, region) || start[0] === region || end[0] === region) return;
  const range = editor.dom.createRng();
  range.setStart(...start);
  range.setEnd(...end);
  if (region.contains(range.commonAncestorContainer)) editor.selection.setRng(range);
}

const isEmpty = ({ childNodes }: Element) =>
  !childNodes.length || (childNodes.length === 1 && childNodes[0].nodeName === 'BR');

export function attachRegionNormalizer(editor: Editor) {
  const normalize = (region: Element, hasCaret: boolean) => {
    if (isEmpty(region)) {
      const paragraph = editor.dom.create('p', {}, FILLER_LINE_BREAK);
      region.replaceChildren(paragraph);
      // Replacing the children removed whatever held the caret, so it is placed in the new
      // paragraph.
      if (hasCaret) editor.selection.setCursorLocation(paragraph, 0);
      return;
    }
    wrapKeepingSelection(editor, region);
  };
  // Mirrors the condition under which `wrapInlineRuns` starts a paragraph, so regions already in
  // order are left alone.
  const needsWork = (region?: Element | null): region is Element =>
    !!region &&
    (isEmpty(region) || [...region.childNodes].some(node => isInline(editor, node) && !isBlank(node)));

  editor.on('focusin', ({ target }) => {
    // The target can be the document, which has no `closest`.
    const region = (target as Element).closest?.(REGION);
    if (!needsWork(region)) return;
    // Merely focusing a region must neither add an undo step nor make the widget count as changed,
    // which would replace its original markup on saving.
    withoutUndoStep(editor, () => withoutWidgetChange(editor, region, () => normalize(region, true)));
  });
  editor.on('ExecCommand', ({ command }) => {
    const region = command === 'mceToggleFormat' ? editor.selection.getNode().closest(REGION) : null;
    // Runs after the format was toggled. That was the user's own edit, so the widget is not kept
    // as unchanged here.
    if (needsWork(region)) withoutUndoStep(editor, () => normalize(region, false));
  });
}
