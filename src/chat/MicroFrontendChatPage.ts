/** The branch's own chat. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export interface MicroFrontendChatOptions {
  /** The address of the chat, below which it routes on its own. */
  basePath: string;
  defaultConversation?: { id: string; kind: string };
}

export class MicroFrontendChatPage extends EmptyPage {
  constructor(readonly options: MicroFrontendChatOptions) {
    super('chat', 'menu.chat');
  }
}
