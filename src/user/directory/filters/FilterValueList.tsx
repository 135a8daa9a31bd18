/** The values of a filter as check boxes, below a search field. */
import { type ReactNode, useState } from 'react';
import { styled } from 'styled-components';
import { FilterOptionItem } from '~/search/parts/FilterOptionItem';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { DirectorySearchField } from '../DirectorySearchField';
import type { FilterItem, FiltersProps } from './FiltersProps';
import { getValueTitle, toFilterExpression, toggleValue, withValues } from './selection';
import { useFilterValues } from './useFilterValues';

/**
 * Lets the user search and tick the values of one filter. The search term and the expression of
 * the other filters go to `useFilterValues`, which supplies the values, the load status and the
 * scroll handler. The selection belongs to the parent: ticking a box passes a changed copy to
 * `onChange`, and the boxes follow when it comes back as a property.
 */
interface Props extends Pick<FiltersProps, 'selection' | 'onChange'> {
  filter: FilterItem;
  placeholder: string;
  /** Rendered next to the search field. */
  children?: ReactNode;
}

export function FilterValueList({
  filter: { id, title },
  selection,
  onChange,
  placeholder,
  children,
}: Props) {
  const [searchTerm, setSearchTerm] = useState('');
  // Ignore this filter's own selection, which would hide all values but the selected ones.
  const narrowing = toFilterExpression(withValues(selection, id, []));
  // A change of any argument restarts the list. With `{ city: ['Rome'], team: ['A'] }` and the
  // filter `city`, `narrowing` is `(profile.team eq "A")`. Ticking another city yields the same
  // string, so the loaded values and the scroll position stay.
  const { values, status, onScroll, retry } = useFilterValues(id, searchTerm, narrowing);
  return (
    <>
      <Top>
        <DirectorySearchField
          placeholder={placeholder}
          isLoading={status === 'loading'}
          onQuery={setSearchTerm}
        />
        {children}
      </Top>
      <Values onScroll={onScroll}>
        <ul aria-label={title}>
          {values.map(value => (
            <FilterOptionItem
              key={value}
              title={getValueTitle(value)}
              checked={!!selection[id]?.includes(value)}
              onChange={() => onChange(toggleValue(selection, id, value))}
            />
          ))}
        </ul>
        {status === 'loading' && <Loader asRelative />}
        {status === 'failed' && <LoadFailure onRetry={retry} />}
        {status === 'idle' && !values.length && (
          <p className="blank-slate">{we.i18n.get('network.blank-slate.search')}</p>
        )}
      </Values>
    </>
  );
}

const Top = styled.div`
  display: flex;
  align-items: center;
  gap: 16px;
  padding: 12px 16px;
  border-bottom: 1px solid var(--hairline);
`;

/**
 * This element has to be the one that scrolls, because `onScroll` loads further pages.
 * `min-height: 0` lets it become smaller than its content inside a flex column.
 */
const Values = styled.div`
  flex: 1;
  min-height: 0;
  padding: 8px 16px;
  overflow-y: auto;
  overscroll-behavior: contain;

  > ul {
    margin: 0;
    padding: 0;
    list-style: none;
  }
`;
