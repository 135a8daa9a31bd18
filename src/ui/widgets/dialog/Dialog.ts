/**
 * The app's modal dialog: it shows a message, a question or a choice, or on a desktop a whole screen. It opens when
 * constructed and closes with `hide`; it cannot be opened again.
 */
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { parseInternalLink } from '../../util/ui/links';
import { openLink } from '../../util/ui/openLink';
import { addHistoryEntry, dropHistoryEntry } from './dialogHistory';
import { centerDialogContents, watchLayout } from './dialogLayout';
import type { DialogItem, DialogOptions } from './dialogOptions';
import { focusTrapKeyHandler, rememberFocus } from './focusTraps';
import { HotkeyRegistry } from './HotkeyRegistry';
import { acquireScrollLock } from './lockBodyScroll';
import { canBeNative, showNativeDialog } from './nativeDialog';
import { type OpenDialog, registerDialog } from './openDialogs';
import { type DialogElements, renderDialog, renderItems } from './renderDialog';
import './dialog.css';

export type { DialogItem, DialogOptions } from './dialogOptions';

const TRANSITION = 300;
/** How long (ms) an unasked dialog ignores the pointer: the press was meant for what was there before. */
const SHIELD_DURATION = 500;

type OnOk = (event?: Event, itemId?: string) => unknown;
type OnCancel = (event?: Event) => unknown;

export class Dialog implements OpenDialog {
  readonly widget: HTMLElement;
  readonly _inner: HTMLElement;
  readonly options: DialogOptions;
  private readonly elements: DialogElements;
  private items: DialogItem[];
  private isOpen = true;
  private hasConfirmed = false;
  /** A drag that only ends outside the box, for example when selecting text, does not count as a click there. */
  private pressedBeside = false;
  private focusTrap?: ReturnType<typeof Accessibility.trapFocus>;
  /** Functions that undo the changes to the page, in the order in which to call them. */
  private readonly release: (() => void)[] = [];

  constructor(
    options: DialogOptions = {},
    private readonly onOk?: OnOk,
    private readonly onCancel?: OnCancel,
  ) {
    this.options = options;
    this.items = options.items ?? [];
    this.elements = renderDialog(options);
    this.widget = this.elements.widget;
    this._inner = this.elements.inner;
    if (canBeNative(options)) void this.showNatively();
    else this.show();
  }

  /**
   * Confirms the dialog like the OK button. Does nothing while the dialog is closing, so that a second press has no
   * effect.
   */
  _positive = (event?: Event, itemId?: string) => {
    if (!this.isOpen) return;
    this.hasConfirmed = true;
    const answer = this.onOk?.(event, itemId);
    if (this.options.autoHide !== false || !this.onOk) this.hide();
    return answer;
  };

  cancel = (event?: Event) => {
    if (!this.isOpen || this.options.isSending) return;
    this.onCancel?.(event);
    if (this.options.autoHide !== false || !this.onCancel) this.hide();
  };

  hide = () => {
    if (!this.isOpen) return;
    this.isOpen = false;
    for (const undo of this.release) undo();
    const isUnanswered = this.options.okButton === false && this.isAlert && !this.hasConfirmed;
    if (isUnanswered) this.onOk?.();

    this.widget.classList.remove('open');
    const finish = () => {
      this.widget.remove();
      this.options.onHide?.();
    };
    if (this.options.noAnimations || !this.widget.isConnected) finish();
    else setTimeout(finish, TRANSITION);
  };

  /** Centres the dialog again after its content has changed. */
  recalcPos = () => centerDialogContents([this]);

  renderListItems = (items: DialogItem[]) => {
    this.items = items;
    if (this.elements.list) renderItems(this.elements.list, items);
    this.recalcPos();
  };

  trapFocus = () => {
    this.focusTrap ??= Accessibility.trapFocus(this.widget);
  };

  untrapFocus = () => {
    Accessibility.untrapFocus(this.focusTrap);
    this.focusTrap = undefined;
  };

  private get isAlert() {
    return (this.options.type ?? 'alert') === 'alert';
  }

  private show() {
    const { options, widget } = this;
    const returnFocus = rememberFocus(widget);
    document.body.append(widget);
    this.release.push(
      registerDialog(this),
      watchLayout(this),
      acquireScrollLock(),
      dropHistoryEntry,
      this.untrapFocus,
      returnFocus,
    );
    addHistoryEntry(this);
    this.recalcPos();
    this.listen();

    if (options.isUnasked) this.ignorePointer();
    if (options.noAnimations) widget.classList.add('no-animations');
    else widget.getBoundingClientRect();
    widget.classList.add('open');
    if (options.preventFocus) return;
    this.trapFocus();
    this.getFirstFocus().focus({ preventScroll: true });
  }

  private ignorePointer() {
    this.widget.classList.add('ignores-pointer');
    setTimeout(() => this.widget.classList.remove('ignores-pointer'), SHIELD_DURATION);
  }

  private async showNatively() {
    const answer = await showNativeDialog(this.options);
    if (answer) this._positive(undefined, answer.itemId);
    else this.cancel();
  }

  private listen() {
    const { okButton, cancelButton, closeButton, list } = this.elements;
    okButton?.addEventListener('click', event => void this._positive(event));
    cancelButton?.addEventListener('click', this.cancel);
    closeButton?.addEventListener('click', this.dismiss);
    list?.addEventListener('click', this.chooseItem);
    this.widget.addEventListener('pointerdown', event => {
      this.pressedBeside =
        event.target === this.widget &&
        event.offsetX < this.widget.clientWidth &&
        !this.widget.classList.contains('ignores-pointer');
    });
    // Otherwise the press would take the focus from the box.
    this.widget.addEventListener('mousedown', event => {
      if (this.widget.classList.contains('ignores-pointer')) event.preventDefault();
    });
    this.widget.addEventListener('click', this.handleClickBeside);
    this.widget.addEventListener('keydown', this.handleEnter);
    this.widget.addEventListener(
      'keydown',
      event => this.focusTrap && focusTrapKeyHandler(this.widget, event),
    );
    const hotkey = HotkeyRegistry.add('esc', this.dismiss);
    this.release.push(() => HotkeyRegistry.remove(hotkey));
  }

  /** Called when the user closes the dialog without answering. */
  private dismiss = () => {
    if (!this.options.preventHide) this.cancel();
  };

  private chooseItem = (event: Event) => {
    const entry = (event.target as Element).closest('.item');
    const item = this.items.find(({ id }) => id === entry?.getAttribute('select-item-id'));
    if (!this.isOpen || !item || entry?.classList.contains('disabled')) return;
    item.onclick?.(event);
    const answer = this._positive(event, item.id);
    if (!item.link || answer === false || event.defaultPrevented) return;
    const path = parseInternalLink(null, item.link);
    if (path && globalThis.NavigationMgr) {
      event.preventDefault();
      NavigationMgr.goTo(path);
    } else openLink({}, event);
  };

  /**
   * A click outside the box closes dialogs with only text, but not those that contain a screen or the user's input.
   */
  private handleClickBeside = (event: MouseEvent) => {
    const isText = !this.options.content || typeof this.options.content === 'string';
    if (isText && this.pressedBeside && event.target === this.widget) this.dismiss();
  };

  private handleEnter = (event: KeyboardEvent) => {
    const { okButton } = this.elements;
    if (event.key !== 'Enter' || event.defaultPrevented || event.isComposing || this.options.submitByButton)
      return;
    const field = (event.target as Element).closest('input');
    if (!field || field.form || !okButton || okButton.hasAttribute('disabled')) return;
    event.preventDefault();
    okButton.click();
  };

  /**
   * The first field, otherwise the button that does no harm. If the content is not just text, the box itself, so that
   * it is read from the start.
   */
  private getFirstFocus(): HTMLElement {
    const { inner, okButton, cancelButton } = this.elements;
    if (this.options.isUnasked) return inner;
    const field = we.touch
      ? null
      : inner.querySelector<HTMLElement>('input:not([type=hidden],:disabled), textarea');
    if (field) return field;
    if (this.options.content && typeof this.options.content !== 'string') return inner;
    const isHarmful = okButton?.classList.contains('negative');
    return (isHarmful ? cancelButton : okButton) ?? inner;
  }
}

declare global {
  interface WeUiWidget {
    Dialog?: typeof Dialog;
  }
}
export default Dialog;
zura.deploy('we.ui.widget.Dialog', () => Dialog);
