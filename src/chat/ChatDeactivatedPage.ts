/** Stands in place of the chat for a user who has opted out of it. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class ChatDeactivatedPage extends EmptyPage {
  constructor() {
    super('chat', 'chat.deactivated.title');
  }
}
