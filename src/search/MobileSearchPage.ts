/** The search on a phone. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class MobileSearchPage extends EmptyPage {
  constructor() {
    super('search-page-mobile', 'search.search-button', true);
  }
}
