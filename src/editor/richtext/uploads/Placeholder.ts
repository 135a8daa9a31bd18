/**
 * Marks the position in the text at which the result of a running upload will be inserted, wherever the caret moves. It
 * is inside the line, which is split only when a result arrives, so that the text stays unchanged until then.
 */
import type { Editor } from 'hugerte';
import { domUtil } from '~/foundation/app/domUtil';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { cssUrl } from '~/ui/util/inertHtml';
import { keepScrollPosition } from '../../util/richText';
import { editContent } from '../editContent';
import { resizeSoon } from '../insertHTML';
import { addUnusedParagraph } from '../moveCaretAfter';
import type { RichTextField } from '../RichTextField';
import { getBlock, isElement, isNestedEditable } from '../regions';
import { withoutUndoStep } from '../rules/undoFilter';
import { isImageFile } from './UploadBatch';

/** Elements that can be split. In a list item or table cell, the result stays inside. */
const PARAGRAPH = 'p, h1, h2, h3, h4, h5, h6, pre';
const CONTENT = 'img, video, iframe, [id], [contenteditable="false"]:not([data-mce-bogus])';

let lastId = 0;

export function removeAllPlaceholders(root: ParentNode) {
  for (const placeholder of root.querySelectorAll('.placeholder')) placeholder.remove();
}

const isBlank = (node: Node) =>
  !node.textContent?.replace(/[\s\uFEFF]/g, '') &&
  !(isElement(node) && (node.matches(CONTENT) || node.querySelector(CONTENT)));

export class Placeholder {
  element: HTMLElement;
  private previewUrl?: string | null;
  private isRemoved = false;
  private lastResult?: HTMLElement;

  constructor(
    private readonly field: RichTextField,
    private readonly editor: Editor,
  ) {
    editor.undoManager.add();
    // Undo then places the caret here, not before the last typed text.
    editor.undoManager.beforeChange();
    this.element = this.place();
    if (this.element.localName === 'span') this.moveCaretBehind();
    editor.nodeChanged();
    resizeSoon(editor);
  }

  async showPreview(file: FileHandle) {
    if (!isImageFile(file)) return;
    this.previewUrl = await file.previewUri().catch(() => null);
    if (this.isRemoved) return this.releasePreview();
    if (!this.previewUrl) return;
    this.element.style.backgroundImage = cssUrl(this.previewUrl);
    this.element.classList.add('with-image');
    resizeSoon(this.editor);
  }

  /**
   * Inserts a result before the placeholder. If the placeholder was deleted or lost through undo, it is inserted again
   * at the selection.
   */
  insert(result: HTMLElement) {
    keepScrollPosition(this.editor);
    editContent(this.field, () => {
      if (!this.element.isConnected) this.element = this.place();
      this.splitLine().before(result);
    });
    this.lastResult = result;
  }

  remove() {
    const { editor, element } = this;
    this.isRemoved = true;
    this.releasePreview();
    if (editor.removed || !element.isConnected) return;
    keepScrollPosition(editor);
    // It is selected if its cancel button was clicked.
    if (element.hasAttribute('data-mce-selected')) this.moveCaretBehind();
    element.replaceChildren();
    const rest = this.lastResult ? this.getRestOfLine() : [];
    if (rest.length && rest.every(isBlank)) withoutUndoStep(editor, () => this.removeWith(rest));
    else {
      const next = element.nextSibling;
      element.remove();
      // Remove the editor's own caret character next to a non-editable element.
      if (next?.nodeValue?.startsWith('\uFEFF')) (next as Text).deleteData(0, 1);
    }
    resizeSoon(editor);
  }

  /** Inserts the placeholder at the end of the selection, which is kept, or before a selected block. */
  private place(): HTMLElement {
    const { editor, field } = this;
    const block = getBlock(field._getSelection(true));
    const range = editor.selection.getRng().cloneRange();
    range.collapse(false);
    if (block?.parentNode) range.setStartBefore(block);
    // The editor's own caret next to a block is in a temporary paragraph.
    const caret = editor.dom.getParent(range.startContainer, '[data-mce-caret]');
    if (caret) range.setStartBefore(caret);
    range.collapse(true);

    const parent = range.startContainer;
    const isBetweenBlocks = parent === editor.getBody() || (isElement(parent) && isNestedEditable(parent));
    lastId = Math.max(Date.now(), lastId + 1);
    const id = `placeholder-${lastId}`;
    const placeholder = domUtil.createEl(
      isBetweenBlocks ? 'div' : 'span',
      `placeholder mceNonEditable ${id}`,
      null,
      // The last attribute excludes it from the editor's output and undo steps.
      { 'data-id': id, contenteditable: 'false', 'data-mce-bogus': 'all' },
    );
    range.insertNode(placeholder);
    return placeholder;
  }

  private moveCaretBehind() {
    const range = this.editor.dom.createRng();
    range.setStartAfter(this.element);
    range.collapse(true);
    this.editor.selection.setRng(range);
  }

  /**
   * Returns the paragraph around the placeholder. If that cannot be split, returns the surrounding link or format, or
   * the placeholder itself.
   */
  private getLine(): HTMLElement {
    const { dom } = this.editor;
    const block = dom.getParent<HTMLElement>(this.element.parentNode, dom.isBlock);
    if (block?.matches(PARAGRAPH) && !isNestedEditable(block)) return block;
    let line = this.element;
    while (line.parentElement && line.parentElement !== block && !dom.isBlock(line.parentElement))
      line = line.parentElement;
    return line;
  }

  /**
   * Moves the content before the placeholder into a separate line, and returns the line that starts with the
   * placeholder.
   */
  private splitLine(): HTMLElement {
    const line = this.getLine();
    if (line === this.element) return line;
    const { dom, selection } = this.editor;
    const { startContainer, startOffset, endContainer, endOffset } = selection.getRng();
    const before = dom.createRng();
    before.setStart(line, 0);
    before.setEndBefore(this.element);
    const first = line.cloneNode() as HTMLElement;
    first.append(before.extractContents());
    if (isBlank(first)) return line;
    line.before(first);
    line.removeAttribute('id');
    // Moving a node collapses the ranges inside it.
    if (first.contains(startContainer) || first.contains(endContainer)) {
      const range = dom.createRng();
      range.setStart(startContainer, startOffset);
      range.setEnd(endContainer, endOffset);
      selection.setRng(range);
    }
    return line;
  }

  /** Returns the nodes between the results and the next line or block. */
  private getRestOfLine(): Node[] {
    const { dom } = this.editor;
    const line: Node = this.getLine();
    const isParagraph = dom.isBlock(line);
    const rest: Node[] = [];
    let node = isParagraph ? line.firstChild : line;
    while (node && !dom.isBlock(node)) {
      rest.push(node);
      node = node.nodeName === 'BR' ? null : node.nextSibling;
    }
    return isParagraph && rest.at(-1) === line.lastChild ? [line] : rest;
  }

  /** If there is no content after a result, the caret is placed in a new paragraph. */
  private removeWith(rest: Node[]) {
    const { editor, lastResult } = this;
    const { startContainer, startOffset } = editor.selection.getRng();
    const caret = startContainer.childNodes[startOffset] ?? startContainer;
    const hasCaret = rest.some(node => node.contains(caret));
    for (const node of rest) node.parentNode?.removeChild(node);
    if (hasCaret && lastResult?.isConnected) addUnusedParagraph(editor, lastResult);
  }

  private releasePreview() {
    if (this.previewUrl?.startsWith('blob:')) URL.revokeObjectURL(this.previewUrl);
  }
}
