/** The directory with filters: people filtered by a search term and by profile fields. */
import { useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import type { Installation, User } from '~/foundation/server/records';
import { BadgeNumber } from '~/search/parts/BadgeNumber';
import {
  FilterIcon,
  FilterIconWrapper,
  FilterText,
  FilterWrapper,
  SearchBar,
  ShowingBar,
} from '~/search/parts/filterParts';
import { getFieldLabel } from '../profileFields';
import { DirectorySearchField } from './DirectorySearchField';
import { Column, SearchCard } from './directoryLayout';
import { FilterBar } from './filters/FilterBar';
import type { FilterItem, FilterSwitchItem, FiltersProps } from './filters/FiltersProps';
import { MobileFilters } from './filters/MobileFilters';
import { SelectionChips } from './filters/SelectionChips';
import { isEmptySelection, parseSelection, toFilterExpression, withValues } from './filters/selection';
import { readURLValue, useURLStateKey, useURLSync } from './filters/urlState';
import { getPendingParameter } from './getPendingParameter';
import { PeopleList } from './list/PeopleList';
import { getUserSummary } from './list/people';
import { usePeople } from './list/usePeople';

const PAGE_SIZE = 50;
const PICTURE_SIZE = 60;

interface Props {
  installation?: Installation;
  title: string;
  /** The scroll container; the window by default. */
  scrollEl?: HTMLElement | null;
}

/**
 * Defined outside the component, so the list gets the same function on each render, while the
 * profile fields are read anew on each call.
 */
const describe = (user: User) => getUserSummary(user, we.authMgr.getSortedBranchProfileFields());
/**
 * On phones the state in the URL is ignored, and the directory opens unfiltered.
 */
const restore = (name: string) => (App.isMobile ? undefined : readURLValue(name));

/** Only texts that several people can share are useful as filters, not names, numbers or links. */
const getFilters = (): FilterItem[] =>
  we.authMgr
    .getSortedBranchProfileFields()
    .filter(
      ({ visible, format, slug }) =>
        visible && format === 'simpleString' && !['firstName', 'lastName'].includes(slug),
    )
    .map(field => ({ id: field.slug, title: getFieldLabel(field).title }));

/**
 * Offers one switch for the user's own location, provided that it is a non-empty text and that
 * location is among the filters. It counts as on if the own location is the sole selected value:
 * with "Nord" as own location, ["Nord"] is on and ["Nord", "Süd"] is off. Turning it on replaces
 * the other locations, turning it off clears them.
 */
function getSwitches({ filters, selection, onChange }: Omit<FiltersProps, 'switches'>): FilterSwitchItem[] {
  const own = we.authMgr.getUser()?.profile?.location;
  if (!own || typeof own !== 'string' || !filters.some(({ id }) => id === 'location')) return [];
  const status = selection.location?.length === 1 && selection.location[0] === own;
  const onToggle = () => onChange(withValues(selection, 'location', status ? [] : [own]));
  return [{ title: we.i18n.get('network.my-location'), status, onToggle }];
}

/**
 * A new key remounts the directory, so that term and selection are read from the URL again.
 */
export const PeopleDirectory = (props: Props) => <FilteredPeople key={useURLStateKey()} {...props} />;

function FilteredPeople({ installation, title, scrollEl }: Props) {
  // Determined once per mount, so the filters stay the same while the user works with them.
  const [filters] = useState(getFilters);
  // The ids of the filters limit what is accepted from the URL: fields that are not offered as
  // filters are dropped, so no invisible filter can be active.
  const [selection, setSelection] = useState(() =>
    parseSelection(
      restore('filter'),
      filters.map(({ id }) => id),
    ),
  );
  // The URL can also hold structured values; anything but a string leaves the field empty.
  const [term, setTerm] = useState(() => {
    const restored = restore('query');
    return typeof restored === 'string' ? restored : '';
  });
  const [areFiltersOpen, setFiltersOpen] = useState(false);
  const isFiltered = !isEmptySelection(selection);
  // The term is stored as typed, while the request below uses it trimmed. An empty selection is
  // handed over as false.
  useURLSync([
    { key: 'query', value: term },
    { key: 'filter', value: isFiltered && selection },
  ]);

  // A term of nothing but spaces becomes undefined, so it neither starts a search nor counts as
  // one when the empty text is chosen.
  const query = term.trim() || undefined;
  // Search term and filters apply together. The extended option is sent just with a term; without
  // one it is left undefined.
  const people = usePeople(installation?.id, {
    limit: PAGE_SIZE,
    query,
    extended: query ? true : undefined,
    filter: toFilterExpression(selection),
    pending: getPendingParameter(installation),
  });

  // The selection lives here alone. Filter bar, phone dialog and chips receive it with the same
  // onChange, so a change in one of them updates the request, the URL and the others.
  const state = { filters, selection, onChange: setSelection };
  const filterProps = { ...state, switches: getSwitches(state) };
  // The badge counts the values of all fields together: two teams and one location give 3. The
  // count element is rendered even with no results, because a status region should exist before
  // its text changes to be announced. Unlike the plain member list, this one passes the people on
  // unchanged during a restart, and just the spinner shows it.
  return (
    <Column className="scroller">
      <SearchCard>
        <SearchBar>
          <DirectorySearchField
            placeholder={we.i18n.get('search.placeholder', title)}
            initialValue={term}
            enableDebounce
            isLoading={people.isRestarting}
            onQuery={setTerm}
          />
          {App.isMobile && filters.length > 0 && (
            <FilterWrapper aria-haspopup="dialog" onClick={() => setFiltersOpen(true)}>
              <FilterIconWrapper>
                <BadgeNumber amount={Object.values(selection).flat().length}>
                  <FilterIcon name="settings" />
                </BadgeNumber>
              </FilterIconWrapper>
              <FilterText>{we.i18n.get('network.filter')}</FilterText>
            </FilterWrapper>
          )}
        </SearchBar>
        {App.isMobile ? <SelectionChips {...state} /> : <FilterBar {...filterProps} />}
      </SearchCard>
      <Count role="status">
        {people.total > 0 && we.i18n.get('pagination.showing', [people.users.length, people.total])}
      </Count>
      <PeopleList
        people={people}
        describe={describe}
        pictureSize={PICTURE_SIZE}
        emptyText={
          query || isFiltered ? we.i18n.get('network.blank-slate.search') : we.i18n.get('network.blank-slate')
        }
        scrollEl={scrollEl}
      />
      {areFiltersOpen && (
        <MobileFilters
          {...filterProps}
          confirmTitle={we.i18n.get('network.show', people.total)}
          onClose={() => setFiltersOpen(false)}
        />
      )}
    </Column>
  );
}

/**
 * The fixed height keeps the list in place when the count is empty.
 */
const Count = styled(ShowingBar)`
  height: 38px;
  padding: 6px 4px 0;

  .compact & {
    height: 26px;
    padding: 8px 16px 0;
  }
`;
