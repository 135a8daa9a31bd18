/** Shown instead of the chat to a user who has opted out of it. */
import { createElement } from 'react';
import { MenuItemPage } from '~/navigation/pages/MenuItemPage';
import { ChatOptOut } from './ChatOptOut';

export class ChatDeactivatedPage extends MenuItemPage {
  override id = 'chat';

  render() {
    return createElement(ChatOptOut);
  }

  override renderError() {
    return this.render();
  }
}
