/** Reads a block's context: its attributes, whether it may render, and the editor around it. */
import type { Editor, HugeRTE } from 'hugerte';
import type { getContentBlocksState } from '~/editor/richtext/editorOptions';
import { editorMarkup } from '../editorMarkup';
import type { AttributeSpec } from './BlockDefinition';

const EDITOR_BODY = '.mce-content-body';

/**
 * Each parser receives non-empty text. Numbers are read up to the first character that is no
 * digit, so "50%" gives 50, and text without leading digits gives NaN. A boolean is true only for
 * exactly "true".
 */
const parsers = {
  string: (text: string) => text,
  number: (text: string) => Number.parseInt(text, 10),
  boolean: (text: string) => text === 'true',
};

/**
 * Starts at the parent, so an element that matches the selector itself does not count as being
 * inside it.
 */
const isInside = (element: Element, selector: string) => !!element.parentElement?.closest(selector);

const getRenderingCounter = (editor: Editor) =>
  (editor.options.get('contentBlocks') as ReturnType<typeof getContentBlocksState>).renderingCounter;

export const ContentBlockUtil = {
  /** Attributes without a value or a default are omitted. */
  parseAttributes<Props extends object>(element: Element, table: AttributeSpec[]): Partial<Props> {
    // An empty attribute counts as missing, so the default takes its place. Defaults pass through
    // the same parser as text: a default of 0 becomes "0", which is not empty, and ends up as the
    // number 0 again. Returning an empty list makes flatMap drop the entry, so a caller can spread
    // the result over its own defaults.
    const entries = table.flatMap(({ name, attr, type, defaultValue }) => {
      const text = element.getAttribute(attr) || String(defaultValue ?? '');
      return text ? [[name, parsers[type](text)]] : [];
    });
    return Object.fromEntries(entries);
  },

  isConnected: (element: Element): boolean => !!element.ownerDocument.body?.contains(element),

  /** The editor keeps a hidden copy of the selected block in this element. */
  isInOffScreenSelection: (element: Element): boolean => isInside(element, '.mce-offscreen-selection'),

  /** Not inside unrendered widget markup, which the widget manager still has to read. */
  shouldRender: (element: Element): boolean =>
    ContentBlockUtil.isConnected(element) &&
    isInside(element, `#wrapper, .page, ${EDITOR_BODY}`) &&
    !isInside(element, '[data-widget-src]'),

  isInEditor: (element: Element): boolean => isInside(element, EDITOR_BODY),

  /** Whether the block is the view of a widget, which then renders title, card and visibility. */
  isLegacyWrapped: (element: Element): boolean =>
    element.matches(
      '.content-widget-wrapper > .content-widget, .content-widget-wrapper > .content-widget > *',
    ),

  isInBogusContainer: (element: Element): boolean => isInside(element, `[${editorMarkup.bogusAttribute}]`),

  getName: (element: Element): string => element.tagName.toLowerCase(),

  // The editor is found by the data-id on the body of the element's own document. The result is
  // undefined on pages where the global hugerte is absent, and callers use that to tell reading
  // from editing.
  getEditor(element: Element): Editor | undefined {
    const { hugerte } = globalThis as { hugerte?: HugeRTE };
    return hugerte?.get(element.ownerDocument.body?.getAttribute('data-id') ?? '') ?? undefined;
  },

  // Adds an undo level only while the editor's rendering counter is zero, and only for a block
  // that carries the connected class and lies outside bogus markup. Otherwise the user would have
  // to undo steps that rendering caused.
  addEditorUndo(element: Element) {
    const editor = ContentBlockUtil.getEditor(element);
    if (!editor || getRenderingCounter(editor) > 0) return;
    if (element.classList.contains(editorMarkup.connected) && !ContentBlockUtil.isInBogusContainer(element))
      editor.undoManager.add();
  },

  updateRenderingCounter(element: Element, step: number) {
    const editor = ContentBlockUtil.getEditor(element);
    if (editor) trovane.editor?.util?.updateContentBlocksRenderingCounter(step, editor);
  },

  // The change runs in either case. Without an editor there is no undo history, so it is called
  // directly.
  undoAction(element: Element, operation: 'ignore' | 'transact', change: () => void) {
    const editor = ContentBlockUtil.getEditor(element);
    if (editor) editor.undoManager[operation](change);
    else change();
  },

  undoIgnore: (element: Element, change: () => void): void =>
    ContentBlockUtil.undoAction(element, 'ignore', change),

  undoTransact: (element: Element, change: () => void): void =>
    ContentBlockUtil.undoAction(element, 'transact', change),

  // Every falsy value removes the attribute, so false, 0 and an empty string are all stored as
  // absence. When such an attribute is read again, parseAttributes applies the default if the
  // table has one.
  updateAttribute(element: Element, name: string, value: unknown) {
    if (value) element.setAttribute(name, String(value));
    else element.removeAttribute(name);
  },
};
