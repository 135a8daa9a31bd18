/** The search on a phone. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export class MobileSearchPage extends EmptyPage {
  constructor() {
    super('search-page-mobile', 'search.search-button', true);
  }
}
