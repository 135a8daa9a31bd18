/** The flyout below the header's search field. */
import type { ComponentProps, MouseEvent } from 'react';
import { styled } from 'styled-components';
import { getFailureText } from '~/ui/util/getFailureText';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { NoResults } from '../results/NoResults';
import { hasSearchResults } from '../searchResults';
import { SearchFlyoutResults } from './SearchFlyoutResults';

/** Keeps the focus in the field, and the flyout open. */
function keepFocus(event: MouseEvent) {
  event.preventDefault();
  event.stopPropagation();
}

interface SearchFlyoutProps extends ComponentProps<typeof SearchFlyoutResults> {
  /** Set if the search has failed. */
  error?: unknown;
  onRetry: () => void;
}

export function SearchFlyout({ error, onRetry, ...props }: SearchFlyoutProps) {
  const { data, term } = props;
  // Renders nothing before the first response.
  if (!term) return null;

  const renderContent = () => {
    if (error) return <LoadFailure message={getFailureText(error)} onRetry={onRetry} />;
    return data.some(hasSearchResults) ? <SearchFlyoutResults {...props} /> : <NoResults term={term} />;
  };
  return (
    <SearchFlyoutStyled
      className="search-results-main-container"
      aria-label={we.i18n.get('search.all')}
      onMouseDown={keepFocus}
    >
      {renderContent()}
    </SearchFlyoutStyled>
  );
}

/** Starts behind the field, which covers its top. */
const SearchFlyoutStyled = styled.section`
  position: absolute;
  z-index: 2;
  top: -4px;
  left: 0;
  overflow: hidden;
  width: var(--flyout-width);
  padding-top: 40px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow-raised);
  color: var(--text);
  font: var(--font-text);

  > * {
    border-top: 1px solid var(--hairline);
  }

  > .search-no-results {
    overflow-y: auto;
    max-height: calc(100vh - 58px);
    padding-block: 24px;
  }
`;
