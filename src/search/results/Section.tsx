/** A titled block of search results with its "load more" button. */
import type { ReactNode } from 'react';
import { css, styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { ResultRows } from '../entries/ResultRows';
import { getSearchResultTotal, hasSearchResults, type ShownResult } from '../searchResults';
import { FlyoutTitle } from './FlyoutTitle';
import { LoadMoreButton } from './LoadMoreButton';
import { SectionHeader } from './SectionHeader';
import type { LoadMore } from './useLoadMore';

export const isTabsViewOn = () => FlagMgr.has(FeatureFlag.SEARCH_RESULTS_TABS_VIEW) && !App.isMobile;

interface SectionProps {
  /** The translated title. */
  type: string;
  data: ShownResult;
  loadMoreData?: LoadMore;
  query: string;
  startTotalIndexFrom?: number;
  /** Rendered instead of the rows. */
  children?: ReactNode;
}

export function Section({
  type,
  data,
  loadMoreData,
  query,
  startTotalIndexFrom = 0,
  children,
}: SectionProps) {
  if (!hasSearchResults(data)) return null;
  const total = getSearchResultTotal(data);
  const hasMore = !!loadMoreData && !!data.cursor;
  return (
    <SectionStyled role="region" aria-label={type} isLastItemTransparent={hasMore && data.entries.length > 1}>
      {isTabsViewOn() ? (
        <SectionHeader text={type} actualResultCount={data.entries.length} totalResultCount={total} />
      ) : (
        <FlyoutTitle type={type} results={total} showLastModifiedDate={!App.isMobile} />
      )}
      {children ?? (
        <ResultRows
          data={data}
          searchTerm={query}
          getTotalIndex={index => startTotalIndexFrom + index}
          showLastModifiedDate={!App.isMobile}
        />
      )}
      {hasMore && <LoadMoreButton key={query} loadMoreData={loadMoreData} />}
    </SectionStyled>
  );
}

const fadedLastItem = css`
  > :nth-last-child(1 of .search-result-item)::after {
    position: absolute;
    inset: 0;
    background: linear-gradient(rgba(255, 255, 255, 0.5), rgba(255, 255, 255, 0.75));
    content: '';
    pointer-events: none;
  }
`;

export const SectionStyled = styled.div.withConfig({
  shouldForwardProp: name => name !== 'isLastItemTransparent',
})<{ isLastItemTransparent: boolean }>`
  padding-bottom: 12px;
  ${({ isLastItemTransparent }) => isLastItemTransparent && fadedLastItem}
`;

/** The white background of results: a card on a desktop, the full width on a phone. */
export const ResultsCard = styled.div`
  padding: 0 20px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);

  .mobile & {
    padding: 0 16px;
    box-shadow: none;
  }
`;
