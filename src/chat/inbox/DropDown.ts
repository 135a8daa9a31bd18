/** A button that opens a list of choices below it. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { createTextEl } from '~/ui/util/elements';

interface DropDownProps<T> {
  classes?: string[];
  items?: T[];
  title?: string;
  /** Unused: an empty list has a fixed text. */
  blankslate?: string;
}

interface DropDownOptions<T> extends DropDownProps<T> {
  /**
   * An item for which this returns nothing gets no row. If it returns a fragment with several
   * elements, only the last of them becomes a selectable item.
   */
  getItemFragment?(item: T): Element | DocumentFragment | undefined;
  /**
   * Gets the clicked element, not the T it was made from, so the fragment must carry whatever the
   * caller needs to recognise the choice. The list stays open until the caller closes it.
   */
  onSelect?(item: HTMLElement): void;
  parent?: Element | DocumentFragment;
  /** Clicks inside this element but outside the drop-down close the list. */
  closeTarget?: HTMLElement;
}

export class DropDown<T> {
  readonly widget: HTMLElement;
  private readonly button: HTMLButtonElement;
  private readonly list: HTMLElement;

  constructor(private readonly options: DropDownOptions<T> = {}) {
    this.widget = domUtil.createEl('div', 'dropdown', null, null, options.parent);
    const button = { type: 'button', 'aria-haspopup': true, 'aria-expanded': false };
    const list = { role: 'listbox', 'aria-orientation': 'vertical', tabindex: 0 };
    this.button = domUtil.createEl('button', 'neutral light clickable', null, button, this.widget);
    this.list = domUtil.createEl('div', 'dropdown-list', null, list, this.widget);
    this.button.addEventListener('click', () => this.toggle());
    this.widget.addEventListener('keydown', event => this.handleKey(event));
    // Listening on the list rather than on each item lets `update()` replace the items without
    // attaching anything again.
    domUtil.on(this.list, 'click', '.dropdown-item', (_event, item) =>
      options.onSelect?.(item as HTMLElement),
    );
    this.update();
  }

  getWidget() {
    return this.widget;
  }

  /**
   * The "open" class is the only record of the state, and the default argument inverts it.
   */
  toggle(open = !this.widget.classList.contains('open')) {
    // Without this, the focus would stay on an element of the closed list.
    if (!open && this.list.contains(document.activeElement)) this.button.focus();
    this.widget.classList.toggle('open', open);
    this.button.ariaExpanded = String(open);
    if (!open) return this.options.closeTarget?.removeEventListener('click', this.handleOutsideClick, true);
    // Capturing lets this run before handlers inside the target, even if those stop the event.
    // Opening twice does not register it twice, since the function is the same.
    this.options.closeTarget?.addEventListener('click', this.handleOutsideClick, true);
    this.list.scrollTop = 0;
    Accessibility.focusFirstDescendant(this.list);
  }

  /**
   * The props count for this call only. After `update({ items: ['x'] })`, a plain `update()` shows
   * the items of the constructor's options again. Classes accumulate, because old ones are not
   * removed.
   */
  update(props: DropDownProps<T> = {}) {
    const { classes = [], items = [], title = '' } = { ...this.options, ...props };
    this.widget.classList.add(...classes);
    this.button.textContent = this.button.ariaLabel = this.list.ariaLabel = title;
    this.list.replaceChildren();
    if (!items.length)
      this.list.append(createTextEl('div', 'dropdown-blankslate', we.i18n.get('MultiSelect.blankslate')));
    for (const item of items) {
      const content = this.options.getItemFragment?.(item);
      if (!content) continue;
      this.list.append(content);
      // Appending a fragment empties it, so its element has to be looked up in the list
      // afterwards.
      this.list.lastElementChild?.classList.add('dropdown-item');
    }
  }

  /**
   * A field, not a method, so that adding and removing the listener use the same bound function.
   */
  private readonly handleOutsideClick = ({ target }: Event) => {
    if (!this.widget.contains(target as Node)) this.toggle(false);
  };

  private handleKey(event: KeyboardEvent) {
    const item = (event.target as Element).closest('.dropdown-item');
    if (event.key === 'Escape') this.toggle(false);
    if (!item || (event.key !== 'ArrowDown' && event.key !== 'ArrowUp')) return;
    event.preventDefault();
    const neighbour = event.key === 'ArrowDown' ? item.nextElementSibling : item.previousElementSibling;
    // At either end there is no neighbour, and the focus stays where it is instead of wrapping
    // round.
    if (neighbour instanceof HTMLElement) neighbour.focus();
  }
}

zura.deploy('trovane.ui.widget.DropDown', () => DropDown);
