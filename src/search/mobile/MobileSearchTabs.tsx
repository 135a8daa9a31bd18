/** The phone's results in tabs: all, content, news, users and apps. */
import { type ReactNode, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { LoadingBlock } from '~/ui/widgets/spinner/Loader';
import { ResultRows } from '../entries/ResultRows';
import { QueryGuard } from '../results/BlankPage';
import { FlyoutTitle, Rule } from '../results/FlyoutTitle';
import { ResultsOrNoResults } from '../results/NoResults';
import { AllUsersButton } from '../results/SectionHeader';
import type { LoadMore } from '../results/useLoadMore';
import { SearchConstants } from '../SearchConstants';
import type { SearchData } from '../SearchResultsStore';
import { getSearchResultTotal, hasSearchResults, type ShownResult } from '../searchResults';
import { MobileLoadMoreButton } from './MobileLoadMoreButton';
import { MobileTabBar } from './MobileTabBar';

interface MobileSearchTabsProps {
  query: string;
  data: SearchData;
  /** For apps, installations, posts, users and top results. */
  loadMore: LoadMore[];
  /** `data` does not belong to `query` yet. */
  loading: boolean;
  /** Stands in place of the results. */
  failure?: ReactNode;
}

export function MobileSearchTabs({ query, data, loadMore, loading, failure }: MobileSearchTabsProps) {
  const [activeTab, setActiveTab] = useState('topResults');
  const [moreApps, moreInstallations, morePosts, moreUsers, moreTopResults] = loadMore;
  const hasUsersTab = !App.isPublic;

  const renderList = (id: string, result: ShownResult, fetchMore: LoadMore) => (
    <MobileResultsTab key={id} id={id} query={query} data={result} fetchMore={fetchMore} />
  );
  const tabs = [
    {
      key: 'topResults',
      label: we.i18n.get('searchResult.tabs.all'),
      body: (
        <MobileAllTab
          query={query}
          data={data}
          fetchMore={moreTopResults}
          onShowUsers={hasUsersTab ? () => setActiveTab('users') : undefined}
        />
      ),
    },
    {
      key: 'content',
      label: we.i18n.get('search.content-section'),
      body: renderList('contents', data.installations, moreInstallations),
    },
    { key: 'posts', label: we.i18n.get('search.post'), body: renderList('posts', data.posts, morePosts) },
    { key: 'users', label: we.i18n.get('search.user'), body: renderList('users', data.users, moreUsers) },
    {
      key: 'apps',
      label: we.i18n.get('searchResult.tabs.apps'),
      body: renderList('apps', data.apps, moreApps),
    },
  ].filter(({ key }) => key !== 'users' || hasUsersTab);
  const tab = tabs.find(({ key }) => key === activeTab);

  return (
    <>
      <MobileTabBar tabs={tabs} activeTab={activeTab} setActiveTab={setActiveTab} />
      <div role="tabpanel" aria-label={tab?.label}>
        <QueryGuard query={query}>{failure || (loading ? <LoadingBlock /> : tab?.body)}</QueryGuard>
      </div>
    </>
  );
}

interface TabProps<Data> {
  query: string;
  data: Data;
  fetchMore: LoadMore;
}

function MobileAllTab({
  query,
  data,
  fetchMore,
  onShowUsers,
}: TabProps<SearchData> & { onShowUsers?: () => void }) {
  const { users, topResults } = data;
  const shownUsers = users.entries.slice(0, SearchConstants.ALL_TAB_USERS_COUNT);
  return (
    <div id="all">
      <ResultsOrNoResults query={query} entries={[...users.entries, ...topResults.entries]}>
        {hasSearchResults(users) && (
          <MobileSectionStyled>
            <FlyoutTitle type={we.i18n.get('search.users-section')} results={getSearchResultTotal(users)} />
            <ResultRows data={{ ...users, entries: shownUsers }} searchTerm={query} getTotalIndex={() => 0} />
            {onShowUsers && users.entries.length > shownUsers.length && (
              <AllUsersRow>
                <Rule />
                <AllUsersButton onClick={onShowUsers} />
              </AllUsersRow>
            )}
          </MobileSectionStyled>
        )}
        {hasSearchResults(topResults) && (
          <MobileSectionStyled>
            <FlyoutTitle
              type={we.i18n.get('search.content-section')}
              results={getSearchResultTotal(topResults)}
            />
            <ResultRows data={topResults} searchTerm={query} getTotalIndex={() => 0} />
            {topResults.cursor && <MobileLoadMoreButton loadMoreData={fetchMore} />}
          </MobileSectionStyled>
        )}
      </ResultsOrNoResults>
    </div>
  );
}

const MobileResultsTab = ({ id, query, data, fetchMore }: TabProps<ShownResult> & { id: string }) => (
  <MobileSectionStyled id={id}>
    <ResultsOrNoResults query={query} entries={data.entries}>
      <ResultRows data={data} searchTerm={query} />
      {data.cursor && <MobileLoadMoreButton loadMoreData={fetchMore} />}
    </ResultsOrNoResults>
  </MobileSectionStyled>
);

const MobileSectionStyled = styled.div`
  padding: 4px 16px;
`;

const AllUsersRow = styled.div`
  text-align: center;
`;
