/** Keeps the text of a widget's editable regions in paragraphs, as the editor does for its own body. */
import type { Editor } from 'hugerte';
import { BOOKMARK_SELECTOR, FILLER_LINE_BREAK } from '../../constants';
import { isElement } from '../../regions';
import { withoutUndoStep } from '../../rules/undoFilter';
import { withoutWidgetChange } from './storageForm';

const REGION = '[contenteditable=true]:not(body)';
const MARKERS = `#__caret, #mce_marker, ${BOOKMARK_SELECTOR}, [data-mce-caret]`;

function isInline(editor: Editor, node: Node): boolean {
  if (isElement(node)) return !node.matches(MARKERS) && !editor.dom.isBlock(node);
  return node.nodeType === Node.TEXT_NODE;
}

/** White space between blocks starts no paragraph. */
const isBlank = (node: Node) =>
  node.nodeType === Node.TEXT_NODE && /^[ \t\r\n\uFEFF]*$/.test(node.nodeValue ?? '');

function wrapInlineRuns(editor: Editor, region: Element): Element[] {
  const paragraphs: Element[] = [];
  let paragraph: Element | undefined;
  for (const node of [...region.childNodes]) {
    if (!isInline(editor, node) || node.nodeValue === '\n') paragraph = undefined;
    else if (paragraph) paragraph.append(node);
    else if (!isBlank(node)) {
      paragraph = editor.dom.create('p');
      paragraphs.push(paragraph);
      node.replaceWith(paragraph);
      paragraph.append(node);
    }
  }
  return paragraphs;
}

/** Moving a node collapses the ranges inside it. */
function wrapKeepingSelection(editor: Editor, region: Element): Element[] {
  const { startContainer, startOffset, endContainer, endOffset } = editor.selection.getRng();
  const paragraphs = wrapInlineRuns(editor, region);
  if (paragraphs.length && startContainer !== region && endContainer !== region) {
    const range = editor.dom.createRng();
    range.setStart(startContainer, startOffset);
    range.setEnd(endContainer, endOffset);
    if (region.contains(range.commonAncestorContainer)) editor.selection.setRng(range);
  }
  return paragraphs;
}

const isEmpty = ({ childNodes }: Element) =>
  !childNodes.length || (childNodes.length === 1 && childNodes[0].nodeName === 'BR');

export function attachRegionNormalizer(editor: Editor) {
  const normalize = (region: Element, { hasCaret = false, isFormat = false }) => {
    if (isEmpty(region)) {
      const paragraph = editor.dom.create('p', {}, FILLER_LINE_BREAK);
      region.replaceChildren(paragraph);
      if (hasCaret) editor.selection.setCursorLocation(paragraph, 0);
      return;
    }
    const paragraphs = wrapKeepingSelection(editor, region);
    if (isFormat && paragraphs.length === 1) editor.selection.select(paragraphs[0]);
  };
  const needsWork = (region?: Element | null): region is Element =>
    !!region &&
    (isEmpty(region) || [...region.childNodes].some(node => isInline(editor, node) && !isBlank(node)));

  editor.on('focusin', ({ target }) => {
    const region = (target as Element).closest?.(REGION);
    if (!needsWork(region)) return;
    withoutUndoStep(editor, () =>
      withoutWidgetChange(editor, region, () => normalize(region, { hasCaret: true })),
    );
  });
  editor.on('ExecCommand', ({ command }) => {
    const region = command === 'mceToggleFormat' ? editor.selection.getNode().closest(REGION) : null;
    if (needsWork(region)) withoutUndoStep(editor, () => normalize(region, { isFormat: true }));
  });
}
