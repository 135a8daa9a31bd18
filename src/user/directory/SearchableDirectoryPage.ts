/** The people directory with a search. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class SearchableDirectoryPage extends EmptyPage {
  constructor() {
    super('network', 'menu.network');
  }
}
