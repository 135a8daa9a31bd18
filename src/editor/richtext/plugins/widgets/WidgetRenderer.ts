/**
 * Widget markup is loaded into the editor as a box that stores it (see `storedMarkup`). This class replaces each box
 * with the live widget when it is ready. It changes nothing else, so that text typed meanwhile is kept, and so are the
 * boxes of widgets that fail.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { WidgetMgr } from '~/content/widgets/WidgetMgr';
import { domUtil } from '~/foundation/app/domUtil';
import { isChunkLoadError } from '~/foundation/app/isChunkLoadError';
import { logger } from '~/foundation/app/logger';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import { getField } from '../../editorOptions';
import { resizeSoon } from '../../insertHTML';
import { withoutUndoStep } from '../../rules/undoFilter';
import { ATTACHMENT_SELECTOR } from '../attachment/attachmentMarkup';
import { getStoredMarkup, type StoredWidget } from '../storedMarkup/StoredMarkupPlugin';
import { hasEditorForm, loadEditorWidget } from './editorWidgetClasses';
import { rememberOrigin, WIDGET_SELECTOR } from './storageForm';

/** The editor's parser only does this for content that it receives as text. */
function markBlocks(root: Element) {
  for (const block of root.querySelectorAll(`.${editorMarkup.nonEditable}, ${ATTACHMENT_SELECTOR}`)) {
    block.classList.add(editorMarkup.nonEditable);
    block.setAttribute('contenteditable', 'false');
  }
}

export class WidgetRenderer {
  /** Keys of boxes whose widgets are being rendered or have failed. */
  private readonly running = new Set<string>();
  private readonly failed = new Set<string>();

  constructor(private readonly editor: Editor) {
    editor.on('SetContent change undo redo', () => this.renderAll());
    window.addEventListener('online', this.retry);
    editor.on('remove', () => window.removeEventListener('online', this.retry));
  }

  readonly retry = () => {
    this.failed.clear();
    this.renderAll();
  };

  private findWaiting(root: Element): StoredWidget[] {
    return getStoredMarkup(this.editor)
      .findWidgets(root)
      .filter(({ key, name }) => hasEditorForm(name) && !this.failed.has(key));
  }

  private renderAll() {
    if (this.editor.removed || !this.editor.getBody()) return;
    for (const stored of this.findWaiting(this.editor.getBody()))
      if (!this.running.has(stored.key)) void this.renderInPlace(stored);
  }

  private async renderInPlace(stored: StoredWidget) {
    const { editor } = this;
    this.running.add(stored.key);
    const wrapper = await this.render(stored);
    this.running.delete(stored.key);
    if (editor.removed || !wrapper) return;
    // Undo or a surrounding block may have created the box again.
    const box = this.findWaiting(editor.getBody()).find(({ key }) => key === stored.key)?.box;
    if (!box) return;
    const isSelected = editor.selection.getNode() === box;
    withoutUndoStep(editor, () => {
      box.replaceWith(wrapper);
      editor.dispatch('SetContent', { content: '', format: 'raw', set: false });
    });
    const field = getField(editor);
    if (field._lastSelection === box) field._lastSelection = wrapper;
    if (isSelected && editor.hasFocus()) {
      editor.selection.select(wrapper);
      editor.nodeChanged();
    }
    resizeSoon(editor);
  }

  /** Renders a widget including nested ones, in an inert document. */
  private async render({ box, key, name, markup }: StoredWidget): Promise<Element | undefined> {
    try {
      await loadEditorWidget(name);
      const root = parseStored(await this.renderWidgetsForEditor(markup));
      markBlocks(root);
      const wrapper = root.firstElementChild;
      if (!wrapper?.matches(WIDGET_SELECTOR)) throw new Error(`The widget "${name}" has no editor form.`);
      await Promise.all(
        this.findWaiting(wrapper).map(async inner => {
          const rendered = await this.render(inner);
          if (rendered) inner.box.replaceWith(rendered);
        }),
      );
      if (!this.editor.removed) rememberOrigin(this.editor, wrapper, box);
      return wrapper;
    } catch (error) {
      logger.warn(`The widget "${name}" could not be rendered in the editor.`, error);
      if (isChunkLoadError(error)) reportLoadFailure(error);
      this.failed.add(key);
      return undefined;
    }
  }

  /** Renders only the outermost widget; nested ones stay boxes. */
  private async renderWidgetsForEditor(markup: string): Promise<string> {
    const stored = parseStored(markup);
    if (stored.firstElementChild) getStoredMarkup(this.editor).hideInside(stored.firstElementChild);
    // Widgets are created in the app's own document, where event handlers in their markup would run.
    const html = sanitize(stored.innerHTML, 'basic', { allowComments: true, allowIFrame: true });
    const root = domUtil.createEl('div', null, html);
    const manager = new WidgetMgr(undefined, true);
    try {
      await manager.render(root);
      return root.innerHTML;
    } finally {
      manager.dispose();
    }
  }
}
