/** Marks the place in the text where a running upload will land, however far the caret moves meanwhile. */
import type { Editor } from 'hugerte';
import { domUtil } from '~/foundation/app/domUtil';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { cssUrl } from '~/ui/util/inertHtml';
import { FILLER_LINE_BREAK } from '../constants';
import { editContent } from '../editContent';
import { resizeSoon } from '../insertHTML';
import type { RichTextField } from '../RichTextField';
import { isImageFile } from './UploadBatch';

let lastId = 0;

export function removeAllPlaceholders(root: ParentNode) {
  for (const placeholder of root.querySelectorAll('.placeholder')) placeholder.remove();
}

export class Placeholder {
  readonly element: HTMLElement | null;
  private previewUrl?: string | null;
  private isRemoved = false;

  constructor(
    private readonly field: RichTextField,
    private readonly editor: Editor,
  ) {
    lastId = Math.max(Date.now(), lastId + 1);
    const id = `placeholder-${lastId}`;
    const attributes = { 'data-id': id, contenteditable: 'false' };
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
    this.moveCaretAfter(this.element);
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
    if (element.hasAttribute('data-mce-selected')) this.moveCaretAfter(element);
    element.remove();
    resizeSoon(editor);
  }

  private releasePreview() {
    if (this.previewUrl?.startsWith('blob:')) URL.revokeObjectURL(this.previewUrl);
  }

  /** So that writing can go on while the files upload. */
  private moveCaretAfter(element: HTMLElement) {
    const { dom, selection } = this.editor;
    let next = element.nextElementSibling;
    while (next?.hasAttribute('data-mce-bogus')) next = next.nextElementSibling;
    if (!(next as HTMLElement | null)?.isContentEditable) {
      next = dom.create('p', {}, FILLER_LINE_BREAK);
      element.after(next);
    }
    if (next) selection.setCursorLocation(next, 0);
  }
}
