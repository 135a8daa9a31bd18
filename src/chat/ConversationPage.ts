/** One conversation on a phone. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export class ConversationPage extends EmptyPage {
  constructor() {
    super('conversation', 'menu.chat', true);
  }
}
