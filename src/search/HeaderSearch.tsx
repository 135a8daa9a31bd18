/** The search field in the desktop's bar. Enter leads to the results. */
import type { KeyboardEvent } from 'react';
import { SearchField, type SearchFieldProps } from '~/ui/widgets/search/SearchField';

export type HeaderSearchProps = Pick<SearchFieldProps, 'placeholder' | 'height'>;

function openResults({ currentTarget }: KeyboardEvent<HTMLInputElement>) {
  const term = currentTarget.value.trim();
  if (term) NavigationMgr.goTo(`/search/${encodeURIComponent(term)}`);
}

export const HeaderSearch = (props: HeaderSearchProps) => (
  <div className="search-container" data-menu-item-id="search">
    <SearchField {...props} tabIndex={0} onEnter={openResults} />
  </div>
);
