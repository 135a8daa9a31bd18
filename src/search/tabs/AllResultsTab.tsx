/** The first tab: a few users as cards, then the top results. */
import { styled } from 'styled-components';
import { getSearchEntrySpecification } from '../entries/getSearchEntrySpecification';
import { Section } from '../results/Section';
import { MAX_SECTION_USERS } from '../results/SectionHeader';
import { getSortType } from '../searchResults';
import { RESULTS_PAGE_SOURCE } from '../useSearchTracking';
import type { AllTab } from './Tab';
import { UserEntry } from './UserEntry';

/**
 * Lays out the users and the top results as two sections for the same query. The users are cut to
 * MAX_SECTION_USERS and shown as cards, while only the top results get the tab's `loadMore`. Their
 * total index starts at the number of loaded users, so it cannot overlap the indexes of the cards.
 */
export function AllResultsTab({ query, tab }: { query: string; tab: AllTab }) {
  const { users, topResults } = tab.data;
  // Only the entries are shortened. The section still gets the total and the request of the whole
  // user search, and the sort type is read from there too.
  const shownUsers = users.entries.slice(0, MAX_SECTION_USERS);
  return (
    <>
      <Section
        type={we.i18n.get('search.users-section')}
        data={{ ...users, entries: shownUsers }}
        query={query}
      >
        <GridView>
          {shownUsers.map((result, index) => (
            <UserEntry
              key={result.id}
              result={result}
              searchEntrySpecification={getSearchEntrySpecification(result.type)}
              source={RESULTS_PAGE_SOURCE}
              searchTerm={query}
              categoryIndex={index}
              totalIndex={index}
              sortType={getSortType(users)}
            />
          ))}
        </GridView>
      </Section>
      <Section
        type={we.i18n.get('search.top-results')}
        data={topResults}
        loadMoreData={tab.loadMore}
        query={query}
        startTotalIndexFrom={users.entries.length}
      />
    </>
  );
}

/** Two cards per row if the column is wide enough. */
const GridView = styled.div`
  display: grid;
  grid-template-columns: repeat(auto-fill, minmax(min(100%, 280px), 1fr));
  gap: 8px;
`;
