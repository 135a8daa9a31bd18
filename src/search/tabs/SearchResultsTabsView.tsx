/** The desktop's results in five tabs: all, content, news, users and apps. */
import { useState } from 'react';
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

interface SearchResultsTabsViewProps extends Pick<SearchResultsStore, 'sortTab' | 'filterTab'> {
  query: string;
  data: SearchData;
  /** For apps, installations, posts, users and top results. */
  loadMore: LoadMore[];
  loading: boolean;
}

export function SearchResultsTabsView(props: SearchResultsTabsViewProps) {
  const { query, data, sortTab, filterTab, loading } = props;
  const [moreApps, moreInstallations, morePosts, moreUsers, moreTopResults] = props.loadMore;
  const [activeTabIndex, setActiveTabIndex] = useState(0);
  const [selectedFilters, setSelectedFilters] = useSelectedFilters(data, loading);

  const typeTabs = [
    {
      type: 'installation',
      label: we.i18n.get('search.content-section'),
      data: data.installations,
      loadMore: moreInstallations,
    },
    { type: 'post', label: we.i18n.get('search.post'), data: data.posts, loadMore: morePosts },
    { type: 'user', label: we.i18n.get('search.user'), data: data.users, loadMore: moreUsers },
    { type: 'launchpadApp', label: we.i18n.get('about.apps'), data: data.apps, loadMore: moreApps },
  ];
  const labels = [
    {
      label: we.i18n.get('search.all'),
      count: getSearchResultTotal(data.users) + getSearchResultTotal(data.topResults),
    },
    ...typeTabs.map(({ label, data }) => ({ label, count: getSearchResultTotal(data) })),
  ];
  const tab = activeTabIndex > 0 ? typeTabs[activeTabIndex - 1] : undefined;

  return (
    <SearchTabsContext
      value={{ activeTabIndex, setActiveTabIndex, selectedFilters, setSelectedFilters, loading }}
    >
      <TabsViewStyled aria-live="polite">
        <TabStrip
          tabs={labels.map(({ label, count }) => ({
            renderTabContent: () => (
              <span>
                {label} <span className="count">({count})</span>
              </span>
            ),
          }))}
          selectedIndex={activeTabIndex}
          onTabSelect={setActiveTabIndex}
        />
        <TabBody
          key={activeTabIndex}
          role="tabpanel"
          aria-label={labels[activeTabIndex].label}
          aria-busy={loading}
        >
          {tab ? (
            <EnhancedTabContent data={tab.data} onSort={sortTab(tab.type)} onFilter={filterTab(tab.type)}>
              <TabContent query={query} data={tab.data} loadMore={tab.loadMore} />
            </EnhancedTabContent>
          ) : (
            <AllResultsTab query={query} data={data} loadMore={moreTopResults} />
          )}
        </TabBody>
      </TabsViewStyled>
    </SearchTabsContext>
  );
}

/** A choice shows at once. When its search has ended, or failed, the filters that the results really have count. */
function useSelectedFilters({ posts, installations }: SearchData, loading: boolean) {
  const [pending, setPending] = useState<SelectedFilters>();
  if (pending && !loading) setPending(undefined);
  const applied: SelectedFilters = {
    post: posts.request?.filters,
    installation: installations.request?.filters,
  };
  return [pending ?? applied, setPending] as const;
}

const TabContent = ({ query, data, loadMore }: { query: string; data: ShownResult; loadMore: LoadMore }) => (
  <SectionStyled isLastItemTransparent={!!data.cursor && data.entries.length > 1}>
    <ResultsOrNoResults query={query} entries={data.entries}>
      <ResultRows data={data} searchTerm={query} showLastModifiedDate />
      {data.cursor && <LoadMoreButton loadMoreData={loadMore} />}
    </ResultsOrNoResults>
  </SectionStyled>
);

const TabsViewStyled = styled(ResultsCard)`
  ${resultTabs}
  min-height: 480px;

  /* A mouse cannot scroll sideways to the last tabs. */
  > [role='tablist'] {
    flex-wrap: wrap;
    margin: 0 -20px;
  }

  [aria-selected='false'] .count {
    color: var(--text-tertiary);
    font-weight: 400;
  }
`;

/** The delay keeps a quick response from flickering. */
const TabBody = styled.div`
  &[aria-busy='true'] {
    opacity: 0.25;
    transition: opacity 150ms ease-out 100ms;
  }
`;
