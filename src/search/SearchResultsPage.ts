/** The results of a search on a desktop. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class SearchResultsPage extends EmptyPage {
  constructor(readonly options: { query: string }) {
    super('search-results', 'search.search-button');
  }
}
