/** The conversations of one chat. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class ChatPage extends EmptyPage {
  constructor() {
    super('chat', 'menu.chat');
  }
}
