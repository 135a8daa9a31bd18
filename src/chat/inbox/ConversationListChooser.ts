/** The desktop's drop-down that switches between inbox and archive. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { createTextEl } from '~/ui/util/elements';
import { DropDown } from './DropDown';

/** These are also the names of the chat installation's list actions. */
export type ListName = 'inbox' | 'archive';

/**
 * The list name is part of the text key, so a new ListName needs a text of its own.
 */
export const getListTitle = (list: ListName) => we.i18n.get(`widget.chat.inbox.conversation-chooser.${list}`);

const createItem = (value: ListName) => ({
  value,
  selected: false,
  // A getter, because the items are created when the module loads; the text is looked up only when
  // a title is read.
  get title() {
    return getListTitle(value);
  },
});

type ChooserItem = ReturnType<typeof createItem>;

interface ChooserOptions {
  selected: ListName;
  onChange?(value: ListName): void;
  parent?: Element;
}

export class ConversationListChooser {
  /**
   * These objects are shared by all choosers, including their selected flags, so marking an item
   * in one instance changes what another renders next.
   */
  static readonly SELECT_ITEMS = { INBOX: createItem('inbox'), ARCHIVE: createItem('archive') };

  readonly widget: HTMLElement;
  private readonly dropDown: DropDown<ChooserItem>;

  constructor(private readonly options: ChooserOptions) {
    // Done before the drop-down is created, which receives the same item objects and needs their
    // flags to be right when it renders them.
    this.markSelected(options.selected);
    this.widget = domUtil.createEl('div', 'conversation-list-chooser', null, null, options.parent);
    this.dropDown = new DropDown({
      title: getListTitle(options.selected),
      classes: ['filters'],
      parent: this.widget,
      closeTarget: document.body,
      items: Object.values(ConversationListChooser.SELECT_ITEMS),
      getItemFragment: item => this.renderItem(item),
      // Closes the list first and then changes the selection. Both steps use this.dropDown, which
      // is assigned only once the constructor has returned.
      onSelect: item => {
        this.dropDown.toggle(false);
        // Reads back the data-value that renderItem has written; the cast relies on it being a
        // ListName.
        this.changeSelection(item.dataset.value as ListName);
      },
    });
  }

  getWidget() {
    return this.widget;
  }

  /**
   * Updates flags and title before onChange, so the callback finds the chooser in its new state.
   * It also runs when the value is the current one.
   */
  changeSelection(value: ListName) {
    this.markSelected(value);
    this.dropDown.update({ title: getListTitle(value) });
    this.options.onChange?.(value);
  }

  /**
   * Only closes the drop-down; the widget stays in its parent until the owner removes it.
   */
  dispose() {
    this.dropDown.toggle(false);
  }

  /**
   * Sets each flag anew, so exactly one item is selected afterwards.
   */
  private markSelected(value: ListName) {
    for (const item of Object.values(ConversationListChooser.SELECT_ITEMS))
      item.selected = item.value === value;
  }

  /**
   * Takes the flag as it is at rendering time; an element that already exists does not follow
   * later changes.
   */
  private renderItem({ value, title, selected }: ChooserItem) {
    const item = domUtil.createEl('div', 'list-chooser-item', null, {
      'data-value': value,
      role: 'option',
      tabindex: 0,
      'aria-selected': selected,
      checked: selected ? '' : null,
    });
    item.append(createTextEl('label', '', title));
    return item;
  }
}

zura.deploy('trovane.ui.widget.ConversationListChooser', () => ConversationListChooser);
