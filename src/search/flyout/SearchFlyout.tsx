/** The flyout below the header's search field. */
import type { ComponentProps, MouseEvent } from 'react';
import { styled } from 'styled-components';
import { NoResults } from '../results/NoResults';
import { hasSearchResults } from '../searchResults';
import { SearchFlyoutResults } from './SearchFlyoutResults';

/** Keeps the focus in the field, and the flyout open. */
function keepFocus(event: MouseEvent) {
  event.preventDefault();
  event.stopPropagation();
}

export function SearchFlyout(props: ComponentProps<typeof SearchFlyoutResults>) {
  const { data, term } = props;
  // Renders nothing before the first response.
  if (!term) return null;
  return (
    <SearchFlyoutStyled
      className="search-results-main-container"
      aria-label={we.i18n.get('search.all')}
      onMouseDown={keepFocus}
    >
      {data.some(hasSearchResults) ? <SearchFlyoutResults {...props} /> : <NoResults term={term} />}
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
