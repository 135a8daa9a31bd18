/**
 * The caret cannot be placed between two adjacent widgets, tables, quotes or rules, or before and after them at the
 * edge of the content. This plugin inserts a thin line into each such gap, which a click turns into a paragraph.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { BOOKMARK_SELECTOR, FILLER_LINE_BREAK, PluginName } from '../../constants';
import { getBlock } from '../../regions';
import { swallow } from '../../rules/swallow';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import styles from './helperParagraphs.css?inline';

/**
 * Keeps the helper lines in step with the content. After each listed editor event, layOut discards
 * all helpers and goes through the blocks that cannot hold a caret; needsHelper decides for each
 * side whether there is a gap, and insertHelper finds the place. A click on a helper takes the
 * other path and replaces it with a real paragraph. Helpers are marked as bogus and are laid out
 * outside the undo history, so they are not edits of the user.
 */
const HELPER = '[data-helper-paragraph]';
const NO_CARET = '.mceNonEditable,[contenteditable=false],[data-widget-src],table,blockquote,hr';

/**
 * A bookmark encloses an element if its start marker is before the element or its end marker is
 * after it, so each side looks for one kind only.
 */
const sides = {
  before: { sibling: 'previousElementSibling', bookmark: `${BOOKMARK_SELECTOR}[id$="_start"]` },
  after: { sibling: 'nextElementSibling', bookmark: `${BOOKMARK_SELECTOR}[id$="_end"]` },
} as const;
type Side = keyof typeof sides;

const isBogus = (element: Element) => element.hasAttribute(editorMarkup.bogusAttribute);

function createHelper(): HTMLElement {
  const attributes = {
    'data-helper-paragraph': '',
    [editorMarkup.bogusAttribute]: 'all',
    contenteditable: false,
  };
  // Not a `div`: undo restores the selection by counting these, and does not restore the helpers.
  const helper = domUtil.createEl('section', editorMarkup.nonEditable, null, attributes);
  const content = domUtil.createEl('span', 'helper-paragraph-content');
  content.append(
    createTextEl('span', 'trovane-icon', IconChar.add, { 'aria-hidden': true }),
    createTextEl('span', '', we.i18n.get('editor.field.rich-text.plugin.helper-paragraphs.add')),
  );
  const createLine = () => domUtil.createEl('hr', 'helper-paragraph-line');
  helper.append(createLine(), content, createLine());
  return helper;
}

class HelperParagraphsPlugin {
  constructor(private readonly editor: Editor) {
    this.initPluginHandler();
  }

  private initPluginHandler() {
    const { editor } = this;
    editor.on('PreInit', () => {
      editor.dom.add(editor.getDoc().head, 'style', { id: 'helper-paragraph-styles' }).textContent = styles;
    });
    editor.on('click', event => {
      const helper = (event.target as Element).closest(HELPER);
      // In read-only mode the lines may be visible, but a click must not change the content.
      if (!helper || editor.mode.isReadOnly()) return;
      swallow(event);
      this.replaceByParagraph(helper);
    });
    // Without ignore, inserting and removing helpers could add undo levels of their own.
    editor.on('SetContent change undo redo', () => editor.undoManager.ignore(() => this.layOut()));
  }

  private replaceByParagraph(helper: Element) {
    const { editor } = this;
    // Makes the new paragraph a single undo step, together with the caret placed in it.
    editor.undoManager.transact(() => {
      const paragraph = editor.dom.create('p', {}, FILLER_LINE_BREAK);
      helper.replaceWith(paragraph);
      editor.selection.setCursorLocation(paragraph, 0);
    });
    editor.nodeChanged();
  }

  /**
   * The selector also matches inline elements, such as a non-editable span. The caret can get next
   * to those within a line, so only blocks count.
   */
  private isNoCaretBlock(element: Element): boolean {
    return element.matches(NO_CARET) && this.editor.schema.isBlock(element.localName);
  }

  private needsHelper(element: Element, side: Side): boolean {
    const sibling = element[sides[side].sibling];
    if (!sibling) return true;
    // Has to precede the check for bogus elements, since helpers are bogus as well and would be
    // skipped. Two adjacent tables thus get three helpers: the first table gets one on each side,
    // and the second finds the shared one before it and adds only the one after it.
    if (sibling.matches(HELPER)) return false;
    // Such elements are no real neighbours, so the search goes on behind them.
    if (isBogus(sibling) || sibling.matches(BOOKMARK_SELECTOR)) return this.needsHelper(sibling, side);
    return this.isNoCaretBlock(sibling);
  }

  /** Inserts the helper outside a selection bookmark that encloses the element. */
  private insertHelper(element: Element, side: Side) {
    const sibling = element[sides[side].sibling];
    if (sibling?.matches(sides[side].bookmark)) this.insertHelper(sibling, side);
    else element[side](createHelper());
  }

  private layOut() {
    const body = this.editor.getBody();
    // Starting afresh avoids leftovers in gaps that no longer exist.
    for (const helper of body.querySelectorAll(HELPER)) helper.remove();
    // querySelectorAll returns a fixed list, so the rules within newly inserted helpers are not
    // visited.
    for (const element of body.querySelectorAll(NO_CARET)) {
      const isInternal = isBogus(element) || element.closest(`[${editorMarkup.bogusAttribute}="all"]`);
      // Nested elements are skipped if getBlock finds a block around them.
      if (isInternal || !this.isNoCaretBlock(element) || getBlock(element.parentElement)) continue;
      for (const side of ['before', 'after'] as const)
        if (this.needsHelper(element, side)) this.insertHelper(element, side);
    }
  }
}

export class HelperParagraphsPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.helperParagraphs;

  protected createPlugin() {
    return { init: (editor: Editor) => void new HelperParagraphsPlugin(editor) };
  }
}
