/** The elements around a rich-text field's editor: headline, loading placeholder and error message. */
import type { Editor } from 'hugerte';
import { domUtil } from '~/foundation/app/domUtil';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { renderFieldFrame } from '../fields/renderFieldFrame';
import { getDefinedBlockNames, isStillRendering } from './contentBlocks';
import type { RichTextFieldOptions } from './RichTextFieldOptions';
import './richTextField.css';

/**
 * Twelve random base-36 digits keep the ids of several fields on one page apart. The prefix makes
 * each id start with a letter.
 */
const createEditorId = () =>
  `mce_${Array.from({ length: 12 }, () => Math.floor(Math.random() * 36).toString(36)).join('')}`;

/**
 * In milliseconds. The content appears after this time even if a block is still rendering.
 */
const RENDERING_TIME = 1000;

/**
 * Hides the content until widgets and blocks have rendered, which show raw markup until then. Plain text is visible
 * immediately.
 */
function hideWhileRendering(editor: Editor) {
  // Opacity, unlike `display: none`, keeps the layout, so the content's height can still be
  // measured while it is hidden.
  const body = editor.getBody();
  if (!isStillRendering(body.innerHTML, getDefinedBlockNames(editor))) return;
  body.style.opacity = '0';
  setTimeout(() => body.style.removeProperty('opacity'), RENDERING_TIME);
}

/**
 * The constructor builds the frame with a textarea in it. `adoptEditor` needs an editor that
 * already has its container and body, because it changes both.
 */
export class RichTextView {
  readonly container: HTMLElement;
  /** Reserves the editor's space until the editor replaces it. */
  readonly textarea: HTMLTextAreaElement;

  constructor(parent: HTMLElement, options: RichTextFieldOptions) {
    const { container, headline } = renderFieldFrame(parent, options);
    this.container = container;
    container.classList.add('rich-text-field');
    if (options.contentMode) container.dataset.contentMode = options.contentMode;
    if (headline) container.classList.add('with-headline');
    if (headline && options.tooltip) {
      headline.classList.add('with-tooltip');
      const help = domUtil.createEl('span', 'help tooltip-parent', null, { tabindex: 0 }, headline);
      help.append(createIcon(IconChar.help), createTextEl('p', 'tooltip', options.tooltip));
    }
    // The label is chosen with `||`, so an empty headline or placeholder also falls through to the
    // general text.
    const attributes = {
      id: createEditorId(),
      placeholder: options.placeholder ?? '',
      tabindex: 0,
      disabled: '',
      'aria-label': options.headline || options.placeholder || we.i18n.get('editor.rich-text.content'),
    };
    const className = `editor-field-textarea editor-${options.slug}`;
    this.textarea = domUtil.createEl('textarea', className, null, attributes, container);
    // Expects the default height to be filled in already: 400 becomes "400px", whereas
    // "undefinedpx" would be ignored as invalid CSS.
    this.textarea.style.height = `${options.minHeight}px`;
  }

  adoptEditor(editor: Editor) {
    editor.getContainer().classList.add('editor-field-richtext');
    // The frame takes the textarea's place in the tab order.
    if (editor.iframeElement) editor.iframeElement.tabIndex = this.textarea.tabIndex;
    hideWhileRendering(editor);
    // The toolbar is rendered by a later handler of the same event.
    queueMicrotask(() => this.nameButtons(editor));
  }

  /**
   * Sets `data-type` to the icon a button was registered with, or to the button's own name if it
   * has none, for example for menus that are not in `buttons`.
   */
  private nameButtons(editor: Editor) {
    const { buttons } = editor.ui.registry.getAll();
    for (const button of this.container.querySelectorAll<HTMLElement>('.tox-toolbar [data-mce-name]')) {
      const name = button.dataset.mceName ?? '';
      button.dataset.type = buttons[name]?.icon ?? name;
    }
  }

  setInvalid(isInvalid: boolean) {
    this.container.classList.toggle('invalid', isInvalid);
  }

  /**
   * The textarea stays in place below the message, so a retry can still use it. The message is
   * removed before `retry` runs, so a second failure shows one message, not two.
   */
  showLoadFailure(error: unknown, retry: () => void) {
    reportLoadFailure(error);
    const message = domUtil.createEl('div', 'editor-field-failure');
    const button = createTextEl('button', 'light neutral', we.i18n.get('error.page.button'), {
      type: 'button',
    });
    button.addEventListener('click', () => {
      message.remove();
      retry();
    });
    message.append(createTextEl('p', '', we.i18n.get('editor.field.rich-text.load-failed')), button);
    this.textarea.before(message);
  }

  dispose() {
    this.container.remove();
  }
}
