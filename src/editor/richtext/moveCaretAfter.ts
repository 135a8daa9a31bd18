/** Puts the caret into the text after a block, so that writing can go on. A paragraph is added where there is none. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { FILLER_LINE_BREAK } from './constants';
import { getContentChildren, isBlock } from './regions';

/** In content that is about to be stored: the editor leaves one behind an inserted block, and readers would see a gap. */
export function removeBlankLastParagraph(root: Element) {
  const last = root.lastElementChild;
  const before = last?.previousElementSibling;
  if (!before || !last.matches('p') || last.innerHTML !== '&nbsp;') return;
  const media = `.${editorMarkup.nonEditable}, p:has(> img, > a.attachment)`;
  if (before.matches(media) || before.localName.includes('-')) last.remove();
}

const UNUSED = 'data-unused-paragraph';

/** Readers would see a paragraph that was added only for the caret as a gap, so it is stored once something is in it. */
export function attachUnusedParagraphs(editor: Editor) {
  // The node is the copy of the content that is being read.
  editor.on('PreProcess', ({ node }) => {
    for (const paragraph of node.querySelectorAll(`[${UNUSED}]`))
      if (paragraph.textContent?.trim() || paragraph.querySelector('img')) paragraph.removeAttribute(UNUSED);
      else paragraph.remove();
  });
  // Enter makes a blank line on purpose.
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

/** To the start or the end of the body or of an editable region, also where a block stands there. */
export function moveCaretToEdge({ dom, selection }: Editor, region: Element, toStart: boolean) {
  const child = getContentChildren(region).at(toStart ? 0 : -1);
  if (child && isBlock(child))
    return selection.setCursorLocation(region, dom.nodeIndex(child) + (toStart ? 0 : 1));
  selection.select(region, true);
  selection.collapse(toStart);
}
