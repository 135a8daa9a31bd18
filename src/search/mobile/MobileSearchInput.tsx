/** The search field in the header of the phone's search. It updates the query in the store. */
import { useDispatch, useSelector } from 'react-redux';
import { styled } from 'styled-components';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { selectSearchQuery, setSearchQuery } from '~/foundation/state/store/searchQuery';
import { SearchField } from '~/ui/widgets/search/SearchField';
import { decodeTerm, getSearchPlaceholder, prepareTerm } from '../searchTerm';
import { useSearchTracking } from '../useSearchTracking';

export function MobileSearchInput() {
  // Needed only to compare with new input. The field keeps its own text and is not filled from the
  // store.
  const query = useSelector(selectSearchQuery);
  const dispatch = useDispatch();
  const { trackActivity } = useSearchTracking();

  // Also called by the clear button, with an empty text.
  const onQuery = (text: string) => {
    // Prepared and decoded before the comparison, so that edits which do not change the resulting
    // term start no new search.
    const term = decodeTerm(prepareTerm(text));
    // Text that leaves no term is ignored and the last query stays. Emptied text goes on, so that
    // clearing the field clears the query.
    if ((text && !term) || term === query) return;
    trackActivity(ActivityTracker.EVENTS.SEARCH_BAR_TYPED, {
      source: 'MobileSearchField',
      searchTermLength: term.length,
    });
    dispatch(setSearchQuery(term));
  };

  // mountSidebarSearch finds the field by this id to move text and focus into it. Enter only
  // removes the focus, as onQuery already reacts to typing.
  return (
    <SearchHeader
      id="app-search-input"
      placeholder={getSearchPlaceholder()}
      formLabel={we.i18n.get('search.title')}
      enableDebounce
      onQuery={onQuery}
      onEnter={({ currentTarget }) => currentTarget.blur()}
    />
  );
}

const SearchHeader = styled(SearchField)`
  border-color: transparent;
  border-radius: 20px;
  background: var(--ground);
  font-weight: 400;

  /* iOS zooms in on a field with smaller type. */
  input {
    font-size: 16px;
  }
`;
