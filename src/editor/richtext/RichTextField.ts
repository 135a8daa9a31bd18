/**
 * The editor form's field for HTML. It loads the embedded editor when it is first rendered, keeps the form blocked
 * until the editor is ready, and converts the editor's content to the HTML that is stored.
 */

import type { Editor } from 'hugerte';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { parseStored } from '~/ui/util/inertHtml';
import { cleanString } from '~/ui/util/text/plainText';
import { keepLines } from '~/ui/util/ui/keepLines';
import { editedUpdate } from '~/ui/written/writtenContent';
import { EditorContentType } from '../EditorContentType';
import type { FieldContents } from '../FormContents';
import { LocalizedField } from '../fields/LocalizedField';
import { getEmbeddedImages, removeLocalImages } from './cleanMarkup';
import { confirmBlockRemoval } from './confirmBlockRemoval';
import { preventContentBlockEditing } from './contentBlocks';
import { insertIntoEditor } from './insertHTML';
import { MediaBox } from './mediaBox/MediaBox';
import { moveCaretToEdge, removeBlankLastParagraph } from './moveCaretAfter';
import { replaceAttachments } from './plugins/attachment/attachmentMarkup';
import { getStoredMarkup } from './plugins/storedMarkup/StoredMarkupPlugin';
import type { RichTextFieldOptions } from './RichTextFieldOptions';
import { RichTextView } from './RichTextView';
import { removeAllPlaceholders } from './uploads/Placeholder';
import { type UploadOptions, type UploadSource, Uploads } from './uploads/Uploads';
import { convertFileHandles } from './uploads/watchFiles';

export type { RichTextFieldOptions } from './RichTextFieldOptions';

const FOCUS_DELAY = 500;
/** Elements that are invisible without text. */
const TEXT_ELEMENTS =
  'p, br, h1, h2, h3, div:not([class], [data-widget-src]), span, a, b, strong, i, em, u, small, ul, ol, li, blockquote';

export class RichTextField extends LocalizedField<string, RichTextFieldOptions> {
  /** Null until the library is loaded, and after `dispose`. */
  _editor: Editor | null = null;
  _initDone = false;
  /** The last selected node or the block around it. Kept when a dialog takes the focus. */
  _lastSelection: Element | null = null;
  /** Embedded images of all values that were loaded, as a picture may be moved to another language. */
  readonly storedImages = new Set<string>();
  private readonly uploads = new Uploads(this);
  /** Set only with the option `mediaBox`. */
  mediaBox?: MediaBox;
  readonly showPageBackgroundInitial: boolean;
  private showPageBackgroundCurrent?: boolean;
  /** Locales edited since the baseline was set. */
  private readonly editedLocales = new Set<string>();
  private view?: RichTextView;
  /** Initial content, until the editor is ready. */
  private initialHTML = '';
  private isReadonly = false;

  constructor(options: RichTextFieldOptions = {}) {
    super({
      ...options,
      slug: options.slug || 'unnamed-richtext-field',
      autoFocus: options.autoFocus !== false,
      minHeight: options.minHeight ?? 400,
    });
    // By default readers see a page on a card.
    this.showPageBackgroundInitial =
      options.showPageBackground || (options.installationConfig?.showPageBackground ?? true);
    this.block();
  }

  render(parent: HTMLElement) {
    this.view = new RichTextView(parent, this.options);
    this.container = this.view.container;
    if (this.options.mediaBox) this.mediaBox = new MediaBox(this.container, () => this._registerChange());
    void this._initEditor();
  }

  /** Returns the editor's content in its stored form, or the stored value of `locale`. */
  getValue(locale?: string): string | null | undefined {
    if (locale) return this.contents[locale];
    if (!this._editor || !this._initDone) return '';
    // Unchanged widgets stay in their boxes until the rest is cleaned.
    const root = parseStored(this._editor.getContent({ withBoxes: true }) + (this.mediaBox?.toHTML() ?? ''));
    replaceAttachments(root);
    removeAllPlaceholders(root);
    removeLocalImages(root, this.storedImages);
    removeBlankLastParagraph(root);
    return getStoredMarkup(this._editor).restore(cleanString(root.innerHTML) ?? '');
  }

  /** `isEdit`: the value is a change by the user and can be undone. Otherwise the undo history is reset. */
  setValue(value?: string | null, isEdit = false) {
    const isUpdate = this.options.contentMode === EditorContentType.UpdatePost;
    const stored = (isUpdate ? editedUpdate(value) : value) ?? '';
    const root = parseStored(this.mediaBox?.load(stored) ?? stored);
    keepLines(root);
    const parts = isEdit ? [] : [root, parseStored(this.mediaBox?.toHTML() ?? '')];
    for (const image of parts.flatMap(part => [...getEmbeddedImages(part)])) this.storedImages.add(image);
    preventContentBlockEditing(root);
    const html = root.innerHTML;
    if (this._editor && this._initDone) this.show(this._editor, html, isEdit);
    else this.initialHTML = html;
    if (!isEdit) return;
    if (!this._initDone) this.contents[this._requireLocale()] = value ?? '';
    this._registerChange();
  }

  /** An unedited value is kept as stored, although the editor would write it differently. */
  override saveValue(locale = this._currentLocale) {
    const isUntouched = !!locale && !!this.contents[locale] && !this.editedLocales.has(locale);
    if (this._initDone && !isUntouched) super.saveValue(locale);
  }

  override hasContentChanged(locale = this._requireLocale()): boolean {
    if (!this.editedLocales.has(locale)) return false;
    return (
      this.showPageBackground !== this.showPageBackgroundInitial ||
      !domUtil.isHTMLEqual(this.contents[locale], this._oldContents[locale])
    );
  }

  /** Removing a stored language and adding it again, as a copy or translation, is a change even without typing. */
  override addLanguage(locale?: string, shouldCopy = false, fromLocale?: string, skipSave = false) {
    super.addLanguage(locale, shouldCopy, fromLocale, skipSave);
    if (locale && this._oldContents[locale]) this.editedLocales.add(locale);
  }

  override setBaseline(stored: FieldContents<string>) {
    super.setBaseline(stored);
    for (const locale of this.getAllLocales())
      if ((this.contents[locale] ?? '') !== (stored[locale] ?? '')) this.editedLocales.add(locale);
  }

  override applyChanges() {
    super.applyChanges();
    this.editedLocales.clear();
  }

  protected override isBlank(value: string): boolean {
    const root = parseStored(value);
    return !root.textContent?.trim() && !root.querySelector(`:not(${TEXT_ELEMENTS})`);
  }

  isDirty(): boolean {
    return !!this._editor?.isDirty();
  }

  setReadonly(isReadonly: boolean) {
    this.isReadonly = isReadonly;
    if (this._initDone) this._editor?.mode.set(isReadonly ? 'readonly' : 'design');
  }

  highlight() {
    this.view?.setInvalid(true);
    this.focus();
  }

  focus() {
    if (this._initDone) this._editor?.focus();
  }

  onBlockStateChange() {
    this.options.parentForm?.onBlockStateChange();
  }

  get showPageBackground(): boolean {
    return this.showPageBackgroundCurrent ?? this.showPageBackgroundInitial;
  }

  /** Called by the "page as card" switch in the sections bar. */
  onShowPageBackgroundChange(showPageBackground: boolean) {
    this.showPageBackgroundCurrent = showPageBackground;
    this.options.onAdditionalDataChanged?.({ showPageBackground });
    this._registerChange();
  }

  _getSelection(preferRemembered = false): Element | null {
    if (this.options.contentMode === EditorContentType.UpdatePost) return null;
    if (preferRemembered && this._lastSelection?.isConnected) return this._lastSelection;
    return this._editor?.selection?.getNode() ?? null;
  }

  /** Replaces a selected block or, with `keepTarget`, inserts the content before it. */
  insertHTML(
    content?: string | Element | null,
    keepTarget = false,
    toMediaBox = false,
    target?: Element | null,
  ) {
    if (!content || !this._editor) return;
    if (toMediaBox && this.mediaBox) return this.mediaBox.add(content);
    insertIntoEditor(this._editor, content, target ?? this._getSelection(true), keepTarget);
  }

  /** Uploads files and inserts them at the current selection. `sizeLimit` is in bytes. */
  uploadFilesWithPlaceholder(files: FileHandle[], source: UploadSource, sizeLimit?: number) {
    return this.uploads.uploadFilesWithPlaceholder(files, source, sizeLimit);
  }

  /** Uploads files for a caller that inserts the results itself. The form is blocked meanwhile. */
  uploadFiles(files: FileHandle[], options: UploadOptions) {
    return this.uploads.uploadFiles(files, options);
  }

  convertFileHandles(files: Iterable<File>): FileHandle[] {
    return convertFileHandles(files);
  }

  /**
   * Marks the current locale as edited without reading the content, so it is fast enough to call on every keystroke.
   */
  _markEdited() {
    this.editedLocales.add(this._requireLocale());
    this.view?.setInvalid(false);
    // Events inside the editor's frame do not bubble to the page, but the form expects input events from all fields.
    this.container?.dispatchEvent(new Event('input', { bubbles: true }));
  }

  /** Call it after changing the content without the editor's own commands. */
  _registerChange() {
    if (!this.view) return;
    this._editor?.setDirty(true);
    this._markEdited();
    this.saveValue();
    this.options.onValueChange?.(this.contents[this._requireLocale()] ?? '');
  }

  /** Asks before a block is removed. `onConfirm` replaces the removal. */
  confirmSelectionDeleteDialog(element: Element, onConfirm?: () => void) {
    if (this._editor) confirmBlockRemoval(this._editor, element, onConfirm);
  }

  dispose() {
    const { _editor: editor, view } = this;
    this._initDone = false;
    this.view = undefined;
    this._editor = null;
    this.uploads.dispose();
    this.mediaBox?.dispose();
    editor?.remove();
    editor?.options.unset('richTextField');
    view?.dispose();
    this.container = undefined;
    this._lastSelection = null;
    this.editedLocales.clear();
    this.contents = {};
    this._oldContents = {};
    this.options = {};
    while (this.isBlocked()) this.unblock();
  }

  private async _initEditor() {
    try {
      const { createEditor } = await import('./createEditor');
      // Waits until the form has been laid out.
      await new Promise(requestAnimationFrame);
      if (this.view) createEditor(this, this.view.textarea, editor => this._onSetupEditor(editor));
    } catch (error) {
      this.view?.showLoadFailure(error, () => void this._initEditor());
    }
  }

  /** Called before the plugins are initialised, so that the field's handlers run first. */
  private _onSetupEditor(editor: Editor) {
    this._editor = editor;
    this.uploads.attach(editor);
    editor.on('init', () => this._onEditorInit(editor));
  }

  private _onEditorInit(editor: Editor) {
    // Otherwise the editor would rewrite some embedded images, which `getValue` could then not recognise.
    editor.editorUpload.addFilter(({ src }) => !src.startsWith('data:'));
    this.show(editor, this.initialHTML, false);
    this.view?.adoptEditor(editor);
    this._initDone = true;
    if (this.isReadonly || this.options.preview) this.setReadonly(true);
    if (this.options.autoFocus && !App.isMobile) setTimeout(() => this.autoFocus(), FOCUS_DELAY);
    this.options.onUpdate?.();
    this.unblock();
    this.onBlockStateChange();
  }

  private show(editor: Editor, html: string, isUndoable: boolean) {
    this._lastSelection = null;
    editor.undoManager[isUndoable ? 'transact' : 'ignore'](() => {
      editor.setContent(html);
      // When editing a comment, the caret starts at the end.
      if (this.options.contentMode === EditorContentType.Comment)
        moveCaretToEdge(editor, editor.getBody(), false);
      // Otherwise the editor does so at the next click, and takes the caret away from a clicked widget.
      else editor.selection.normalize();
    });
    if (isUndoable) return;
    // Undo must not restore the text of another language.
    editor.undoManager.reset();
    editor.setDirty(false);
    this.view?.setInvalid(false);
  }

  /** Keeps the focus if the user has already started to type in another field. */
  private autoFocus() {
    if (!document.activeElement?.matches('input, textarea, iframe')) this._editor?.focus();
  }
}
