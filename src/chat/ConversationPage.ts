/** One conversation on a phone. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class ConversationPage extends EmptyPage {
  constructor() {
    super('conversation', 'menu.chat', true);
  }
}
