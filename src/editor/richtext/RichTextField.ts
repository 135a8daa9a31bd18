/**
 * The field of the editor form that holds HTML. It hosts the embedded editor, which is loaded when the field is first
 * rendered, keeps the form blocked until that is ready, and turns its content into the HTML that is stored.
 */
import type { Editor } from 'hugerte';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { sanitizeUpdate } from '~/news/models/updateContent';
import { parseInert } from '~/ui/util/inertHtml';
import { cleanString } from '~/ui/util/text/plainText';
import { EditorContentType } from '../EditorContentType';
import { LocalizedField } from '../fields/LocalizedField';
import { removeLocalImages } from './cleanMarkup';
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
/** Elements that show nothing without a text in them. */
const TEXT_ELEMENTS =
  'p, br, h1, h2, h3, div:not([class], [data-widget-src]), span, a, b, strong, i, em, u, small, ul, ol, li, blockquote';

export class RichTextField extends LocalizedField<string, RichTextFieldOptions> {
  /** Null until the library has loaded, and after `dispose`. */
  _editor: Editor | null = null;
  _initDone = false;
  /** The node of the last selection, or the block around it. It outlasts the focus, which dialogs take away. */
  _lastSelection: Element | null = null;
  private readonly uploads = new Uploads(this);
  /** Only with the option `mediaBox`. */
  mediaBox?: MediaBox;
  readonly showPageBackgroundInitial: boolean;
  private showPageBackgroundCurrent?: boolean;
  /** The locales that were edited since the baseline was taken. */
  private readonly editedLocales = new Set<string>();
  private view?: RichTextView;
  /** What the editor shows once it is ready. */
  private initialHTML = '';
  private isReadonly = false;

  constructor(options: RichTextFieldOptions = {}) {
    super({
      ...options,
      slug: options.slug || 'unnamed-richtext-field',
      autoFocus: options.autoFocus !== false,
      minHeight: options.minHeight ?? 400,
    });
    // Readers see a page on a card unless its settings say otherwise.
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

  /** The editor's content as it is stored, or the stored value of `locale`. */
  getValue(locale?: string): string | null | undefined {
    if (locale) return this.contents[locale];
    if (!this._editor || !this._initDone) return '';
    // Widgets that were not changed stay in their boxes until the rest is cleaned.
    const root = parseInert(this._editor.getContent({ withBoxes: true }) + (this.mediaBox?.toHTML() ?? ''));
    replaceAttachments(root);
    removeAllPlaceholders(root);
    removeLocalImages(root);
    removeBlankLastParagraph(root);
    return getStoredMarkup(this._editor).restore(cleanString(root.innerHTML) ?? '');
  }

  /** `isEdit`: the value counts as the user's change and can be undone; otherwise the undo history starts anew. */
  setValue(value?: string | null, isEdit = false) {
    const isUpdate = this.options.contentMode === EditorContentType.UpdatePost;
    const stored = (isUpdate ? sanitizeUpdate(value) : value) ?? '';
    const root = parseInert(this.mediaBox?.load(stored) ?? stored);
    preventContentBlockEditing(root);
    const html = root.innerHTML;
    if (this._editor && this._initDone) this.show(this._editor, html, isEdit);
    else this.initialHTML = html;
    if (!isEdit) return;
    if (!this._initDone) this.contents[this._requireLocale()] = value ?? '';
    this._registerChange();
  }

  /** A stored value that was not edited stays as it is, although the editor would write it differently. */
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

  /** A stored language that is removed and added again, as a copy or a translation, has changed without typing. */
  override addLanguage(locale?: string, shouldCopy = false, fromLocale?: string, skipSave = false) {
    super.addLanguage(locale, shouldCopy, fromLocale, skipSave);
    if (locale && this._oldContents[locale]) this.editedLocales.add(locale);
  }

  override applyChanges() {
    super.applyChanges();
    this.editedLocales.clear();
  }

  protected override isBlank(value: string): boolean {
    const root = parseInert(value);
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

  /** The page-as-card switch of the sections bar. */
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

  /** A selected block is replaced, unless `keepTarget` is set: then the content goes in front of it. */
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

  /** Uploads files and puts them where the selection is now. `sizeLimit` is in bytes. */
  uploadFilesWithPlaceholder(files: FileHandle[], source: UploadSource, sizeLimit?: number) {
    return this.uploads.uploadFilesWithPlaceholder(files, source, sizeLimit);
  }

  /** Uploads files for a caller that places the results itself. The form is blocked meanwhile. */
  uploadFiles(files: FileHandle[], options: UploadOptions) {
    return this.uploads.uploadFiles(files, options);
  }

  convertFileHandles(files: Iterable<File>): FileHandle[] {
    return convertFileHandles(files);
  }

  /** Marks the shown locale as edited without reading the content, so it is cheap enough for every keystroke. */
  _markEdited() {
    this.editedLocales.add(this._requireLocale());
    this.view?.setInvalid(false);
    // Events do not leave the editor's frame; the form around the field sees input as from any other field.
    this.container?.dispatchEvent(new Event('input', { bubbles: true }));
  }

  /** To be called by whatever changes the content outside the editor's own commands. */
  _registerChange() {
    if (!this.view) return;
    this._editor?.setDirty(true);
    this._markEdited();
    this.saveValue();
    this.options.onValueChange?.(this.contents[this._requireLocale()] ?? '');
  }

  /** Asks before a block is removed. `onConfirm` takes the place of the removal. */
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
      // The page lays out the form first.
      await new Promise(requestAnimationFrame);
      if (this.view) createEditor(this, this.view.textarea, editor => this._onSetupEditor(editor));
    } catch (error) {
      this.view?.showLoadFailure(error, () => void this._initEditor());
    }
  }

  /** Runs before the plugins start, so that the field's handlers come first. */
  private _onSetupEditor(editor: Editor) {
    this._editor = editor;
    this.uploads.attach(editor);
    editor.on('init', () => this._onEditorInit(editor));
  }

  private _onEditorInit(editor: Editor) {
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
      // A comment is continued where it ends.
      if (this.options.contentMode === EditorContentType.Comment)
        moveCaretToEdge(editor, editor.getBody(), false);
      // The editor would do so at the next click, and take the caret away from the widget that is clicked.
      else editor.selection.normalize();
    });
    if (isUndoable) return;
    // Undo must never bring back the text of another language.
    editor.undoManager.reset();
    editor.setDirty(false);
    this.view?.setInvalid(false);
  }

  /** Somebody who has begun to type elsewhere keeps the focus. */
  private autoFocus() {
    if (!document.activeElement?.matches('input, textarea, iframe')) this._editor?.focus();
  }
}
