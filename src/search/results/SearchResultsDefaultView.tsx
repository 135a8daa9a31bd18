/** The results without tabs: users, then content, each with its own "load more". */
import { App } from '~/foundation/app/App';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { LoadingBlock } from '~/ui/widgets/spinner/Loader';
import { getSearchResultTotal } from '../searchResults';
import { useFailureGrowl } from '../useFailureGrowl';
import { NoResults } from './NoResults';
import { SearchResultsHeadline } from './SearchResultsHeadline';
import { ResultsCard, Section } from './Section';
import { type DefaultViewSearch, useDefaultViewResults } from './useDefaultViewResults';

export function SearchResultsDefaultView(props: DefaultViewSearch) {
  const { query } = props;
  // `error` comes from the first page's search only. A failed "load more" rejects its own promise
  // and leaves the state, and so the rows shown, as they are.
  const { status, error, users, content, loadMore, retry } = useDefaultViewResults(props);
  useFailureGrowl(error);

  // The order of these checks matters. A rejected search would also pass the next check and show
  // the spinner forever, and both sections are empty while a search is pending, so testing for no
  // entries earlier would flash "no results".
  if (status === 'rejected') return <LoadFailure onRetry={retry} />;
  if (status !== 'fulfilled') return <LoadingBlock />;
  if (!users.entries.length && !content.entries.length) return <NoResults term={query} />;
  // The headline adds up the totals found, not the loaded rows. The content's indexes continue
  // after the users': with 10 users loaded, these have 0 to 9 and the content starts at 10, which
  // moves to 20 once 10 more users are loaded.
  return (
    <>
      {!App.isMobile && (
        <SearchResultsHeadline
          total={getSearchResultTotal(users) + getSearchResultTotal(content)}
          term={query}
        />
      )}
      <ResultsCard>
        <Section
          type={we.i18n.get('search.users-section')}
          data={users}
          loadMoreData={() => loadMore('users')}
          query={query}
        />
        <Section
          type={we.i18n.get('search.content-section')}
          data={content}
          loadMoreData={() => loadMore('content')}
          query={query}
          startTotalIndexFrom={users.entries.length}
        />
      </ResultsCard>
    </>
  );
}
