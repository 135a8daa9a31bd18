/** The desktop's drop-down that switches between inbox and archive. */
import { zura } from '~/foundation/app/zura';
import { createTextEl } from '~/ui/util/elements';
import { DropDown } from './DropDown';

/** Also the names of the chat installation's list actions. */
export type ListName = 'inbox' | 'archive';

export const getListTitle = (list: ListName) => we.i18n.get(`widget.chat.inbox.conversation-chooser.${list}`);

interface ChooserOptions {
  selected: ListName;
  onChange?(value: ListName): void;
  parent?: Element;
}

export class ConversationListChooser {
  static readonly SELECT_ITEMS = { INBOX: { value: 'inbox' }, ARCHIVE: { value: 'archive' } } as const;

  readonly widget: HTMLElement;
  private readonly dropDown: DropDown<{ value: ListName }>;
  private selected: ListName;

  constructor(private readonly options: ChooserOptions) {
    this.selected = options.selected;
    this.widget = domUtil.createEl('div', 'conversation-list-chooser', null, null, options.parent);
    this.dropDown = new DropDown({
      title: getListTitle(this.selected),
      classes: ['filters'],
      parent: this.widget,
      closeTarget: document.body,
      items: Object.values(ConversationListChooser.SELECT_ITEMS),
      getItemFragment: ({ value }) => this.renderItem(value),
      onSelect: item => {
        this.dropDown.toggle(false);
        this.changeSelection(item.dataset.value as ListName);
      },
    });
  }

  getWidget() {
    return this.widget;
  }

  changeSelection(value: ListName) {
    this.selected = value;
    this.dropDown.update({ title: getListTitle(value) });
    this.options.onChange?.(value);
  }

  dispose() {
    this.dropDown.toggle(false);
  }

  private renderItem(value: ListName) {
    const isSelected = value === this.selected;
    const item = domUtil.createEl('div', 'list-chooser-item', null, {
      'data-value': value,
      role: 'option',
      tabindex: 0,
      'aria-selected': isSelected,
      checked: isSelected ? '' : null,
    });
    item.append(createTextEl('label', '', getListTitle(value)));
    return item;
  }
}

zura.deploy('trovane.ui.widget.ConversationListChooser', () => ConversationListChooser);
