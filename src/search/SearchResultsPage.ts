/** The results of a search on a desktop. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export class SearchResultsPage extends EmptyPage {
  constructor(readonly options: { query: string }) {
    super('search-results', 'search.search-button');
  }
}
