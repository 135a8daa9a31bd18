/**
 * Widgets that are not rendered (yet) and unknown content blocks would not survive the editor's allow-list. This plugin
 * shows each as a box that can be moved, copied and deleted, and puts the stored markup back when the content is read.
 */
import type { Editor } from 'hugerte';
import { removeMarkers } from '~/content/blocks/BlockElement';
import { editorMarkup } from '~/content/editorMarkup';
import { editorWidgetSelector } from '~/content/widgets/extractWidgets';
import { createTextEl } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';
import { toPlainText } from '~/ui/util/text/plainText';
import { isHandlerAttribute, sanitizeLinkElAttributes } from '~/ui/util/ui/links';
import { PluginName } from '../../constants';
import { getBlockSelector } from '../../contentBlocks';
import { replaceAttachments } from '../attachment/attachmentMarkup';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import styles from './storedMarkup.css?inline';

const KEY_ATTRIBUTE = 'data-stored-markup';
export const BOX_SELECTOR = `[${KEY_ATTRIBUTE}]`;
/** Previews of uploads, and the fillers with which some classes keep an empty region open. */
const EDITOR_ONLY = `img[src^="blob:"], br[${editorMarkup.bogusAttribute}]`;
const EXCERPT_LENGTH = 140;

const isWidget = (element: Element) => element.matches(editorWidgetSelector);
const isUnknownBlock = (element: Element) =>
  element instanceof HTMLElement && element.localName.includes('-') && !element.matches(getBlockSelector());

/** The markup is never shown, but what could run is not stored either. */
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

/** A box that stands for a widget. */
export interface StoredWidget {
  box: Element;
  key: string;
  /** The full name of its class. */
  name: string;
  markup: string;
}

/** The markup of the boxes that went to the clipboard, by key, for pasting into another editor. */
const copied = new Map<string, string>();

const getKey = (box: Element) => box.getAttribute(KEY_ATTRIBUTE) ?? '';

class StoredMarkupPlugin {
  /** By the key on the box. Kept outside the content, so that pasted markup cannot bring its own. */
  private readonly stored = new Map<string, { markup: string; name?: string }>();

  init(editor: Editor) {
    editor.contentStyles.push(styles);
    editor.on('BeforeSetContent', event => {
      if (event.format === 'raw') return;
      const root = parseInert(event.content);
      const hasBoxes = this.rebuildBoxes(root);
      // Web pages have custom elements of their own; pasted ones are left to the allow-list.
      if (this.hideInside(root, !event.selection) || hasBoxes) event.content = root.innerHTML;
    });
    editor.on('GetContent', event => {
      if (event.format === 'html' && !event.withBoxes)
        event.content = this.restore(event.content, !!event.selection);
    });
  }

  /** Replaces the widgets and unknown blocks inside the element by boxes, and returns whether there were any. */
  hideInside(root: Element, withBlocks = true): boolean {
    const found = [...root.querySelectorAll('*')].filter(
      element => isWidget(element) || (withBlocks && isUnknownBlock(element)),
    );
    for (const element of found) if (root.contains(element)) element.replaceWith(this.createBox(element));
    return found.length > 0;
  }

  /** A box for the markup of one widget, ready to be put into the content. */
  createBoxFor(markup: string): Element {
    const root = parseInert(markup);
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
    for (const block of element.querySelectorAll(getBlockSelector())) removeMarkers(block);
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

  /** A box that was copied in this window gets its markup back untouched; one from elsewhere leaves what it holds. */
  private rebuildBoxes(root: Element): boolean {
    const boxes = root.querySelectorAll(BOX_SELECTOR);
    for (const box of boxes) {
      const original = parseInert(this.getMarkup(box) ?? '').firstElementChild;
      box.replaceWith(...(original ? [original] : box.childNodes));
      original?.replaceWith(this.createBox(original));
    }
    return boxes.length > 0;
  }

  private restoreInside(root: Element) {
    for (const box of root.querySelectorAll(BOX_SELECTOR))
      box.replaceWith(...parseInert(this.getMarkup(box) ?? '').childNodes);
  }

  /** On the clipboard a box stays around its markup, which pasting runs through the allow-list. */
  restore(html: string, keepBoxes = false): string {
    if (!html.includes(KEY_ATTRIBUTE)) return html;
    const root = parseInert(html);
    if (keepBoxes)
      for (const box of root.querySelectorAll(BOX_SELECTOR)) {
        const markup = this.getMarkup(box) ?? '';
        copied.set(getKey(box), markup);
        box.innerHTML = markup;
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
