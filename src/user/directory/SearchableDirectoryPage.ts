/** The people directory with a search. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export class SearchableDirectoryPage extends EmptyPage {
  constructor() {
    super('network', 'menu.network');
  }
}
