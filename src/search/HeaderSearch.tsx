/**
 * The search field in the desktop's bar. Typing shows the best results in a flyout; Enter opens the page with all
 * results.
 */
import { type KeyboardEvent, type MouseEvent, type SyntheticEvent, useState } from 'react';
import { styled } from 'styled-components';
import { isTriggerEvent } from '~/foundation/runtime/accessibility/keys';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { useDropdownVisibility as useOutsideClickVisibility } from '~/navigation/desktop/header/useDropdownVisibility';
import { getRoutablePath } from '~/navigation/router/paths';
import { lazyComponent } from '~/ui/lazyComponent';
import { onFocusLeave } from '~/ui/widgets/dialog/onFocusLeave';
import { useEscape } from '~/ui/widgets/dialog/useEscape';
import { SearchField, type SearchFieldProps } from '~/ui/widgets/search/SearchField';
import { TOP_RESULT_TYPES } from './SearchConstants';
import { SearchMultiClient } from './SearchMultiClient';
import { EMPTY_SEARCH_RESULTS, type ShownResult } from './searchResults';
import { decodeTerm, getSearchPath, prepareTerm } from './searchTerm';
import { getSearchEventType, useSearchTracking } from './useSearchTracking';

// The field is on every page, so the flyout's code is only loaded with the first search.
let isFlyoutLoaded = false;
const SearchFlyout = lazyComponent(async () => {
  const module = await import('./flyout/SearchFlyout');
  isFlyoutLoaded = true;
  return module.SearchFlyout;
});

const { EVENTS } = ActivityTracker;

interface Results {
  term: string;
  data: ShownResult[];
  /** Set if the search has failed. */
  error?: unknown;
}
const NOTHING_SEARCHED: Results = { term: '', data: EMPTY_SEARCH_RESULTS };

const createClient = () =>
  new SearchMultiClient([
    { types: ['user'], limit: 5 },
    { types: TOP_RESULT_TYPES, limit: 5 },
  ]);

export function HeaderSearch(props: SearchFieldProps) {
  const [client] = useState(createClient);
  const [results, setResults] = useState(NOTHING_SEARCHED);
  /** Enter clears the field. */
  const [isSubmitted, setIsSubmitted] = useState(false);
  const {
    ref,
    isComponentVisible: isFlyoutVisible,
    setIsComponentVisible: setFlyoutVisible,
  } = useOutsideClickVisibility({ eventName: 'mousedown' });
  const { trackActivity } = useSearchTracking();
  const getInput = () => ref.current?.querySelector('input');

  const search = (term: string) => {
    if (!term) {
      client.abort();
      return setResults(NOTHING_SEARCHED);
    }
    client.search(term).then(
      data => setResults({ term, data }),
      error => setResults({ ...NOTHING_SEARCHED, term, error }),
    );
  };

  const retry = () => {
    // The button disappears with the failure.
    getInput()?.focus();
    search(results.term);
  };

  const openResultsPage = (term: string, source: string, event: SyntheticEvent) => {
    const path = getSearchPath(decodeTerm(term));
    // The page may already have this URL: after a failure, or because its own search field has changed it.
    if (getRoutablePath() === getRoutablePath(path)) void NavigationMgr.routeAgain();
    else NavigationMgr.goTo(path);
    trackActivity(EVENTS.OPEN_SEARCH_RESULTS_PAGE, {
      eventType: getSearchEventType(event.type),
      source,
      searchTermLength: term.length,
    });
  };

  const onQuery = (text: string) => {
    const input = getInput();
    // Enter has cleared the field before the user's pause was over.
    if (text !== input?.value) return;
    setIsSubmitted(false);
    const term = prepareTerm(text);
    // The focus may have left the field in the meantime.
    setFlyoutVisible(!!term && input === document.activeElement);
    if (!term) return;
    trackActivity(EVENTS.SEARCH_BAR_TYPED, { source: 'DesktopAppHeader', searchTermLength: term.length });
    search(term);
  };

  const onClick = ({ currentTarget }: MouseEvent<HTMLInputElement>) => {
    const term = prepareTerm(currentTarget.value);
    if (isSubmitted) search(term);
    setIsSubmitted(false);
    if (term) setFlyoutVisible(true);
  };

  const onEnter = (event: KeyboardEvent<HTMLInputElement>) => {
    setFlyoutVisible(false);
    const term = prepareTerm(event.currentTarget.value);
    if (!term) return;
    event.stopPropagation();
    openResultsPage(term, 'searchField', event);
    setIsSubmitted(true);
  };

  const onSearchMore = (event: SyntheticEvent) => {
    if (!isTriggerEvent(event.nativeEvent)) return;
    // Otherwise the key would also click the button.
    event.preventDefault();
    setFlyoutVisible(false);
    openResultsPage(results.term, 'moreResultsItem', event);
  };

  useEscape(isFlyoutVisible, () => {
    getInput()?.focus();
    setFlyoutVisible(false);
  });

  return (
    <ContainerStyled
      ref={ref}
      className="search-container"
      data-menu-item-id="search"
      onBlur={onFocusLeave(() => setFlyoutVisible(false))}
    >
      <AppSearch
        {...props}
        externalValue={isSubmitted ? '' : undefined}
        tabIndex={0}
        enableDebounce
        onClick={onClick}
        onQuery={onQuery}
        onClear={() => setFlyoutVisible(false)}
        onEnter={onEnter}
      />
      {isFlyoutVisible && (
        <SearchFlyout
          // If the bundle could not be loaded, a new key mounts the flyout again with the next term, which retries.
          key={isFlyoutLoaded ? undefined : results.term}
          {...results}
          setFlyoutVisible={setFlyoutVisible}
          onSearchMore={onSearchMore}
          onRetry={retry}
        />
      )}
    </ContainerStyled>
  );
}

/** Fills its place in the bar, which is less than 256 px wide only in a narrow window. */
const AppSearch = styled(SearchField)`
  min-width: min(256px, 100%);
`;

const ContainerStyled = styled.div`
  --flyout-width: min(528px, 62vw);

  position: relative;

  /* The field becomes the first line of the open flyout. */
  &&&:has(> .search-results-main-container) > form {
    z-index: 3;
    width: var(--flyout-width);
    background: none;
    box-shadow: none;
    color: var(--text);
  }
`;
