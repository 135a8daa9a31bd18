/** Replaces the built-in chat when the backend has registered a chat micro-frontend. */
import { createElement } from 'react';
import { App } from '~/foundation/app/App';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { Installation } from '~/foundation/server/records';
import { MenuItemPage } from '~/navigation/pages/MenuItemPage';
import { chatServices } from './microFrontend/chatServices';
import { MicroFrontendChatView } from './microFrontend/MicroFrontendChatView';
import './microFrontend/microFrontend.css';

interface MicroFrontendChatOptions {
  installation?: Installation;
  /** The micro-frontend handles all paths below this one itself. */
  basePath: string;
  defaultConversation?: { id: string; kind: string };
}

export class MicroFrontendChatPage extends MenuItemPage {
  override id = 'chat';

  constructor(readonly options: MicroFrontendChatOptions) {
    super();
    this.installation = options.installation;
  }

  override get classNames() {
    return 'new-chat fills-window';
  }

  /** On a phone the micro-frontend replaces the page's header and content. */
  override renderComponent() {
    this.componentContainer = this.widget;
    super.renderComponent();
  }

  override renderError() {
    this.updateHeader();
    // Removes the header that is left in the element if the component root already exists.
    if (App.isMobile) this.header?.remove();
    return this.render();
  }

  render() {
    const view = createElement(MicroFrontendChatView, {
      name: 'chat',
      className: App.isMobile ? undefined : 'scroller',
      authContext: { userId: we.authMgr.getUser()?.id, installationId: this.installationID ?? '' },
      basePath: this.options.basePath,
      locale: we.i18n.getClientLanguage().locale,
      contentLocale: we.i18n.getLanguage()?.locale,
      useInformalLocale: !!App.getWhitelabelOption('useInformalLanguage'),
      defaultConversation: this.options.defaultConversation,
      canCreateNewConversations: we.authMgr.hasRight('CONTRIBUTE', this.installation?.rights),
      onChatChange: this.trackConversation,
      bridgeApi: globalThis.nativeBridgeOne ?? globalThis.nativeBridgeTwo,
      ...chatServices,
    });
    return App.isMobile ? view : createElement('div', { className: 'page-content' }, view);
  }

  private readonly trackConversation = (conversationID?: string) => {
    const ids = [this.menuItemID, conversationID].filter(id => id !== undefined && id !== null);
    ActivityTracker.trackPageView(['content', 'chat', ...ids]);
  };
}
