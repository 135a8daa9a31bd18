/** The phone's results in tabs: all, content, news, users and apps. */
import { use, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { LoadingBlock } from '~/ui/widgets/spinner/Loader';
import { ResultRows } from '../entries/ResultRows';
import { QueryGuard } from '../results/BlankPage';
import { FlyoutTitle, Rule } from '../results/FlyoutTitle';
import { ResultsOrNoResults } from '../results/NoResults';
import { AllUsersButton } from '../results/SectionHeader';
import type { LoadMore } from '../results/useLoadMore';
import { SearchConstants } from '../SearchConstants';
import { getSearchResultTotal, hasSearchResults, type ShownResult } from '../searchResults';
import { MobileLoadMoreButton } from './MobileLoadMoreButton';
import { MobileTabBar } from './MobileTabBar';
import { MobileSearch, MobileTabsContextWrapper } from './mobileContexts';

/**
 * A function, so that App.isPublic is read at each render and not once on import.
 */
const hasUsersTab = () => !App.isPublic;

export function MobileSearchTabs() {
  const search = use(MobileSearch);
  const { query, prevQuery, data, status } = search;
  // Holds a tab's key, not its index, so it stays right when the users tab is filtered out.
  const [activeTab, setActiveTab] = useState('topResults');

  // The key makes React mount a new list when the tab changes. Without it, the lists have the same
  // type and place, so the state of a load button could carry over to the next tab.
  const renderList = (id: string, result: ShownResult, fetchMore: LoadMore) => (
    <MobileResultsTab key={id} id={id} data={result} fetchMore={fetchMore} />
  );
  // The bodies are only elements here; just the one of the active tab gets mounted. The keys
  // select tabs, while the id passed to renderList names the section in the page: 'content' and
  // 'contents' are the same tab.
  const tabs = [
    { key: 'topResults', label: we.i18n.get('searchResult.tabs.all'), body: <MobileAllTab /> },
    {
      key: 'content',
      label: we.i18n.get('search.content-section'),
      body: renderList('contents', data.installations, search.fetchMoreInstallations),
    },
    {
      key: 'posts',
      label: we.i18n.get('search.post'),
      body: renderList('posts', data.posts, search.fetchMorePosts),
    },
    {
      key: 'users',
      label: we.i18n.get('search.user'),
      body: renderList('users', data.users, search.fetchMoreUsers),
    },
    {
      key: 'apps',
      label: we.i18n.get('searchResult.tabs.apps'),
      body: renderList('apps', data.apps, search.fetchMoreApps),
    },
  ].filter(({ key }) => key !== 'users' || hasUsersTab());
  // Undefined if no tab has the active key. The panel then has no label and no body.
  const tab = tabs.find(({ key }) => key === activeTab);

  const renderBody = () => {
    // Comes before the comparison of queries: after a failure the data may still belong to an
    // older query, and the loader would hide the error and its retry button.
    if (status === 'rejected') return <LoadFailure onRetry={search.retry} />;
    // The status alone is not enough. When the query changes from "ada" to "adam", one render
    // comes before the effect starts the search; prevQuery is still "ada", so the loader appears
    // instead of old results.
    return status === 'pending' || prevQuery !== query ? <LoadingBlock /> : tab?.body;
  };

  // The guard wraps only the panel, so the tab bar stays in place without a query. The context
  // lets MobileAllTab switch tabs from inside the panel.
  return (
    <MobileTabsContextWrapper value={{ setActiveTab }}>
      <MobileTabBar tabs={tabs} activeTab={activeTab} setActiveTab={setActiveTab} />
      <div role="tabpanel" aria-label={tab?.label}>
        <QueryGuard query={query}>{renderBody()}</QueryGuard>
      </div>
    </MobileTabsContextWrapper>
  );
}

/**
 * Shows the first users above the top results. Both lists are joined for the check, so "no
 * results" appears only if neither has entries.
 */
function MobileAllTab() {
  const { query, data, fetchMoreTopResults } = use(MobileSearch);
  const { setActiveTab } = use(MobileTabsContextWrapper);
  const { users, topResults } = data;
  // Only the rows are cut; the title still counts from the full result. If 4 users are loaded and
  // 3 shown, 4 > 3 adds the button to the users tab. The loaded entries decide this, not the
  // total.
  const shownUsers = users.entries.slice(0, SearchConstants.ALL_TAB_USERS_COUNT);
  return (
    <div id="all">
      <ResultsOrNoResults query={query} entries={[...users.entries, ...topResults.entries]}>
        {hasSearchResults(users) && (
          <MobileSectionStyled>
            <FlyoutTitle type={we.i18n.get('search.users-section')} results={getSearchResultTotal(users)} />
            <ResultRows data={{ ...users, entries: shownUsers }} searchTerm={query} getTotalIndex={() => 0} />
            <Rule />
            {hasUsersTab() && users.entries.length > shownUsers.length && (
              <AllUsersRow>
                <AllUsersButton onClick={() => setActiveTab('users')} />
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
            {topResults.cursor && <MobileLoadMoreButton loadMoreData={fetchMoreTopResults} />}
          </MobileSectionStyled>
        )}
      </ResultsOrNoResults>
    </div>
  );
}

/**
 * One component for the content, posts, users and apps lists. The load button depends on the
 * cursor, so it goes away once a response brings none.
 */
function MobileResultsTab({ id, data, fetchMore }: { id: string; data: ShownResult; fetchMore: LoadMore }) {
  const { query } = use(MobileSearch);
  return (
    <MobileSectionStyled id={id}>
      <ResultsOrNoResults query={query} entries={data.entries}>
        <ResultRows data={data} searchTerm={query} />
        {data.cursor && <MobileLoadMoreButton loadMoreData={fetchMore} />}
      </ResultsOrNoResults>
    </MobileSectionStyled>
  );
}

const MobileSectionStyled = styled.div`
  padding: 4px 16px;
`;

const AllUsersRow = styled.div`
  text-align: center;
`;
