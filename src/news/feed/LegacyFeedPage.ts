/** The news of one news page, in the older form. */
import { EmptyPage } from '../../navigation/pages/emptyPage';

export class LegacyFeedPage extends EmptyPage {
  constructor() {
    super('feed', 'menu.news');
  }
}
