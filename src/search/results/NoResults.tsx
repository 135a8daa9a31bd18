/** The message for a search without results. */
import type { ReactNode } from 'react';
import { decodeTerm } from '../searchTerm';
import { BlankPage, SearchPageIcon } from './BlankPage';

/**
 * The subtitle is fetched as markup because the decoded term is inserted into it.
 */
export const NoResults = ({ term }: { term: string }) => (
  <BlankPage
    className="search-no-results"
    title={we.i18n.get('search.not-found-title')}
    subtitle={we.i18n.getMarkup('search.not-found-subtitle', [decodeTerm(term)])}
    icon={<SearchPageIcon />}
  />
);

interface ResultsOrNoResultsProps {
  query: string;
  /**
   * Only the length is read, so a list of any kind of entry fits.
   */
  entries: unknown[];
  children: ReactNode;
}

export const ResultsOrNoResults = ({ query, entries, children }: ResultsOrNoResultsProps) =>
  entries.length ? children : <NoResults term={query} />;
