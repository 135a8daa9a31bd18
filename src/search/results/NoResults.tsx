/** The message for a search without results. */
import type { ReactNode } from 'react';
import { encodeHTML } from '~/ui/util/ui/html';
import { decodeTerm } from '../searchTerm';
import { BlankPage, SearchPageIcon } from './BlankPage';

export const NoResults = ({ term }: { term: string }) => (
  <BlankPage
    className="search-no-results"
    title={we.i18n.get('search.not-found-title')}
    subtitle={we.i18n.get('search.not-found-subtitle', [encodeHTML(decodeTerm(term))])}
    icon={<SearchPageIcon />}
  />
);

interface ResultsOrNoResultsProps {
  query: string;
  entries: unknown[];
  children: ReactNode;
}

export const ResultsOrNoResults = ({ query, entries, children }: ResultsOrNoResultsProps) =>
  entries.length ? children : <NoResults term={query} />;
