/** The chat: the branch's micro-frontend if there is one, otherwise the app's own. */
import { App } from '~/foundation/app/App';
import type { Page } from '../page';
import { MicroFrontendRegistry } from './MicroFrontendRegistry';
import { type ContentPath, pathOf, type Visit } from './Visit';

export async function chatRules(visit: Visit, content: ContentPath): Promise<boolean> {
  const { show } = visit;
  const { id, idParameter, address, rest } = content;

  if (we.authMgr.isChatOptOut()) {
    // On phones this page stays below the settings, where the chat can be switched on. Back then needs the registry.
    if (App.isMobile) void MicroFrontendRegistry.load();
    const { ChatDeactivatedPage } = await import('~/chat/ChatDeactivatedPage');
    return show(new ChatDeactivatedPage(), idParameter, pathOf(address, rest[0]));
  }
  // Without the registry, the app's own chat has opened. It is not replaced while somebody uses it.
  const isOwnOpen = !MicroFrontendRegistry.get() && NavigationMgr.isPageShown(['chat', 'conversation']);
  if (!isOwnOpen && (await MicroFrontendRegistry.load()).chat) {
    const { MicroFrontendChatPage } = await import('~/chat/MicroFrontendChatPage');
    const [kind, conversationID] = rest;
    const page = new MicroFrontendChatPage({
      basePath: pathOf('/content/chat', id),
      defaultConversation: conversationID ? { id: conversationID, kind } : undefined,
    });
    return show(page, idParameter, conversationID ? pathOf(address, kind, conversationID) : address);
  }
  return openOwnChat(visit, content);
}

/**
 * Opens a conversation within its chat. If no chat in the menu contains it, phones show it as a separate page, and
 * desktops go to the home page.
 */
async function openOwnChat({ show }: Visit, content: ContentPath): Promise<boolean> {
  const { id, isInstallation, idParameter, address } = content;
  const [conversationID] = content.rest;
  const cached = we.cacheMgr.getView<Page>('chat', id);
  const isAlone = id === 'conversation' || (!cached && isInstallation);

  if (conversationID && isAlone) {
    if (!App.isMobile) {
      NavigationMgr.goTo(we.getHomeLink());
      return true;
    }
    const { Conversation } = await import('~/chat/conversation/Conversation');
    const mark = isInstallation && id !== 'conversation' && 'i';
    return show(
      new Conversation(),
      { ...idParameter, conversationID, installationID: id },
      pathOf('/content/chat', id, mark, conversationID),
    );
  }
  const page = cached ?? new (await import('~/chat/ChatPage')).ChatPage();
  return show(page, { ...idParameter, conversationID }, pathOf(address, conversationID));
}
