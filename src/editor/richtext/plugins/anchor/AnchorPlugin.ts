/** Lets editors of content pages give an element an id, to which links can lead. */

import type { Editor } from 'hugerte';
import type { Markup } from '~/foundation/app/markup';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { getWebURL } from '~/foundation/server/session/branch';
import { parseInert } from '~/ui/util/inertHtml';
import { PluginName } from '../../constants';
import { getField } from '../../editorOptions';
import { moveCaretToEdge } from '../../moveCaretAfter';
import { getBlock } from '../../regions';
import { swallow } from '../../rules/swallow';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import type { AnchorValues } from './AnchorForm';
import { renderOverlayMenuMarkup } from './AnchorOverlayMenu';
import {
  ANCHOR_SELECTOR,
  copyAnchorLink,
  getAnchorElements,
  getAnchorText,
  MENU_CLASS,
  removeOverlayMenus,
} from './anchors';
import { keepAnchorsValid, removeAnchorFromElement } from './keepAnchorsValid';
import styles from './overlayMenu.css?inline';

/**
 * Adds a toolbar button and small in-text menus for setting, editing, copying and removing ids.
 * The menus are real nodes in the editor's body, so they are rebuilt after content changes and
 * taken out before serialization and while certain keys are handled. Toolbar and menu both lead to
 * showModal, whose dialog reports to save and afterwards to continueTyping.
 */
const editingKeys = ['Backspace', 'Delete', 'Enter', 'End', 'ArrowLeft', 'ArrowRight'];
/**
 * Covers InsertUnorderedList and InsertOrderedList in any letter case. The menus are rebuilt after
 * these commands.
 */
const formatCommands = /^(mceBlockQuote|mceToggleFormat|Insert(Uno|O)rderedList)$/i;

class AnchorPlugin {
  private readonly urlPrefix: string;
  private contextMenu?: Markup;

  constructor(private readonly editor: Editor) {
    const link = getField(editor).options.contentPageLink ?? '';
    // A link without a protocol gets the web URL in front: "/team" and the id "jobs" are copied as
    // the web URL followed by "/team#jobs".
    this.urlPrefix = /^https?:/.test(link) ? link : getWebURL() + link;
    this.initPluginHandler();
  }

  private initPluginHandler() {
    const { editor } = this;
    editor.contentStyles.push(styles);
    editor.ui.registry.addToggleButton('anchor', {
      icon: 'anchor',
      tooltip: we.i18n.get('editor.field.rich-text.plugin.anchor.button.hint'),
      onAction: () => this.openConfigDialog(),
      onSetup: button => {
        const update = ({ element }: { element: Element }) => {
          button.setEnabled(this.isValidAnchorElement(element));
          // Also active deeper inside an anchor, for example in bold text of a heading with an id.
          button.setActive(!!element.closest(ANCHOR_SELECTOR));
        };
        editor.on('NodeChange', update);
        return () => editor.off('NodeChange', update);
      },
    });

    keepAnchorsValid(editor);
    editor.on('SetContent change undo redo', () => this.renderAllContextMenus());
    editor.on('ExecCommand', ({ command }) => {
      if (formatCommands.test(command)) this.renderAllContextMenus();
    });
    // The menu is at the end of its element, where these keys would affect it instead of the text.
    editor.on('keydown', ({ key }) => {
      if (editingKeys.includes(key)) removeOverlayMenus(editor.getBody());
    });
    editor.on('keyup', ({ key }) => {
      if (editingKeys.includes(key)) this.renderAllContextMenus();
    });
    editor.on('PreProcess', ({ node }) => removeOverlayMenus(node));
    editor.on('dblclick', ({ target }) => {
      if ((target as Element).matches(ANCHOR_SELECTOR))
        void copyAnchorLink(this.urlPrefix, (target as Element).id);
    });
    // Otherwise the editor would select the menu as a block.
    editor.on('mousedown click', event => {
      const target = event.target as Element;
      // The menu is appended to its anchor, so its parent is the element to act on. Both events
      // are swallowed, but the action runs on click alone and so happens once.
      const anchor = target.closest(`.${MENU_CLASS}`)?.parentElement;
      if (!anchor) return;
      swallow(event);
      if (event.type === 'click') this.runMenuAction(target, anchor);
    });
  }

  /**
   * The target must be the button itself, because matches() ignores ancestors. A click between the
   * buttons does nothing.
   */
  private runMenuAction(button: Element, anchor: HTMLElement) {
    if (button.matches(`.${MENU_CLASS}-copy-button`)) void copyAnchorLink(this.urlPrefix, anchor.id);
    else if (button.matches(`.${MENU_CLASS}-edit-button`)) void this.showModal(true, anchor);
    else if (button.matches(`.${MENU_CLASS}-delete-button`))
      this.editor.undoManager.transact(() => removeAnchorFromElement(anchor));
  }

  private isValidAnchorElement(element: Element): boolean {
    return element !== this.editor.getBody() && !getBlock(element);
  }

  private openConfigDialog() {
    const node = this.editor.selection.getNode();
    if (!this.isValidAnchorElement(node)) return;
    // An enclosing anchor wins over the selected node, so the dialog edits it instead of nesting a
    // second one.
    const anchor = node.closest<HTMLElement>(ANCHOR_SELECTOR);
    // Images and line breaks cannot contain the anchor's text.
    const standsForParent = node.matches('p > img, br');
    // The order is existing anchor, then parent, then the node itself. An image directly in a
    // paragraph without ids thus gives the id to the paragraph.
    void this.showModal(!!anchor, anchor ?? ((standsForParent && node.parentElement) || node));
  }

  private async showModal(isEdit: boolean, element: HTMLElement) {
    const { editor, urlPrefix } = this;
    const module = await import('./showAnchorDialog').catch(reportLoadFailure);
    // The editor may have been removed while the module was loading.
    if (editor.removed) return;
    const initialValues = { id: element.id, text: getAnchorText(element) };
    // The element's own id is left out of usedIds, so that keeping it does not count as a
    // duplicate.
    module?.showAnchorDialog({
      isEdit,
      initialValues,
      urlPrefix,
      usedIds: getAnchorElements(editor)
        .filter(other => other !== element)
        .map(({ id }) => id),
      // The dialog submits before it closes, so save has already run when continueTyping compares
      // the texts.
      onSubmit: values => editor.removed || this.save(element, values, initialValues),
      onAfterClose: () => editor.removed || this.continueTyping(element, initialValues.text),
    });
  }

  /** Places the caret where it was, or at the end of a changed text. */
  private continueTyping(element: HTMLElement, formerText: string) {
    const { editor } = this;
    editor.focus();
    const isInside = element.contains(editor.selection.getRng().startContainer);
    // The caret stays if it is still inside and the text is unchanged. If the element has left the
    // document, there is no place to move to.
    if (!element.isConnected || (isInside && getAnchorText(element) === formerText)) return;
    // Without the menus, the end of the element is the end of its text. They return once the caret
    // is placed.
    removeOverlayMenus(editor.getBody());
    moveCaretToEdge(editor, element, false);
    this.renderAllContextMenus();
  }

  private save(element: HTMLElement, { id, text }: AnchorValues, initial: AnchorValues) {
    if (id === initial.id && text === initial.text) return;
    this.editor.undoManager.transact(() => {
      element.id = id;
      // Direct child images are kept and moved to the front; everything else gives way to one text
      // node. An image followed by "Old" and a bold "name" becomes the image and "New". If only
      // the id changes, inline formatting survives.
      if (text !== initial.text) element.replaceChildren(...element.querySelectorAll(':scope > img'), text);
    });
  }

  private renderContextMenu(element: HTMLElement) {
    this.contextMenu ??= renderOverlayMenuMarkup();
    const canHoldMenu = this.editor.schema.isValidChild(element.localName, 'span') && !getBlock(element);
    // Parsed anew for each element, because append moves the nodes out of the parsed root.
    if (canHoldMenu) element.append(...parseInert(this.contextMenu).childNodes);
  }

  private renderAllContextMenus() {
    // Menus are no edits by the user, so they must not create undo levels. Removing all of them
    // first prevents doubled menus.
    this.editor.undoManager.ignore(() => {
      removeOverlayMenus(this.editor.getBody());
      for (const element of getAnchorElements(this.editor)) this.renderContextMenu(element);
    });
  }
}

export class AnchorPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.anchor;

  protected createPlugin() {
    return { init: (editor: Editor) => void new AnchorPlugin(editor) };
  }
}
