/**
 * Widgets and content blocks that the editor cannot render would not survive its allow-list. This plugin shows each
 * as a box that can be moved, copied and deleted, and puts the stored markup back when the content is read.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { editorWidgetSelector } from '~/content/widgets/extractWidgets';
import { createTextEl } from '~/ui/util/elements';
import { parseInert } from '~/ui/util/inertHtml';
import { sanitizeLinkElAttributes } from '~/ui/util/ui/links';
import { PluginName } from '../../constants';
import { getBlockSelector } from '../../contentBlocks';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import styles from './storedMarkup.css?inline';

const KEY_ATTRIBUTE = 'data-stored-markup';
const EXCERPT_LENGTH = 140;

const isWidget = (element: Element) => element.matches(editorWidgetSelector);
const isUnknownBlock = (element: Element) =>
  element instanceof HTMLElement && element.localName.includes('-') && !element.matches(getBlockSelector());

/** The markup is never shown, but what could run is not stored either. */
function disarm(root: Element) {
  for (const script of root.querySelectorAll('script')) script.remove();
  for (const element of [root, ...root.querySelectorAll('*')]) {
    const hasHandler = element.getAttributeNames().some(name => name.startsWith('on'));
    if (hasHandler || /script:/i.test(element.getAttribute('href') ?? '')) sanitizeLinkElAttributes(element);
  }
}

function getExcerpt(element: Element): string {
  const copy = element.cloneNode(true) as Element;
  for (const inner of copy.querySelectorAll('*')) inner.matches('style') ? inner.remove() : inner.after(' ');
  const title = element.getAttribute('data-widget-title') ?? element.getAttribute('widget-title');
  const text = (title || copy.textContent).replace(/\s+/g, ' ').trim();
  return text.length > EXCERPT_LENGTH ? `${text.slice(0, EXCERPT_LENGTH)}…` : text;
}

class StoredMarkupPlugin {
  /** By the key on the box. Kept outside the content, so that pasted markup cannot bring its own. */
  private readonly stored = new Map<string, string>();

  constructor(editor: Editor) {
    editor.contentStyles.push(styles);
    editor.on('BeforeSetContent', event => {
      // Web pages have custom elements of their own; pasted ones are left to the allow-list.
      if (event.format !== 'raw') event.content = this.hide(event.content, !event.selection);
    });
    editor.on('GetContent', event => {
      if (event.format === 'html' && !event.selection) event.content = this.restore(event.content);
    });
  }

  private hide(html: string, withBlocks: boolean): string {
    const root = parseInert(html);
    const found = [...root.querySelectorAll('*')].filter(
      element => isWidget(element) || (withBlocks && isUnknownBlock(element)),
    );
    for (const element of found) if (root.contains(element)) element.replaceWith(this.createBox(element));
    return found.length ? root.innerHTML : html;
  }

  private createBox(element: Element): Element {
    disarm(element);
    const key = Math.random().toString(36).slice(2);
    this.stored.set(key, element.outerHTML);
    const tag = element.parentElement?.closest('p, h1, h2, h3') ? 'span' : 'div';
    const box = createTextEl(tag, `stored-markup ${editorMarkup.nonEditable}`, '', { [KEY_ATTRIBUTE]: key });
    box.append(
      createTextEl('small', '', we.i18n.get('editor.field.rich-text.widget.stored')),
      getExcerpt(element),
    );
    return box;
  }

  private restore(html: string): string {
    if (!html.includes(KEY_ATTRIBUTE)) return html;
    const root = parseInert(html);
    for (const box of root.querySelectorAll(`[${KEY_ATTRIBUTE}]`))
      box.replaceWith(...parseInert(this.stored.get(box.getAttribute(KEY_ATTRIBUTE) ?? '') ?? '').childNodes);
    return root.innerHTML;
  }
}

export class StoredMarkupPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.storedMarkup;

  protected createPlugin() {
    return { init: (editor: Editor) => void new StoredMarkupPlugin(editor) };
  }
}
