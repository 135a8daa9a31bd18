/** Places the caret in the text after a block. Adds a paragraph if there is none. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { FILLER_LINE_BREAK } from './constants';
import { getContentChildren, isBlock } from './regions';

/** Removes the paragraph that the editor leaves after an inserted block, which readers would see as a gap. */
export function removeBlankLastParagraph(root: Element) {
  const last = root.lastElementChild;
  const before = last?.previousElementSibling;
  if (!before || !last.matches('p') || last.innerHTML !== '&nbsp;') return;
  const media = `.${editorMarkup.nonEditable}, p:has(> img, > a.attachment)`;
  if (before.matches(media) || before.localName.includes('-')) last.remove();
}

const UNUSED = 'data-unused-paragraph';

/**
 * A paragraph that was added only for the caret is stored only if it has content. Otherwise readers would see a gap.
 */
export function attachUnusedParagraphs(editor: Editor) {
  // `node` is a copy of the content that is being read.
  editor.on('PreProcess', ({ node }) => {
    for (const paragraph of node.querySelectorAll(`[${UNUSED}]`))
      if (paragraph.textContent?.trim() || paragraph.querySelector('img')) paragraph.removeAttribute(UNUSED);
      else paragraph.remove();
  });
  // The Enter key creates an empty line intentionally.
  editor.on('NewBlock', ({ newBlock }) => {
    for (const block of [newBlock, newBlock.previousElementSibling]) block?.removeAttribute(UNUSED);
  });
}

export function addUnusedParagraph({ dom, selection }: Editor, block: Element) {
  const paragraph = dom.create('p', { [UNUSED]: 'true' }, FILLER_LINE_BREAK);
  block.after(paragraph);
  selection.setCursorLocation(paragraph, 0);
}

export function moveCaretAfter(editor: Editor, block: Element) {
  let next = block.nextElementSibling;
  while (next?.hasAttribute(editorMarkup.bogusAttribute)) next = next.nextElementSibling;
  if (next?.matches('p, h1, h2, h3')) editor.selection.setCursorLocation(next, 0);
  else addUnusedParagraph(editor, block);
}

/** Places the caret at the start or end of the body or of an editable region, even if there is a block. */
export function moveCaretToEdge({ dom, selection }: Editor, region: Element, toStart: boolean) {
  const child = getContentChildren(region).at(toStart ? 0 : -1);
  if (child && isBlock(child))
    return selection.setCursorLocation(region, dom.nodeIndex(child) + (toStart ? 0 : 1));
  selection.select(region, true);
  selection.collapse(toStart);
}

/** Moves the caret to the end of the selection, which the next insertion would otherwise replace. */
export function keepSelectedText(editor: Editor) {
  editor.selection.collapse();
  // Removes the temporary lines that were added to select everything.
  editor.nodeChanged();
}
