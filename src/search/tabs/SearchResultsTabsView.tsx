/** The desktop's results in five tabs: all, content, news, users and apps. */
import { useEffect, useState } from 'react';
import { styled } from 'styled-components';
import { TabStrip } from '~/ui/widgets/controls/TabStrip';
import { ResultRows } from '../entries/ResultRows';
import { LoadMoreButton } from '../results/LoadMoreButton';
import { ResultsOrNoResults } from '../results/NoResults';
import { resultTabs } from '../results/resultTabs';
import { ResultsCard, SectionStyled } from '../results/Section';
import type { LoadMore } from '../results/useLoadMore';
import type { SearchData, SearchResultsStore } from '../SearchResultsStore';
import { getSearchResultTotal, type ShownResult } from '../searchResults';
import { AllResultsTab } from './AllResultsTab';
import { EnhancedTabContent } from './EnhancedTabContent';
import { SearchTabsContext, type SelectedFilters } from './SearchTabsContext';
import { getSortOptions } from './SortingDropdown';
import type { AllTab, TypeTab } from './Tab';

/** The tab of each query. Restored when Back or Forward returns to its results. */
const lastTabs = new Map<string, number>();

/**
 * Both picked functions take a search type and return the handler for the tab of that type.
 */
interface SearchResultsTabsViewProps extends Pick<SearchResultsStore, 'sortTab' | 'filterTab'> {
  /**
   * Also the key under which the active tab is remembered.
   */
  query: string;
  /** Whether Back or Forward has led to these results. */
  isReturning: boolean;
  data: SearchData;
  /** One for each of apps, installations, posts, users and top results. */
  loadMore: LoadMore[];
  /**
   * Dims the results, disables the sorting and keeps a filter change on display until the search
   * has ended.
   */
  loading: boolean;
}

/**
 * Builds all tabs from the data on each render, but renders only the body of the active one. The
 * context passes the selected filters and the loading state to the controls in the bar.
 */
export function SearchResultsTabsView(props: SearchResultsTabsViewProps) {
  const { query, isReturning, data, sortTab, filterTab, loading } = props;
  // Taken by position, so the order must match the list. If two were swapped, the button in one
  // tab would load results of another type.
  const [moreApps, moreInstallations, morePosts, moreUsers, moreTopResults] = props.loadMore;
  // Results that the user does not return to start with the first tab, and so does a query without
  // a remembered tab. The map is read during the first render, before the effect below writes to
  // it.
  const [activeTabIndex, setActiveTabIndex] = useState(() => (isReturning ? (lastTabs.get(query) ?? 0) : 0));
  const [selectedFilters, setSelectedFilters] = useSelectedFilters(data, loading);
  // Also runs if the query changes while the view is mounted, so the current tab is then
  // remembered for the new query.
  useEffect(() => {
    lastTabs.set(query, activeTabIndex);
  }, [query, activeTabIndex]);

  // `type` selects the handlers for sorting and filtering. It has to be the search type of
  // `result`, or a change would affect the results of another tab.
  const createTab = (type: string, label: string, result: ShownResult, loadMore: LoadMore): TypeTab => ({
    ...createLabel(label, getSearchResultTotal(result)),
    data: result,
    loadMore,
    onSort: sortTab(type),
    onFilter: filterTab(type),
  });
  // Counts just what the first tab shows: 3 users and 40 top results give 43, however many posts
  // or apps were found.
  const total = getSearchResultTotal(data.users) + getSearchResultTotal(data.topResults);
  // Tabs without results stay in the list. An index therefore stands for the same tab with any
  // data, which the remembered indexes rely on.
  const tabs: (AllTab | TypeTab)[] = [
    {
      ...createLabel(we.i18n.get('search.all'), total),
      data,
      loadMore: moreTopResults,
      content: AllResultsTab,
    },
    createTab('installation', we.i18n.get('search.content-section'), data.installations, moreInstallations),
    createTab('post', we.i18n.get('search.post'), data.posts, morePosts),
    createTab('user', we.i18n.get('search.user'), data.users, moreUsers),
    createTab('launchpadApp', we.i18n.get('about.apps'), data.apps, moreApps),
  ];
  const tab = tabs[activeTabIndex];
  const body = <TabContent query={query} tab={tab} />;

  // The key of TabBody mounts its content anew for each tab, so an open filter box does not carry
  // over to another type. Only tabs with `onSort` get the bar around their body.
  return (
    <SearchTabsContext
      value={{ activeTabIndex, setActiveTabIndex, selectedFilters, setSelectedFilters, loading }}
    >
      <TabsViewStyled aria-live="polite">
        <TabStrip<unknown> tabs={tabs} selectedIndex={activeTabIndex} onTabSelect={setActiveTabIndex} />
        <TabBody key={activeTabIndex} role="tabpanel" aria-label={tab.label} aria-busy={loading}>
          {'onSort' in tab ? (
            <EnhancedTabContent
              data={tab.data}
              options={getSortOptions(tab.data)}
              onSort={tab.onSort}
              onFilter={tab.onFilter}
            >
              {body}
            </EnhancedTabContent>
          ) : (
            body
          )}
        </TabBody>
      </TabsViewStyled>
    </SearchTabsContext>
  );
}

/**
 * The plain label names the tab panel, and the rendered one adds the count, as in "News (12)".
 */
const createLabel = (label: string, count: number) => ({
  label,
  renderTabContent: () => (
    <span>
      {label} <span className="count">({count})</span>
    </span>
  ),
});

/** Shows a change immediately. When its search has finished or failed, the filters of the actual results are shown. */
function useSelectedFilters({ posts, installations }: SearchData, loading: boolean) {
  // Undefined means that no change is waiting, not that no filters are set.
  const [pending, setPending] = useState<SelectedFilters>();
  // Setting state while rendering makes React repeat the render at once, so the outdated selection
  // is not painted. The check for `pending` ends the repetition.
  if (pending && !loading) setPending(undefined);
  // Only these two types have a filter box.
  const applied: SelectedFilters = {
    post: posts.request?.filters,
    installation: installations.request?.filters,
  };
  // A pending change replaces the applied filters of both types without merging. Callers therefore
  // have to pass the other types along.
  return [pending ?? applied, setPending] as const;
}

/**
 * The first tab brings its own component, and the others share this list. The button is there only
 * while a cursor marks further results, and its key resets its status for a new query. A single
 * result is not made transparent, even if more can be loaded.
 */
function TabContent({ query, tab }: { query: string; tab: AllTab | TypeTab }) {
  if ('content' in tab) return <tab.content query={query} tab={tab} />;
  const { data, loadMore } = tab;
  return (
    <SectionStyled isLastItemTransparent={!!data.cursor && data.entries.length > 1}>
      <ResultsOrNoResults query={query} entries={data.entries}>
        <ResultRows data={data} searchTerm={query} showLastModifiedDate />
        {data.cursor && <LoadMoreButton key={query} loadMoreData={loadMore} />}
      </ResultsOrNoResults>
    </SectionStyled>
  );
}

/**
 * As a container, the card makes the narrow tab style depend on its own width and not on that of
 * the window.
 */
const TabsViewStyled = styled(ResultsCard)`
  ${resultTabs}
  min-height: 480px;
  container-type: inline-size;

  > [role='tablist'] {
    margin: 0 -20px;
  }

  @container (width < 520px) {
    > [role='tablist'] > [role='tab'] {
      padding: 0 6px;
      font-size: 14px;

      &::after {
        inset-inline: 6px;
      }
    }

    > [role='tablist'] {
      padding: 0 14px;
    }
  }

  [aria-selected='false'] .count {
    color: var(--text-tertiary);
    font-weight: 400;
  }
`;

/** The delay avoids flickering when the response is fast. */
const TabBody = styled.div`
  &[aria-busy='true'] {
    opacity: 0.25;
    transition: opacity 150ms ease-out 100ms;
  }
`;
