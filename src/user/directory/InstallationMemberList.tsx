/** The users of an installation in alphabetical order, with a search field. */
import { useState } from 'react';
import { App } from '~/foundation/app/App';
import type { Id, User } from '~/foundation/server/records';
import { DirectorySearchField } from './DirectorySearchField';
import { Column, SearchCard } from './directoryLayout';
import { readURLValue, useURLStateKey, useURLSync } from './filters/urlState';
import { PeopleList } from './list/PeopleList';
import { getUserInfo } from './list/people';
import { usePeople } from './list/usePeople';

const PAGE_SIZE = 10;
/**
 * One shared array, so that the list receives the same reference on each render while it is being
 * emptied.
 */
const nobody: User[] = [];

interface Props {
  installationId?: Id;
  withPendingUsers?: boolean;
  /** The scroll container; the window by default. */
  scrollEl?: HTMLElement | null;
}

export default function InstallationMemberList(props: Props) {
  // A new key remounts the component, which makes it read its initial search term from the URL
  // again instead of keeping the old state.
  return <SearchableMembers key={useURLStateKey()} {...props} />;
}

function SearchableMembers({ installationId, withPendingUsers, scrollEl }: Props) {
  // Runs once per mount. Phones start with an empty term. A value in the URL can also be an
  // object, as with filters, so anything but a string is dropped.
  const [query, setQuery] = useState(() => {
    const restored = App.isMobile ? '' : readURLValue('query');
    return typeof restored === 'string' ? restored : '';
  });
  useURLSync([{ key: 'query', value: query }]);
  // An empty term is passed as undefined, so the request describes the full list rather than a
  // search for an empty text.
  const people = usePeople(installationId, {
    limit: PAGE_SIZE,
    query: query || undefined,
    pending: withPendingUsers,
  });
  // While a changed search restarts, the list gets no users but keeps the other loading fields, so
  // results of the previous term are not shown under the new one. The spinner in the field appears
  // for each loading state, not just for a restart.
  return (
    <Column className="scroller network-scroller">
      <SearchCard>
        <DirectorySearchField
          placeholder={we.i18n.get('search.user.search')}
          initialValue={query}
          isLoading={people.status === 'loading'}
          onQuery={setQuery}
        />
      </SearchCard>
      <PeopleList
        people={people.isRestarting ? { ...people, users: nobody } : people}
        describe={getUserInfo}
        pictureSize={App.isCompact ? 65 : 80}
        emptyText={we.i18n.get('network.blank-slate.search')}
        scrollEl={scrollEl}
      />
    </Column>
  );
}
