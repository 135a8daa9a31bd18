/** The frame around the editor's form: an overlay with a header on phones, a wide dialog on desktops. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { escapeText } from '~/foundation/app/markup';
import { Header } from '~/navigation/shell/header/Header';
import { HeaderTitle } from '~/navigation/shell/header/HeaderBar';
import { classNames } from '~/ui/util/classNames';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { AdminLinkHelper } from './AdminLinkHelper';
import './editorPage.css';

/**
 * Builds the surroundings of the editor form in one of two variants, chosen by `App.isMobile`. The
 * content elements are created for both; the constructor then either puts a header above them or
 * hands them to a dialog. Save and close events go straight to the caller's callbacks, and the
 * frame holds no editing state. `dispose` takes down whichever variant exists.
 */
const { createEl } = domUtil;

interface FrameOptions {
  title: string;
  /** Pages can be wide, and then need a wider dialog. */
  isPage: boolean;
  saveText: string;
  fullEditorLink?: string;
  onSave(event?: Event): void;
  onClose(event?: Event): void;
  /** Called when the dialog has faded out. */
  onHide(): void;
}

export class EditorFrame {
  /**
   * Field initializers run in order and before the constructor body: `content` needs `widget` as
   * its parent, `scroller` needs `content`, and the constructor places the widget.
   */
  readonly widget = createEl('div', classNames('editor', App.isMobile && 'slide-bottom page'));
  readonly content = createEl(
    'div',
    classNames('page-content', App.isMobile && 'scrolling'),
    null,
    null,
    this.widget,
  );
  readonly scroller = createEl('div', 'scroller', null, null, this.content);
  /**
   * Set on phones only, as `dialog` is on desktops only. `EditorPage` tells the variants apart by
   * whether `dialog` exists.
   */
  readonly header?: HTMLElement;
  readonly dialog?: Dialog;
  /** Null in the component header, whose button stays enabled and explains why a form is blocked. */
  readonly saveButton: HTMLElement | null;
  private readonly headerRef?: Header;

  constructor(options: FrameOptions) {
    if (App.isMobile) {
      this.headerRef = createHeader(options);
      this.header = this.headerRef.getWidget();
      this.widget.prepend(this.header);
      // The headings below the form start at level 3, to match the desktop dialog.
      this.header.querySelector('h1')?.setAttribute('aria-level', '2');
      // The save button among the header's JSX children has no `right` class, so this does not
      // match it.
      this.saveButton = this.header.querySelector('button.right');
    } else {
      this.dialog = openDialog(options, this.widget);
      this.saveButton = this.dialog.widget.querySelector('.ok-button');
    }
  }

  dispose() {
    // Hiding starts the fade-out, while the form's widget is detached immediately. The optional
    // calls skip the parts of the other variant.
    this.dialog?.hide();
    this.widget.remove();
    this.headerRef?.dispose();
  }
}

function createHeader({ title, saveText, onSave, onClose }: FrameOptions) {
  const closeText = we.i18n.get('close');
  // Texts and actions are given twice, as button descriptions and as JSX children, so a change to
  // one belongs in the other too.
  return new Header({
    type: 'header-editor',
    title: { text: title },
    buttons: [
      { type: 'left custom header-button-editor-close', text: closeText, action: onClose },
      { type: 'right custom header-button-editor-save', text: saveText, label: saveText, action: onSave },
    ],
    withLogo: false,
    asOverlay: true,
    children: (
      <>
        <button
          type="button"
          className="header-button header-button-editor-close"
          aria-label={closeText}
          onClick={event => onClose(event.nativeEvent)}
        >
          {closeText}
        </button>
        <HeaderTitle title={title} />
        <button
          type="button"
          className="header-button header-button-editor-save"
          onClick={event => onSave(event.nativeEvent)}
        >
          {saveText}
        </button>
      </>
    ),
  });
}

function openDialog(
  { title, isPage, saveText, fullEditorLink, onSave, onClose, onHide }: FrameOptions,
  content: Node,
) {
  // The callbacks decide when the dialog closes, because closing may first have to ask about
  // unsaved changes. Title and save text are escaped here but not in `createHeader`, where JSX
  // treats them as plain text.
  const dialog = new Dialog(
    {
      type: 'confirm',
      headline: escapeText(title),
      content,
      cancelButtonText: we.i18n.get('editor.action.cancel'),
      okButtonText: escapeText(saveText),
      cssClass: classNames('wide editor-dialog sticky-container', isPage && 'page-editor-dialog'),
      nativeUI: false,
      autoHide: false,
      // Pressing Enter in the title must not publish.
      submitByButton: true,
      onHide,
    },
    event => onSave(event),
    event => onClose(event),
  );
  const { _inner: inner } = dialog;
  if (fullEditorLink) AdminLinkHelper.addFullEditorLink(inner, fullEditorLink);
  // `transitionend` bubbles, so the first transition to finish in the box or in an element within
  // it adds the class; `once` then removes the listener.
  inner.addEventListener('transitionend', () => inner.classList.add('clean'), { once: true });
  return dialog;
}
