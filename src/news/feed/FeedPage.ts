/** The news of one news page. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class FeedPage extends EmptyPage {
  constructor() {
    super('feed', 'menu.news');
  }
}
