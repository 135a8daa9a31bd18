/**
 * The editor's allow-list would remove widgets that have not been rendered and unknown content blocks. This plugin
 * shows each as a box that can be moved, copied and deleted, and restores the stored markup when the content is read.
 */

import type { Editor } from 'hugerte';
import { removeBlockMarkers } from '~/content/blocks/BlockElement';
import { editorMarkup } from '~/content/editorMarkup';
import { editorWidgetSelector } from '~/content/widgets/extractWidgets';
import { createTextEl } from '~/ui/util/elements';
import { parseStored, writeStored } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { isHandlerAttribute, sanitizeLinkElAttributes } from '~/ui/util/ui/links';
import { PluginName } from '../../constants';
import { getBlockSelector } from '../../contentBlocks';
import { replaceAttachments } from '../attachment/attachmentMarkup';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import styles from './storedMarkup.css?inline';

const KEY_ATTRIBUTE = 'data-stored-markup';
export const BOX_SELECTOR = `[${KEY_ATTRIBUTE}]`;
/** Upload previews, and the line breaks with which some classes keep an empty region editable. */
const EDITOR_ONLY = `img[src^="blob:"], br[${editorMarkup.bogusAttribute}]`;
const EXCERPT_LENGTH = 140;

const isWidget = (element: Element) => element.matches(editorWidgetSelector);
const isUnknownBlock = (element: Element) =>
  element instanceof HTMLElement && element.localName.includes('-') && !element.matches(getBlockSelector());

/** The markup is never displayed, but scripts must not be stored either. */
function disarm(root: Element) {
  for (const script of root.querySelectorAll('script')) script.remove();
  for (const element of [root, ...root.querySelectorAll('*')]) {
    const hasHandler = element.getAttributeNames().some(isHandlerAttribute);
    if (hasHandler || /script:/i.test(element.getAttribute('href') ?? '')) sanitizeLinkElAttributes(element);
  }
}

function getExcerpt(element: Element): string {
  const copy = element.cloneNode(true) as Element;
  for (const inner of copy.querySelectorAll('*')) inner.matches('style') ? inner.remove() : inner.after(' ');
  const title = toPlainText(
    element.getAttribute('data-widget-title') ?? element.getAttribute('widget-title'),
  );
  const text = (title || copy.textContent).replace(/\s+/g, ' ').trim();
  return text.length > EXCERPT_LENGTH ? `${text.slice(0, EXCERPT_LENGTH)}…` : text;
}

/** A box that represents a widget. */
export interface StoredWidget {
  box: Element;
  key: string;
  /** Full name of the widget's class. */
  name: string;
  markup: string;
}

/** Markup of boxes that were copied to the clipboard, by key, for pasting into another editor. */
const copied = new Map<string, string>();

const getKey = (box: Element) => box.getAttribute(KEY_ATTRIBUTE) ?? '';

class StoredMarkupPlugin {
  /** Stored markup by the key on the box. Kept outside the content, so that pasted markup cannot inject its own. */
  private readonly stored = new Map<string, { markup: string; name?: string }>();

  init(editor: Editor) {
    editor.contentStyles.push(styles);
    editor.on('BeforeSetContent', event => {
      if (event.format === 'raw') return;
      const root = parseStored(event.content);
      const hasBoxes = this.rebuildBoxes(root);
      // Pasted custom elements come from other websites, so they are left to the allow-list.
      if (this.hideInside(root, !event.selection) || hasBoxes) event.content = root.innerHTML;
    });
    editor.on('GetContent', event => {
      if (event.format === 'html' && !event.withBoxes)
        event.content = this.restore(event.content, !!event.selection);
    });
  }

  /** Replaces the widgets and unknown blocks inside the element with boxes. Returns whether there were any. */
  hideInside(root: Element, withBlocks = true): boolean {
    const found = [...root.querySelectorAll('*')].filter(
      element => isWidget(element) || (withBlocks && isUnknownBlock(element)),
    );
    for (const element of found) if (root.contains(element)) element.replaceWith(this.createBox(element));
    return found.length > 0;
  }

  /** Creates a box for a widget's markup, ready to be inserted into the content. */
  createBoxFor(markup: string): Element {
    const root = parseStored(markup);
    const box = this.createBox(root.firstElementChild ?? root);
    box.setAttribute('contenteditable', 'false');
    return box;
  }

  findWidgets(root: Element): StoredWidget[] {
    return [...root.querySelectorAll(BOX_SELECTOR)].flatMap(box => {
      const key = getKey(box);
      const { name, markup = '' } = this.stored.get(key) ?? {};
      return name && !box.closest('[data-mce-bogus="all"]') ? [{ box, key, name, markup }] : [];
    });
  }

  private createBox(element: Element): Element {
    this.restoreInside(element);
    disarm(element);
    replaceAttachments(element);
    for (const temporary of element.querySelectorAll(EDITOR_ONLY)) temporary.remove();
    for (const block of element.querySelectorAll(getBlockSelector())) removeBlockMarkers(block);
    const key = Math.random().toString(36).slice(2);
    const name = element.getAttribute('data-widget-src')?.replace(/^internal:\/\//, '');
    this.stored.set(key, { markup: element.outerHTML, name });
    const tag = element.parentElement?.closest('p, h1, h2, h3') ? 'span' : 'div';
    const box = createTextEl(tag, `stored-markup ${editorMarkup.nonEditable}`, '', { [KEY_ATTRIBUTE]: key });
    box.append(
      createTextEl('small', '', we.i18n.get('editor.field.rich-text.widget.stored')),
      getExcerpt(element),
    );
    return box;
  }

  private getMarkup(box: Element) {
    return this.stored.get(getKey(box))?.markup ?? copied.get(getKey(box));
  }

  /** Restores the markup of boxes copied in this window. A box from elsewhere is replaced by its content. */
  private rebuildBoxes(root: Element): boolean {
    const boxes = root.querySelectorAll(BOX_SELECTOR);
    for (const box of boxes) {
      const original = parseStored(this.getMarkup(box) ?? '').firstElementChild;
      box.replaceWith(...(original ? [original] : box.childNodes));
      original?.replaceWith(this.createBox(original));
    }
    return boxes.length > 0;
  }

  private restoreInside(root: Element) {
    for (const box of root.querySelectorAll(BOX_SELECTOR))
      box.replaceWith(...parseStored(this.getMarkup(box) ?? '').childNodes);
  }

  /**
   * With `keepBoxes` (for the clipboard), boxes stay around their markup, to which the allow-list is applied when
   * pasting.
   */
  restore(html: string, keepBoxes = false): string {
    if (!html.includes(KEY_ATTRIBUTE)) return html;
    const root = parseStored(html);
    if (keepBoxes)
      for (const box of root.querySelectorAll(BOX_SELECTOR)) {
        const markup = this.getMarkup(box) ?? '';
        copied.set(getKey(box), markup);
        writeStored(box, markup);
      }
    else this.restoreInside(root);
    return root.innerHTML;
  }
}

export const getStoredMarkup = (editor: Editor) =>
  editor.plugins[PluginName.storedMarkup] as StoredMarkupPlugin;

export class StoredMarkupPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.storedMarkup;

  protected createPlugin() {
    return new StoredMarkupPlugin();
  }
}
