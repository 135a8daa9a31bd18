/** The content of the chat page: the inbox and, in the full view, the open conversation beside it. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Inbox, type InboxOptions } from './inbox/Inbox';

/**
 * `conversationID` reaches the inbox as `activeConversation`, so callers can't pass that option
 * themselves.
 */
interface ChatWidgetOptions extends Omit<InboxOptions, 'activeConversation' | 'defaultList'> {
  conversationID?: string;
  view: 'full' | 'slim';
}

export class ChatWidget {
  readonly inbox: Inbox;
  readonly widget = domUtil.createEl('div', 'chat-widget');

  constructor({ view, conversationID, ...options }: ChatWidgetOptions) {
    // Checked before the inbox is built, so a missing installation fails here and leaves nothing
    // to dispose.
    if (!options.installation?.id) throw new Error('The "installation" is required!');
    this.inbox = new Inbox({ ...options, activeConversation: conversationID });
    if (view === 'full') {
      this.widget.classList.add('full');
      this.widget.append(this.inbox.getConversationWidget());
    }
    // Prepending puts the inbox in front of the conversation, which the full view has already
    // appended.
    this.widget.prepend(this.inbox.getWidget());
  }

  getWidget() {
    return this.widget;
  }

  getHeader(): HTMLElement {
    return this.inbox._renderHeader();
  }

  showConversation(id?: string) {
    // Without an id, a phone ignores the call, while on other devices the undefined id goes on to
    // the inbox.
    if (id || !App.isMobile) this.inbox.showConversation(id);
  }

  refresh() {
    this.inbox.refresh();
  }

  dispose() {
    this.inbox.dispose();
    this.widget.remove();
  }
}

declare global {
  interface WeUiWidget {
    Chat?: typeof ChatWidget;
    chatcomponents?: ChatComponents;
  }
}
zura.deploy('we.ui.widget.Chat', () => ChatWidget);
