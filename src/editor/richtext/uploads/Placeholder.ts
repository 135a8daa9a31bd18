/** Marks the place in the text where a running upload will land, however far the caret moves meanwhile. */
import type { Editor } from 'hugerte';
import { domUtil } from '~/foundation/app/domUtil';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { cssUrl } from '~/ui/util/inertHtml';
import { editContent } from '../editContent';
import { resizeSoon } from '../insertHTML';
import { moveCaretAfter } from '../moveCaretAfter';
import type { RichTextField } from '../RichTextField';
import { isImageFile } from './UploadBatch';

let lastId = 0;

export function removeAllPlaceholders(root: ParentNode) {
  for (const placeholder of root.querySelectorAll('.placeholder')) placeholder.remove();
}

/** Whether the caret has text of its paragraph on both sides. */
function isInsideText({ dom, selection }: Editor): boolean {
  const caret = selection.getRng();
  const block = dom.getParent(caret.endContainer, dom.isBlock);
  if (!block) return false;
  const before = dom.createRng();
  before.setStart(block, 0);
  before.setEnd(caret.endContainer, caret.endOffset);
  const { length } = before.toString().trim();
  return length > 0 && length < block.textContent.trim().length;
}

/** The editor turns a space at the edge of a paragraph into a non-breaking one. */
function join(editor: Editor, first: Element, second: Element) {
  const { lastChild } = first;
  const { firstChild } = second;
  if (lastChild?.nodeValue) lastChild.nodeValue = lastChild.nodeValue.replace(/\u00A0$/, ' ');
  if (firstChild?.nodeValue?.startsWith('\u00A0')) (firstChild as Text).replaceData(0, 1, ' ');
  const bookmark = editor.selection.getBookmark();
  first.append(...second.childNodes);
  second.remove();
  editor.selection.moveToBookmark(bookmark);
}

export class Placeholder {
  readonly element: HTMLElement | null;
  private previewUrl?: string | null;
  private isRemoved = false;
  /** It has split a paragraph, and no result stands between the halves yet. */
  private hasSplitText: boolean;

  constructor(
    private readonly field: RichTextField,
    private readonly editor: Editor,
  ) {
    lastId = Math.max(Date.now(), lastId + 1);
    const id = `placeholder-${lastId}`;
    const attributes = { 'data-id': id, contenteditable: 'false' };
    this.hasSplitText = isInsideText(editor);
    editor.undoManager.add();
    editor.undoManager.ignore(() => {
      // Selected text stays: the upload may fail.
      if (editor.selection.getNode().isContentEditable) editor.selection.collapse(false);
      field.insertHTML(domUtil.createEl('div', `placeholder mceNonEditable ${id}`, null, attributes), true);
    });
    this.element = editor.getBody().querySelector<HTMLElement>(`.${id}`);
    if (!this.element) return;
    // Keeps it out of undo steps, which would otherwise bring back a placeholder that nothing replaces.
    this.element.setAttribute('data-mce-bogus', 'all');
    moveCaretAfter(editor, this.element);
  }

  async showPreview(file: FileHandle) {
    if (!isImageFile(file)) return;
    this.previewUrl = await file.previewUri().catch(() => null);
    if (this.isRemoved) return this.releasePreview();
    if (!this.previewUrl || !this.element) return;
    this.element.style.backgroundImage = cssUrl(this.previewUrl);
    this.element.classList.add('with-image');
    resizeSoon(this.editor);
  }

  /** Puts a result in front of the placeholder, or at the selection when the placeholder was deleted. */
  insert(result: HTMLElement) {
    const { element, field } = this;
    this.hasSplitText = false;
    editContent(field, () =>
      element?.isConnected ? element.before(result) : field.insertHTML(result, true),
    );
  }

  remove() {
    const { editor, element } = this;
    this.isRemoved = true;
    this.releasePreview();
    if (editor.removed || !element) return;
    // A click on its cancel button has selected it.
    if (element.hasAttribute('data-mce-selected')) moveCaretAfter(editor, element);
    const { previousElementSibling: first, nextElementSibling: second } = element;
    element.remove();
    if (this.hasSplitText && first?.matches('p, h1, h2, h3') && second?.tagName === first.tagName)
      editor.undoManager.transact(() => join(editor, first, second));
    resizeSoon(editor);
  }

  private releasePreview() {
    if (this.previewUrl?.startsWith('blob:')) URL.revokeObjectURL(this.previewUrl);
  }
}
