/** Puts the caret into the text after a block, so that writing can go on. A paragraph is added where there is none. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { FILLER_LINE_BREAK } from './constants';
import { getContentChildren, isBlock } from './regions';

/** In content that is about to be stored: readers would see that paragraph as a gap if nothing was written into it. */
export function removeUnusedLastParagraph(root: Element) {
  const last = root.lastElementChild;
  const isBlank = last?.matches('p') && last.innerHTML === '&nbsp;';
  const media = `.${editorMarkup.nonEditable}, p:has(> img, > a.attachment)`;
  if (isBlank && last?.previousElementSibling?.matches(media)) last.remove();
}

export function moveCaretAfter({ dom, selection }: Editor, block: Element) {
  let next = block.nextElementSibling;
  while (next?.hasAttribute(editorMarkup.bogusAttribute)) next = next.nextElementSibling;
  if (!next?.matches('p, h1, h2, h3')) {
    next = dom.create('p', {}, FILLER_LINE_BREAK);
    block.after(next);
  }
  selection.setCursorLocation(next, 0);
}

/** To the start or the end of the body or of an editable region, also where a block stands there. */
export function moveCaretToEdge({ dom, selection }: Editor, region: Element, toStart: boolean) {
  const child = getContentChildren(region).at(toStart ? 0 : -1);
  if (child && isBlock(child))
    return selection.setCursorLocation(region, dom.nodeIndex(child) + (toStart ? 0 : 1));
  selection.select(region, true);
  selection.collapse(toStart);
}
