/** The header of the inbox: the switch between inbox and archive, and the button that starts a conversation. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ViewPage } from '~/navigation/pages/View';
import { Header, type HeaderButtonSpec } from '~/navigation/shell/header/Header';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { ConversationListChooser, getListTitle, type ListName } from './ConversationListChooser';

interface InboxHeaderOptions {
  page: ViewPage;
  list: ListName;
  onListChange(list: ListName): void;
  /** Undefined if the user may not start conversations. */
  onCreate?: () => void;
}

/**
 * Has two forms: a desktop gets an element with a chooser, a phone gets a header that is built
 * anew for each list. Both report a change through `onListChange`.
 */
export class InboxHeader {
  /**
   * Kept up to date only without a chooser; with one, it is just the initial selection.
   */
  private list: ListName;
  /**
   * Exists once `renderForBrowser()` has run, and thereby tells `select()` which form is in use.
   */
  private chooser?: ConversationListChooser;

  constructor(private readonly options: InboxHeaderOptions) {
    this.list = options.list;
  }

  /**
   * `Inbox` also comes here when it switches lists by itself, so that header and list agree. A
   * chooser takes over completely, as it was given the same callback.
   */
  select(list: ListName) {
    if (this.chooser) return this.chooser.changeSelection(list);
    this.list = list;
    // The title is fixed when a header is built, so the new list must be stored first and the
    // header replaced.
    this.renderForMobile();
    this.options.onListChange(list);
  }

  renderForBrowser(): HTMLElement {
    const { onListChange, onCreate } = this.options;
    const header = domUtil.createEl('div', 'header');
    this.chooser = new ConversationListChooser({
      selected: this.list,
      onChange: onListChange,
      parent: header,
    });
    // Without the callback there is no button at all, rather than a disabled one.
    if (onCreate) {
      const label = we.i18n.get('widget.chat.conversation.create.label');
      const button = createTextEl('button', 'light no-styles we-icon create-conversation', IconChar.edit2, {
        type: 'button',
        'aria-label': label,
        title: label,
      });
      button.addEventListener('click', onCreate);
      header.append(button);
    }
    return header;
  }

  /** Replaces the page's own header. */
  renderForMobile(): HTMLElement {
    const { page, onCreate } = this.options;
    const header = new Header({
      type: 'dropdown-title-header',
      title: { text: getListTitle(this.list), action: () => this.openListDialog() },
      buttons: [...page._getHeaderButtons(), ...(onCreate ? [this.getCreateButton(onCreate)] : [])],
      withLogo: !page._asOverlay,
      asOverlay: !!page._asOverlay,
      bypassComponent: true,
    });
    const widget = header.getWidget();
    widget.classList.add('inbox-header');
    // Pressing the title opens a dialog, so it is announced as a button with a pop-up and can be
    // reached with the keyboard.
    const title = widget.querySelector<HTMLElement>('h1 > .title-span');
    if (title) Object.assign(title, { role: 'button', tabIndex: 0, ariaHasPopup: 'listbox' });

    // The old header has to go before the page's references are overwritten, since nothing else
    // here leads to it.
    page._headerRef?.dispose();
    page.header?.remove();
    page._headerRef = header;
    page.header = widget;
    page.widget?.prepend(widget);
    return widget;
  }

  /**
   * The phone's header is not disposed of here, because the page holds it in `_headerRef`.
   */
  dispose() {
    this.chooser?.dispose();
  }

  private getCreateButton(action: () => void): HeaderButtonSpec {
    // An overlay overrides the platform: on iOS the button is on the left, but in an overlay it is
    // on the right there too.
    let place = App.isIOS ? 'left' : 'right right-2';
    if (this.options.page._asOverlay) place = 'right';
    return {
      type: `create-conversation we-icon ${place}`,
      text: IconChar.edit2,
      label: we.i18n.get('widget.chat.conversation.create.label'),
      action,
    };
  }

  private openListDialog() {
    const items = Object.values(ConversationListChooser.SELECT_ITEMS).map(({ value, title }) => ({
      id: value,
      text: title,
      classes: value === this.list ? ['active-conversation-item'] : [],
    }));
    const headline = we.i18n.get('menu.chat');
    new Dialog({ type: 'select', cssClass: 'direct-chat-actions', headline, items }, (_event, list) => {
      // Choosing the current list again changes nothing and spares rebuilding the header.
      if (list !== this.list) this.select(list as ListName);
    });
  }
}
