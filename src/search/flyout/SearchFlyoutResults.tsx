/** The best users and contents below the header's search field, and the link to all results. */
import type { SyntheticEvent } from 'react';
import { styled } from 'styled-components';
import { ResultRows } from '../entries/ResultRows';
import { FlyoutTitle } from '../results/FlyoutTitle';
import { getResultsSummary } from '../results/SearchResultsHeadline';
import { getSearchResultTotal, hasSearchResults, type ShownResult } from '../searchResults';
import { decodeTerm } from '../searchTerm';

interface SearchFlyoutResultsProps {
  /** The users, then the content. */
  data: ShownResult[];
  term: string;
  setFlyoutVisible: (isVisible: boolean) => void;
  /**
   * Gets clicks and also each key pressed on the button, hence the general event type.
   */
  onSearchMore: (event: SyntheticEvent) => void;
}

/**
 * Both sections share one scroll area, while the button for all results stays visible below it.
 */
export function SearchFlyoutResults({
  data,
  term,
  setFlyoutVisible,
  onSearchMore,
}: SearchFlyoutResultsProps) {
  if (!data.some(hasSearchResults)) return null;
  // Taken by position, so the order of data matters. Both items must exist even if one has no
  // results, as users.entries is read below in any case.
  const [users, content] = data;
  // Adds the totals, not the rows shown: with totals of 12 and 30, the label of the region
  // announces 42 results.
  const total = getSearchResultTotal(users) + getSearchResultTotal(content);
  // Passing closeFlyout down also tells useResultActivation that the row is in a flyout, so it
  // does not remember a place to return to.
  const shared = { term, closeFlyout: () => setFlyoutVisible(false) };
  return (
    <section
      className="search-entries-container"
      aria-label={`${getResultsSummary(total)} ${decodeTerm(term)}`}
      aria-live="polite"
    >
      <ScrollArea className="search-entries-scrollable-container">
        <SearchFlyoutSection
          {...shared}
          title={we.i18n.get('search.users-section')}
          data={users}
          startIndex={0}
        />
        <SearchFlyoutSection
          {...shared}
          title={we.i18n.get('search.content-section')}
          data={content}
          startIndex={users.entries.length}
        />
      </ScrollArea>
      <MoreButton
        type="button"
        className="more-search-results"
        onClick={onSearchMore}
        onKeyDown={onSearchMore}
      >
        {we.i18n.get('search.more-results')}
      </MoreButton>
    </section>
  );
}

interface SearchFlyoutSectionProps {
  title: string;
  /**
   * Holds the rows to show as well as the total for the title, which may be higher.
   */
  data: ShownResult;
  /** The number of rows in the sections above. */
  startIndex: number;
  term: string;
  closeFlyout: () => void;
}

/**
 * An empty section renders nothing, not even its title. Row positions continue across sections:
 * after 3 user rows, the first content row has index 0 in its section and 3 in total.
 */
const SearchFlyoutSection = ({ title, data, startIndex, term, closeFlyout }: SearchFlyoutSectionProps) =>
  hasSearchResults(data) && (
    <div className="search-entries-content">
      <FlyoutTitle type={title} results={getSearchResultTotal(data)} />
      <ResultRows
        data={data}
        searchTerm={term}
        source="MainSearchFlyout"
        getTotalIndex={index => startIndex + index}
        closeFlyout={closeFlyout}
      />
    </div>
  );

/**
 * The 98px are the 58px that SearchFlyout subtracts for its "no results" text, plus the 40px of
 * MoreButton. Change them together, or the button may leave the screen.
 */
const ScrollArea = styled.div`
  overflow: hidden auto;
  max-height: calc(100vh - 98px);
  padding: 0 20px 4px;
  overscroll-behavior: contain;

  .search-result-item {
    padding-block: 7px;
  }
`;

/**
 * The flyout clips what lies outside it, so the focus outline is drawn 3px inside, with the
 * corners of the card.
 */
const MoreButton = styled.button`
  display: block;
  width: 100%;
  height: 40px;
  border-top: 1px solid var(--hairline);
  color: var(--branch-dark);
  font-size: 14px;
  font-weight: 600;

  .mouse &:hover {
    background: var(--ground);
  }

  &:focus-visible {
    border-radius: 0 0 var(--radius-card) var(--radius-card);
    outline-offset: -3px;
    box-shadow: none;
  }
`;
